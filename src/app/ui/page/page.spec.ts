import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { EMPTY, of, Subject, throwError } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { comeBackAfter, enterPage, leavePage } from '../../../testing/page-visit';
import { shownText } from '../../../testing/shown-text';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { TopNavbar } from '../header/top-navbar';
import { Sky } from '../sky/sky';
import { loadEachVisit } from './load-each-visit';
import { LoadFailure } from './load-failure';
import { pageVisits } from './page-visits';
import type { WriteOutcome } from './page-writes';
import { pageWrites } from './page-writes';

let answers: Subject<string>[] = [];
const ask = () => {
  const answer = new Subject<string>();
  answers.push(answer);
  return answer;
};

@Component({
  selector: 'app-page',
  imports: [LoadFailure],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (load.state() === 'failed') {
      <app-load-failure text="No trip." (again)="load.again()" />
    } @else {
      {{ load.state() }} {{ load.value() }} {{ writes.isBusy() ? 'busy' : 'free' }}
    }
  `,
})
class Page {
  readonly load = loadEachVisit(ask);
  readonly writes = pageWrites();
  readonly visits = pageVisits();
}

const showNotification = vi.fn<NotificationService['showNotification']>();
async function open() {
  answers = [];
  showNotification.mockClear();
  TestBed.configureTestingModule({ providers: [{ provide: NotificationService, useValue: { showNotification } }] });
  const fixture = TestBed.createComponent(Page);
  await enterPage(fixture);
  const text = () => shownText(fixture.nativeElement as HTMLElement);
  const settled = async () => {
    await fixture.whenStable();
    return text();
  };
  return { fixture, settled, page: fixture.componentInstance };
}

it('loads at each visit, and ignores late answers from earlier visits', async () => {
  const { fixture, settled } = await open();
  answers[0]!.next('first');
  expect(await settled()).toBe('ready first free');
  await leavePage(fixture);
  await enterPage(fixture);
  answers[0]!.next('late');
  expect(await settled()).toBe('loading free');
  await leavePage(fixture);
  answers[1]!.next('left');
  await enterPage(fixture);
  expect(await settled()).toBe('loading free');
  answers[2]!.next('third');
  expect(await settled()).toBe('ready third free');
});

it('shows a message if loading fails or returns nothing, and lets the traveller try again', async () => {
  const { fixture, settled } = await open();
  const tryAgain = () => (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  answers[0]!.error(new Error('no'));
  expect(await settled()).toBe('No trip. Try Again');
  tryAgain();
  answers[1]!.complete();
  expect(await settled()).toBe('No trip. Try Again');
  tryAgain();
  answers[2]!.next('there');
  expect(await settled()).toBe('ready there free');
});

it('loads again what another site has broken off, once the browser restores the page', async () => {
  const { settled } = await open();
  const restore = () => window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
  answers[0]!.error(new Error('broken off'));
  restore();
  answers[1]!.next('there');
  expect(await settled()).toBe('ready there free');
  restore();
  expect(answers).toHaveLength(2);
});

it.each<[string, number, { isCommitting?: boolean; hasLeft?: boolean }, number]>([
  ['after more than a minute', 1.1, {}, 1],
  ['after a short look at another app', 0.9, {}, 0],
  ['during a commit', 1.1, { isCommitting: true }, 0],
  ['to another page', 1.1, { hasLeft: true }, 0],
])('tells whether the traveller comes back to the app %s', async (_, minutes, { isCommitting = false, hasLeft = false }, times) => {
  const { fixture, page } = await open();
  const cameBack = vi.fn();
  page.visits.cameBack$.subscribe(cameBack);
  if (hasLeft) await leavePage(fixture);
  TestBed.inject(StoreService).commitUnderWay.next(isCommitting);
  comeBackAfter(minutes);
  expect(cameBack).toHaveBeenCalledTimes(times);
  expect(answers).toHaveLength(1);
});

@Component({
  selector: 'app-whole-page',
  imports: [Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sky>
      <booking-mobile-top-navbar headerTitle="Guests" showBackButton />
      <button type="button">Modify</button>
    </app-sky>
    <div class="page-column"><input aria-label="Last Name" /><button type="button">Save</button></div>
  `,
})
class WholePage {
  readonly writes = pageWrites();
}

/** A refusal as the error interceptor passes it on after the catalogue has shown its message. */
const told = new Error(JSON.stringify({ report: false, error: { errors: [{ code: 'B13' }] } }));

