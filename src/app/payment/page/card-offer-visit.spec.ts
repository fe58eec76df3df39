/*
 * Exercises the card offer as a whole: a small page hosts the CardOfferVisit directive and the
 * component that renders it, and the tests play both traveller and bank. They share start, which
 * signs in a member, sells a trip and returns the stubs with helpers to click, post the bank's
 * decision and open the page again. Besides a grant and a card that can't pay yet, they cover a
 * reload, leaving the page, an unreadable person record and a chosen room. An open application
 * outlives a reload through session storage, which the reload helper copies and restores.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { firstValueFrom, of, Subject } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { PersonService } from '../../core/account/person-service';
import { CmsService } from '../../core/cms/cms-service';
import { InsuranceSelectionEnum } from '../../core/model/forms/choice-rules';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { NavLoginService } from '../../core/session/nav-login-service';
import { TimerService, TimerType } from '../../core/session/timer-service';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import type { AlertButton } from '../../ui/modal/alert-button';
import { DialogService } from '../../ui/modal/dialog-service';
import { ModalService } from '../../ui/modal/modal-service';
import { PaymentService } from '../purchase/payment-service';
import { PaymentSubmission } from '../submission/payment-submission';
import { CardOfferOnPage } from './card-offer-on-page';
import { CardOfferVisit } from './card-offer-visit';

/**
 * The directive sits on the main element, outside both branches, so it survives when isWide
 * changes. Each branch creates its own CardOfferOnPage, and both receive the same visit through
 * the template reference.
 */
@Component({
  imports: [CardOfferOnPage, CardOfferVisit],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <main #offer="cardOfferVisit" appCardOfferVisit [insuranceForm]="insuranceForm" (cardChosen)="cardChosen($event)">
      @if (isWide()) {
        <aside><app-card-offer-on-page [offer]="offer" /></aside>
      } @else {
        <app-card-offer-on-page [offer]="offer" />
      }
    </main>
  `,
})
class TestPage {
  readonly isWide = signal(false);
  readonly insuranceForm = new FormGroup({ insuranceSelection: new FormControl(InsuranceSelectionEnum.None, { nonNullable: true }) });
  /**
   * Each page instance has its own mock, so after a reload the test can count what the new page
   * emits, apart from the old one.
   */
  readonly cardChosen = vi.fn<(card: object) => void>();
}

/** Maya has answered Yes to trip protection and sees the offer. */
async function start() {
  const airline = new TestAirline();
  const chosen = { cardNumber: '****1001' };
  const modal = { present: () => Promise.resolve(), onDidDismiss: () => Promise.resolve({ data: chosen }) };
  // One mock serves two kinds of modal: the payment details bring storedPayments and the alert
  // brings buttons, so both are optional.
  interface Settings {
    componentProps: { storedPayments?: { paymentMethodCode: string }[]; buttons?: AlertButton[] };
  }
  const createModal = vi.fn<(settings: Settings) => Promise<typeof modal>>(() => Promise.resolve(modal));
  const insurance = { isPurchasingInsurance: true };
  // Null means that no room is chosen. The directive only tests whether the value is truthy, so an
  // empty object is enough to hide the offer.
  const hotel = signal<object | null>(null);
  // Has to start as 'idle': the directive takes every other phase as paying, cancels polling and
  // stops waiting for the card.
  const phase = signal('idle');
  const outcome$ = new Subject<object>();
  const browser = {
    openPage: vi.fn<(url: string) => Promise<boolean>>(() => Promise.resolve(true)),
    close: vi.fn(() => Promise.resolve()),
  };
  const dialogs = { open: vi.fn() };
  const showSticky = vi.fn<(words: string) => Promise<void>>(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: BrowserService, useValue: browser },
      {
        provide: CmsService,
        useValue: {
          // The texts differ from state to state, so a test can tell from the visible words which
          // entry is placed.
          getCobrandPaymentPageContent: () =>
            of([
              { contentState: 'PREAPPROVED_APPLY', ctaText: 'Apply now' },
              { contentState: 'APPROVED', normalHeader: 'Welcome to the card' },
              { contentState: 'EARN', normalHeader: 'This trip earns 10X' },
            ]),
        },
      },
      { provide: DialogService, useValue: dialogs },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: ModalService, useValue: { createModalWithAnalyticsEvent: createModal } },
      { provide: NotificationService, useValue: { showSticky } },
      { provide: PaymentService, useValue: { totalDue: signal(250), hotel } },
      { provide: PaymentSubmission, useValue: { phase, outcome$ } },
      { provide: TcInsuranceService, useValue: insurance },
    ],
  });
  const user = await signIn(airline);
  const store = TestBed.inject(StoreService);
  const { booking } = await sellTrip({ fits: ({ segments }) => segments.length === 1 });
  // The trip has a session of its own.
  await firstValueFrom(TestBed.inject(NavLoginService).navLogin(store.tokenSubject.value!));
  await firstValueFrom(TestBed.inject(PersonService).getPerson());
  const [first, ...others] = booking.passengers;
  store.bookingSubject.next({
    ...booking,
    passengers: [{ ...first!, value: { ...first!.value, customerNumber: user.customerNumber } }, ...others],
  });
  const fixture = TestBed.createComponent(TestPage);
  const { cardChosen, insuranceForm, isWide } = fixture.componentInstance;
  // Answered before change detection first runs, so the directive already finds a Yes when it
  // initialises.
  insuranceForm.setValue({ insuranceSelection: InsuranceSelectionEnum.Yes });
  fixture.autoDetectChanges();
  const button = () => (fixture.nativeElement as HTMLElement).querySelector('button');
  await vi.waitFor(() => expect(button()?.disabled).toBe(false));
  // Separate from apply so that a test can let the bank decide after the page was opened again;
  // lastCall still holds the address of the earlier application.
  const decide = async (decision: string) => {
    await fetch(browser.openPage.mock.lastCall![0], { method: 'POST', body: new URLSearchParams({ decision }) });
  };
  /** Applies for the card, turns the tablet and lets the bank decide. */
  const apply = async (decision: string) => {
    button()!.click();
    // Replaces the component that was just clicked while the application is still open. The
    // decision can therefore only have an effect if the directive, not the rendered offer, is
    // waiting for it.
    isWide.set(true);
    await fixture.whenStable();
    await decide(decision);
  };
  /** Opens the page again: after leaving it, or after a reload, which gives the first page no time to tidy up. */
  const enterAgain = (isReload: boolean) => {
    // Copied before the page is destroyed, because destroying it runs the cleanup that a reload
    // would skip.
    const kept = Object.entries({ ...sessionStorage }) as [string, string][];
    fixture.destroy();
    // Puts back what the cleanup may have removed. When the traveller simply leaves, nothing is
    // restored and the cleanup stands.
    if (isReload) kept.forEach(([key, value]) => sessionStorage.setItem(key, value));
    // The TestBed is not reset, so services from its root injector are shared by both pages.
    const next = TestBed.createComponent(TestPage);
    next.autoDetectChanges();
    return { cardChosen: next.componentInstance.cardChosen, text: () => shownText(next.nativeElement as HTMLElement) };
  };
  return {
    airline,
    store,
    insurance,
    insuranceForm,
    phase,
    outcome$,
    browser,
    dialogs,
    showSticky,
    createModal,
    cardChosen,
    chosen,
    hotel,
    apply,
    decide,
    enterAgain,
    button,
    text: () => shownText(fixture.nativeElement as HTMLElement),
    settle: () => fixture.whenStable(),
  };
}

it('lets a newly granted card pay, with its perks added once and without trip protection', async () => {
  const { airline, store, insurance, insuranceForm, outcome$, browser, showSticky, createModal, cardChosen, chosen, apply, text } =
    await start();
  await apply('A');
  await vi.waitFor(() => expect(cardChosen).toHaveBeenCalledWith(chosen));
  // This header belongs to the APPROVED entry, so the offer stays visible after the grant and
  // changes its placement.
  expect(text()).toContain('Welcome to the card');
  expect(browser.close).toHaveBeenCalledOnce();
  expect(showSticky).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('trip protection is removed'), expect.anything());
  expect([insurance.isPurchasingInsurance, insuranceForm.value.insuranceSelection]).toEqual([false, InsuranceSelectionEnum.None]);
  await vi.waitFor(() => expect(getSsrs(store.bookingSubject.value, { ssrCodes: ['WIFI', 'PRTY'] })).toHaveLength(4));
  expect(await airline.calls('addSsrs')).toHaveLength(1);
  const card = createModal.mock.lastCall![0].componentProps.storedPayments!.find(({ paymentMethodCode }) => paymentMethodCode === 'VB');
  store.selectedStoredPayment.next(card as never);
  // While the new card is the selected payment the whole form is disabled, so the traveller can't
  // answer Yes again.
  expect(insuranceForm.disabled).toBe(true);
  outcome$.next({ is: 'refused' });
  expect(insuranceForm.disabled).toBe(false);
}, 60_000);

it('goes on waiting for the bank after a reload, and keeps the trip no longer for that', async () => {
  const { browser, chosen, button, decide, enterAgain } = await start();
  button()!.click();
  // Requests the application page without posting a decision, so the application is open and still
  // undecided when the reload comes.
  await fetch(browser.openPage.mock.lastCall![0]);
  // As if the reload came after 20 of the 30 minutes.
  writeSession(StorageKey.CardApplication, Date.now() + 600_000);
  const { cardChosen, text } = enterAgain(true);
  // With 600,000 ms left for the application, the booking timer must stay below 601,000. Granting
  // a fresh 30 minutes would give about 1,800,000 and fail.
  expect(TestBed.inject(TimerService).getTimeRemaining(TimerType.BookingTimer)).toBeLessThan(601_000);
  await decide('A');
  await vi.waitFor(() => expect(cardChosen).toHaveBeenCalledExactlyOnceWith(chosen));
  expect(text()).toContain('Welcome to the card');
}, 60_000);

it('no longer keeps the trip for the bank once the traveller has left the page', async () => {
  const { button, enterAgain } = await start();
  const isExtended = () => TestBed.inject(TimerService).timerExists(TimerType.SessionExtensionTimer);
  button()!.click();
  // Checked right after the click, so the extension must begin together with the application and
  // not with an answer from the bank.
  expect(isExtended()).toBe(true);
  // False leaves the cleanup's result in place, so the extension has to end with the first page
  // and must not be started again by the next one.
  enterAgain(false);
  expect(isExtended()).toBe(false);
}, 60_000);

it('keeps the stored cards and offers to load the new one when it could not be read', async () => {
  const { airline, store, insurance, createModal, cardChosen, apply } = await start();
  // Taken before the failing read, as the baseline for what must survive it.
  const cards = store.snapshot().person!.storedPayments!;
  const answerYes = async () => {
    const { buttons } = createModal.mock.lastCall![0].componentProps;
    // Runs while the alert is open: the failed read must not have emptied the stored cards, and
    // trip protection is only dropped once the payment details open.
    expect([store.snapshot().person!.storedPayments, insurance.isPurchasingInsurance]).toEqual([cards, true]);
    // Stands in for pressing the button. The reply has to arrive before the dismissal resolves,
    // because the directive looks at the collected answers right after it.
    await firstValueFrom(buttons!.find(({ text }) => text === 'Load My Cards')!.callback!()!);
    return { data: undefined as never };
  };
  // Applies to the first modal only, which is the alert. The payment details that follow get the
  // default stub, which returns the chosen card.
  createModal.mockResolvedValueOnce({ present: () => Promise.resolve(), onDidDismiss: answerYes });
  // Set only now because start itself needs getPerson to succeed.
  await airline.trouble({ operation: 'getPerson', status: 503 });
  await apply('A');
  await vi.waitFor(() => expect(cardChosen).toHaveBeenCalledOnce());
  // One more than the baseline, which shows that the second read brought in the granted card.
  expect(createModal.mock.lastCall![0].componentProps.storedPayments).toHaveLength(cards.length + 1);
}, 60_000);

it('is not offered while a room is chosen, which a new card can’t pay for', async () => {
  const { button, hotel, settle } = await start();
  hotel.set({});
  await settle();
  expect(button()).toBeNull();
  // The offer must come back once the room is gone: a room only hides it, unlike a failure, which
  // ends it for the visit.
  hotel.set(null);
  await settle();
  expect(button()).not.toBeNull();
}, 60_000);

it('says so when the new card can’t pay yet, and no longer offers it', async () => {
  const { dialogs, createModal, apply, button } = await start();
  await apply('BA8');
  await vi.waitFor(() => expect(dialogs.open).toHaveBeenCalledOnce());
  // The directive sets its failure flag along with opening the dialog and doesn't clear it, so the
  // offer stays away for the rest of the visit.
  await vi.waitFor(() => expect(button()).toBeNull());
  expect(createModal).not.toHaveBeenCalled();
}, 60_000);