describe('a write', () => {
  const outcome = (part: Partial<WriteOutcome<string>> = {}) => ({
    done: vi.fn<WriteOutcome<string>['done']>(),
    failed: 'Not saved.',
    ...part,
  });

  it('blocks other writes until the next page is shown', async () => {
    const { fixture, page } = await open();
    const [write, going] = [new Subject<string>(), new Subject<string>()];
    let arrive: (hasLeft: boolean) => void = () => undefined;
    const led = outcome({ done: vi.fn(() => new Promise<boolean>((resolve) => (arrive = resolve))) });
    expect(page.writes.run(write, led)).toBe(true);
    expect(page.writes.run(going, outcome())).toBe(false);
    await fixture.whenStable();
    expect(going.observed).toBe(false);
    write.next('saved');
    write.complete();
    expect(led.done).toHaveBeenCalledExactlyOnceWith('saved');
    arrive(true);
    await fixture.whenStable();
    // While the next page slides in, a second tap still lands on this one.
    expect(page.writes.isBusy()).toBe(true);
    await leavePage(fixture);
    await enterPage(fixture);
    expect(page.writes.isBusy()).toBe(false);
  });

  it('keeps its outcome until the traveller returns from another tab', async () => {
    const { fixture, page } = await open();
    const [write, led] = [new Subject<string>(), outcome()];
    page.writes.run(write, led);
    await leavePage(fixture);
    write.next('saved');
    write.complete();
    expect(led.done).not.toHaveBeenCalled();
    expect(page.writes.isBusy()).toBe(true);
    await enterPage(fixture);
    expect(led.done).toHaveBeenCalledExactlyOnceWith('saved');
  });

  const trips = { old: aBooking({ recordLocator: 'ABROAD' }), other: aBooking({ recordLocator: 'CHECKN' }), new: aBooking() };
  it.each<[string, { has: Booking | null; gets: (Booking | null)[]; stays?: boolean; isCommitting?: boolean; goesOn: boolean }]>([
    ['discards the trip', { has: trips.old, gets: [null], goesOn: false }],
    ['opens another trip', { has: trips.old, gets: [trips.other], goesOn: false }],
    ['begins another new trip', { has: trips.new, gets: [null, trips.new], goesOn: false }],
    ['only looks at another page', { has: trips.old, gets: [trips.old], goesOn: true }],
    ['buys the new trip', { has: trips.new, gets: [{ ...trips.new, recordLocator: 'NEWONE' }], goesOn: true }],
    ['waits while the page itself finds the trip', { has: null, gets: [trips.old, null], goesOn: true }],
    ['stays on the page, which takes up the trip anew', { has: trips.old, gets: [null, trips.old], stays: true, goesOn: true }],
    ['leaves during a commit', { has: trips.old, gets: [null], isCommitting: true, goesOn: true }],
  ])('ends without an outcome only if the trip is left, too: the traveller %s', async (_, { has, gets, stays, isCommitting, goesOn }) => {
    const { fixture, page } = await open();
    const { bookingSubject, commitUnderWay } = TestBed.inject(StoreService);
    bookingSubject.next(has);
    const [write, led] = [new Subject<string>(), outcome()];
    page.writes.run(write, led);
    await fixture.whenStable();
    commitUnderWay.next(!!isCommitting);
    if (!stays) await leavePage(fixture);
    gets.forEach((booking) => bookingSubject.next(booking));
    expect(write.observed).toBe(goesOn);
    write.next('saved');
    write.complete();
    await enterPage(fixture);
    expect(led.done).toHaveBeenCalledTimes(goesOn ? 1 : 0);
    expect(page.writes.isBusy()).toBe(false);
  });

  it('forgets its outcome if the page returns for another trip', async () => {
    const { fixture, page } = await open();
    const address = vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/refund?recordLocator=DROPPD');
    const [write, led] = [new Subject<string>(), outcome()];
    page.writes.run(write, led);
    await leavePage(fixture);
    write.next('saved');
    write.complete();
    address.mockReturnValue('/refund?recordLocator=CARWTS');
    await enterPage(fixture);
    expect(led.done).not.toHaveBeenCalled();
    expect(page.writes.isBusy()).toBe(false);
  });

  it.each([
    { name: 'shows its own message', failure: new Error('no'), words: ['Not saved.'] },
    { name: 'leaves the message to the catalogue', failure: told, words: [] },
  ])('that fails $name, and can be tried again', async ({ failure, words }) => {
    const { fixture, page } = await open();
    const afterFailure = vi.fn();
    const write = new Subject<string>();
    page.writes.run(write, outcome({ afterFailure }));
    await fixture.whenStable();
    write.error(failure);
    expect(showNotification.mock.calls.map(([text]) => text)).toEqual(words);
    expect(afterFailure).toHaveBeenCalledExactlyOnceWith(failure);
    expect(page.writes.isBusy()).toBe(false);
  });

  it('that was never sent has no outcome', async () => {
    const { fixture, page } = await open();
    const led = outcome();
    page.writes.run(EMPTY as Observable<string>, led);
    await fixture.whenStable();
    expect(led.done).not.toHaveBeenCalled();
    expect(page.writes.isBusy()).toBe(false);
  });

  it('holds the page still from the press to the outcome, except for Back, and gives the focus back', async () => {
    TestBed.configureTestingModule({
      providers: [
        { provide: AnalyticsService, useValue: {} },
        { provide: NavController, useValue: {} },
        { provide: NetworkService, useValue: { networkConnection$: of({ connected: true }) } },
        { provide: NotificationService, useValue: { showNotification } },
      ],
    });
    TestBed.inject(StoreService).authenticatedSubject.next(false);
    const fixture = TestBed.createComponent(WholePage);
    const element = fixture.nativeElement as HTMLElement;
    document.body.append(element);
    await enterPage(fixture);
    const live = () =>
      [...element.querySelectorAll<HTMLElement>('h1, button, input')]
        .filter((part) => !part.closest('[inert]'))
        .map((part) => part.ariaLabel ?? shownText(part));
    const everything = ['Back', 'Guests', 'Log In', 'Modify', 'Last Name', 'Save'];
    expect(live()).toEqual(everything);

    const save = [...element.querySelectorAll('button')].at(-1)!;
    save.focus();
    const write = new Subject<string>();
    fixture.componentInstance.writes.run(write, outcome());
    expect(live()).toEqual(['Back', 'Guests']);
    // Browsers do this themselves.
    save.blur();
    await fixture.whenStable();
    write.error(new Error('no'));
    expect(live()).toEqual(everything);
    expect(document.activeElement).toBe(save);
  });
});

@Component({ selector: 'app-changed-page', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class ChangedPage {
  hasChanges = true;
  readonly writes = pageWrites({ exist: () => this.hasChanges, drop: () => (this.hasChanges = false) });
}

describe('a page with unsaved changes', () => {
  const itself = '/tabs/booking/passengers';
  async function openChanged() {
    showNotification.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
      ],
    });
    const [router, { bookingSubject }] = [TestBed.inject(Router), TestBed.inject(StoreService)];
    bookingSubject.next(aBooking());
    await router.navigateByUrl(itself);
    const fixture = TestBed.createComponent(ChangedPage);
    await enterPage(fixture);
    const go = async (url: string) => {
      const isLeaving = router.url === itself;
      await router.navigateByUrl(url);
      if (isLeaving) await leavePage(fixture);
      if (url === itself) await enterPage(fixture);
    };
    return { page: fixture.componentInstance, go, bookingSubject };
  }

  it.each<[string, string[], number]>([
    ['returns to the payment page', ['payment'], 1],
    ['goes back, and from there straight to a later page', ['seats', 'extras'], 1],
    ['goes back, returns and goes on', ['seats', 'passengers', 'extras'], 1],
    ['sees a later page twice', ['payment', 'passengers', 'payment'], 1],
    ['only goes back', ['bags', 'seats'], 0],
    ['goes back and returns', ['bags', 'passengers'], 0],
  ])('drops them with a message only on a later page: the traveller %s', async (_, pages, times) => {
    const { page, go } = await openChanged();
    for (const name of pages) await go(`/tabs/booking/${name}`);
    expect(showNotification).toHaveBeenCalledTimes(times);
    expect(page.hasChanges).toBe(!times);
  });

  it('says nothing if its own save leads on, even before everything is written', async () => {
    const { page, go } = await openChanged();
    page.writes.run(of('saved'), { done: () => go('/tabs/booking/extras').then(() => true), failed: null });
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/tabs/booking/extras'));
    await go('/tabs/booking/payment');
    expect(showNotification).not.toHaveBeenCalled();
  });

  it('says after a failed save that the airline may have received the changes', async () => {
    const { page, go } = await openChanged();
    page.writes.run(
      throwError(() => new Error('lost')),
      { done: () => undefined, failed: null },
    );
    await vi.waitFor(() => expect(page.writes.isBusy()).toBe(false));
    await go('/tabs/booking/payment');
    expect(showNotification).toHaveBeenCalledExactlyOnceWith(
      'Your last changes may not have been saved. Please check your trip.',
      expect.anything(),
    );
  });

  it('says nothing once the traveller has begun another trip', async () => {
    const { go, bookingSubject } = await openChanged();
    await go('/tabs/booking/seats');
    [null, aBooking()].forEach((booking) => bookingSubject.next(booking));
    await go('/tabs/booking/payment');
    expect(showNotification).not.toHaveBeenCalled();
  });
});
