/*
 * Runs the trip page against a simulated airline and follows it through visits, reloads, failures
 * and logins. The helper open sets up the providers, the login and the kept last name, enters the
 * page and waits until the trip has loaded; tests then leave, enter again or make the airline
 * answer late or wrongly. Navigation and notifications are mocks shared by the whole suite, so a
 * test that counts their calls depends on their being cleared first. Many cases check what must
 * not happen, and therefore wait for some other sign that the work has finished.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { comeBackAfter, enterPage, leavePage } from '../../../testing/page-visit';
import { recordEvents } from '../../../testing/recorded-events';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { NavApiService } from '../../core/api/nav-api-service';
import { keepLastName, lastNameFor } from '../../core/state/last-names';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { LocationService } from '../../platform/device/location-service';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { TripService } from '../trip/trip-service';
import { ManageTripPage } from './manage-trip-page';
import { ManageTripService } from './manage-trip-service';

/**
 * One mock stands for going forward and back, so a check that it wasn't called covers both
 * directions. It resolves to true, as if the next page had opened.
 */
const navigate = vi.fn(() => Promise.resolve(true));
const showNotification = vi.fn(() => Promise.resolve({ toastId: 7 }));
const dismiss = vi.fn();

/** Opens a trip as this member, or signed out. */
async function open(address: string, name: string, member: string | null = 'hana', trouble?: 0 | Parameters<TestAirline['trouble']>[0]) {
  // Only this mock is cleared here. Tests that count notifications clear those themselves.
  navigate.mockClear();
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    imports: [ManageTripPage],
    providers: [
      airline.providers,
      new TestFlags().provider,
      recordEvents().provider,
      { provide: LocationService, useValue: {} },
      { provide: NavController, useValue: { navigateForward: navigate, navigateBack: navigate } },
      { provide: NotificationService, useValue: { showNotification, dismiss } },
      { provide: BrowserService, useValue: {} },
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined, sendModalViewEvent: () => undefined } },
    ],
  });
  // Set before the login and the first load, so that these requests can already meet the trouble.
  // Zero and undefined both mean none, which lets a caller write a condition in place of the
  // argument.
  if (trouble) await airline.trouble(trouble);
  if (member) await signIn(airline, `${member}@tavro.example`);
  else {
    // Without a login nothing else in this setup supplies a token, so the signed-out state is
    // announced and a guest token fetched by hand.
    TestBed.inject(StoreService).authenticatedSubject.next(false);
    TestBed.inject(StoreService).tokenSubject.next((await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  }
  // The page reads the last name when it is entered, so it has to be kept before that.
  keepLastName(address, name);
  await TestBed.compileComponents();
  const fixture = TestBed.createComponent(ManageTripPage, {
    bindings: [inputBinding('recordLocator', () => address)],
  });
  const page = fixture.nativeElement as HTMLElement;
  const text = () => shownText(page);
  const isBusy = () => !!page.querySelector('[aria-label="Loading your trip"]');
  const settled = () => vi.waitFor(() => expect(isBusy()).toBe(false));
  // The inputs from the address must be set before the page is entered.
  await fixture.whenStable();
  await enterPage(fixture);
  await settled();
  return { airline, fixture, page, text, isBusy, settled };
}

it('keeps a trip visible but disabled while it reloads, and hides it when the address has another last name', async () => {
  const { airline, fixture, page, text, isBusy, settled } = await open('GROUND', 'Sato');
  expect(text()).toContain('Flight to');
  await leavePage(fixture);

  /** Enters the page with a delayed answer, so that the test can look at it before that arrives. */
  const enterAgain = async () => {
    // An answer that takes 1500 ms leaves time to examine the page while it is busy.
    await airline.trouble({ operation: 'lookupBooking', late: 1500 });
    // Not awaited, because the test continues while the page is still loading.
    void enterPage(fixture);
    await vi.waitFor(() => expect(isBusy()).toBe(true));
  };
  const showStatus = () => [...page.querySelectorAll('button')].find(({ textContent }) => textContent.includes('Flight Status'))!.click();
  await enterAgain();
  expect(text()).toContain('Flight to');
  // The same press is tried twice: ignored during the reload, then followed by exactly one
  // navigation after it.
  showStatus();
  expect(navigate).not.toHaveBeenCalled();
  await settled();
  showStatus();
  expect(navigate).toHaveBeenCalledOnce();
  await leavePage(fixture);

  // With another name the old trip must vanish at once, before the airline has answered, so
  // neither the flight, the title nor the guest's name may remain.
  keepLastName('GROUND', 'Somebody');
  await enterAgain();
  expect(text()).not.toMatch(/Flight to|Trip to|Sato/);
});

it('opens a member’s own trip even after somebody has mistyped its last name', async () => {
  const { fixture, text, settled } = await open('GROUND', '');
  expect(text()).toContain('Flight to');
  await leavePage(fixture);
  // The mistyped name sends the traveller away once. If it still counted on the next visit, the
  // member would be turned away from their own trip again.
  keepLastName('GROUND', 'Sota');
  await enterPage(fixture);
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledOnce());
  expect(text()).not.toContain('Flight to');
  await leavePage(fixture);
  await enterPage(fixture);
  await settled();
  expect(text()).toContain('Flight to');
});

it('leaves the saved copy usable while the current trip is loading in its place', async () => {
  const { airline, fixture, page, isBusy } = await open('GROUND', 'Sato');
  await leavePage(fixture);
  // Reading the saved copy puts it into the trip service that the page shares, so the next visit
  // starts with this copy on show.
  await firstValueFrom(TestBed.inject(TripService).findBooking({ recordLocator: 'GROUND', lastName: 'Sato', isOffline: true }));
  await airline.trouble({ operation: 'lookupBooking', late: 1500 });
  void enterPage(fixture);
  await vi.waitFor(() => expect(isBusy()).toBe(true));
  // Expanding a guest needs no connection, so unlike the buttons during a reload of the current
  // trip, it has to respond while the page is busy.
  const guest = page.querySelector<HTMLElement>('[aria-expanded]')!;
  const before = guest.ariaExpanded;
  guest.click();
  await vi.waitFor(() => expect(guest.ariaExpanded).not.toBe(before));
});

it.each([
  ['opens the saved copy if the airline can’t look the trip up', 'MT27', true],
  ['opens no copy if the last name is wrong', 'MT25', false],
])('%s', async (_, code, opensCopy) => {
  const { airline, fixture } = await open('GROUND', 'Sato');
  await leavePage(fixture);
  // The spy returns nothing and thereby keeps the real page replacement from running.
  const replacePage = vi.spyOn(TestBed.inject(NetworkService), 'replacePage').mockReturnValue();
  await airline.trouble({ operation: 'lookupBooking', code });
  void enterPage(fixture);
  // Waits for the call that this row expects, so the count of page replacements is checked after
  // the page has made its decision. Otherwise the row without a copy could pass too early.
  const { calls } = opensCopy ? replacePage.mock : navigate.mock;
  await vi.waitFor(() => expect(calls).toHaveLength(1));
  expect(replacePage).toHaveBeenCalledTimes(opensCopy ? 1 : 0);
});

it('opens the saved copy of a member’s trip if neither the trip nor the account arrives', async () => {
  const { fixture } = await open('GROUND', '');
  await leavePage(fixture);
  // Takes away the account, so the page can't learn from it that the trip belongs to the member.
  TestBed.inject(StoreService).userSubject.next(null);
  const replacePage = vi.spyOn(TestBed.inject(NetworkService), 'replacePage').mockReturnValue();
  // The fake clock starts only after the first load and keeps moving with real time. The jump of
  // 30 seconds then spares the test the page's waiting, and the real clock returns before the last
  // check polls.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  void enterPage(fixture);
  await vi.advanceTimersByTimeAsync(30_000);
  vi.useRealTimers();
  await vi.waitFor(() => expect(replacePage).toHaveBeenCalledOnce());
  // The copy doesn't open without a name.
  expect(lastNameFor('GROUND')).toBe('Sato');
});

it('reads the trip again behind the shown one when the traveller comes back to the app, and keeps it if that fails', async () => {
  const { airline, page, isBusy, text } = await open('GROUND', 'Sato');
  const reads = async () => (await airline.calls('lookupBooking')).length;
  const [before, shown] = [await reads(), text()];
  await airline.trouble({ operation: 'lookupBooking', status: 503 });
  comeBackAfter(2);
  await vi.waitFor(async () => expect(await reads()).toBe(before + 1));
  // Nothing visible marks the end of a failed background read, so the test allows it 100 ms to do
  // any harm before comparing the page with its earlier text.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect([isBusy(), text(), navigate.mock.calls.length]).toEqual([false, shown, 0]);

  await airline.endTrouble();
  const [trip] = [TestBed.inject(TripService).trip()];
  comeBackAfter(2);
  expect(isBusy()).toBe(false);
  // The content may be equal, so a different object is what proves that the answer has replaced
  // the trip.
  await vi.waitFor(() => expect(TestBed.inject(TripService).trip()).not.toBe(trip));
  expect(page.isConnected).toBe(true);
});

/**
 * Until the button exists, the click throws and waitFor tries again, so callers needn't wait for
 * the seat options themselves.
 */
const pressEditSeats = (page: HTMLElement) =>
  vi.waitFor(() => page.querySelector<HTMLElement>('shared-manage-trip-ssr-option button')!.click());

it('doesn’t open another page or reload the trip after the traveller has left', async () => {
  const { airline, fixture, page } = await open('FAMILY', 'Sato');
  await airline.trouble({ operation: 'bookingRetrieve', late: 300 });
  await pressEditSeats(page);
  // The traveller must leave while the request is under way. It has reached the airline by now,
  // but its answer takes 300 ms.
  await vi.waitFor(async () => expect(await airline.calls('bookingRetrieve')).toHaveLength(1));
  await leavePage(fixture);
  // The service is taken from the page's own injector, so that the refresh acts on the instance
  // that the page has just left.
  fixture.debugElement.injector.get(ManageTripService).refreshBooking();
  // The reset shows that the late answer has been dealt with. Only then do the missing navigation
  // and the single lookup, which dates from the first load, mean anything.
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
  expect(navigate).not.toHaveBeenCalled();
  expect(await airline.calls('lookupBooking')).toHaveLength(1);
});

it('removes the trip from the session again when the next page doesn’t open', async () => {
  const { airline, page, settled } = await open('FAMILY', 'Sato');
  // A result of false means that the navigation didn't take place. The trip was already retrieved
  // for the seats page, so it has to be reset.
  navigate.mockResolvedValueOnce(false);
  await pressEditSeats(page);
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
  await settled();
  expect(navigate).toHaveBeenCalledOnce();
});

it('removes the message about a failed try as soon as the traveller tries again', async () => {
  const { airline, page, settled } = await open('FAMILY', 'Sato');
  // Earlier tests may have used both mocks, and this one expects exact numbers of calls.
  [showNotification, dismiss].forEach((mock) => mock.mockClear());
  await airline.trouble({ operation: 'bookingRetrieve', lost: true });
  await pressEditSeats(page);
  await vi.waitFor(() =>
    expect(showNotification).toHaveBeenCalledExactlyOnceWith('Could not edit booking at this time', { type: 'error' }),
  );
  await settled();
  expect(dismiss).not.toHaveBeenCalled();
  await pressEditSeats(page);
  // The value that showNotification resolved to must come back unchanged, since it identifies the
  // message to remove.
  await vi.waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith({ toastId: 7 }));
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledOnce());
});

it('shows the trip again instead of its seats when the flight has been canceled since the page was loaded', async () => {
  const { airline, fixture, page, text, settled } = await open('GROUND', 'Sato');
  await leavePage(fixture);
  // The airline cancels the flight a day before it leaves.
  await airline.setClock(Date.now() - 86_400_000);
  await enterPage(fixture);
  await settled();
  expect(text()).not.toContain("won't leave");
  showNotification.mockClear();
  await airline.setClock(Date.now());
  // Yesterday's session has expired.
  await signIn(airline, 'hana@tavro.example');
  await pressEditSeats(page);
  // The flight number and destination vary, so the pattern fixes only the start of the number and
  // a code of three characters.
  await vi.waitFor(() =>
    expect(showNotification).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^We're sorry, flight Q3\d+ to \w{3} won't leave\.$/), {
      type: 'error',
    }),
  );
  await settled();
  expect(text()).toContain("won't leave");
  expect(navigate).not.toHaveBeenCalled();
  // The trip had been retrieved for editing before the cancellation was noticed, so it must leave
  // the session as well.
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
});

it('doesn’t show a trip that another page has opened in the meantime', async () => {
  const { fixture, text } = await open('GROUND', 'Sato');
  await leavePage(fixture);
  const other = { recordLocator: 'BEENTO', lastName: 'Sato', isOffline: false };
  // Makes sure that the other trip has really arrived in the shared service. Without this, the
  // check below would also pass if nothing had loaded.
  expect((await firstValueFrom(TestBed.inject(TripService).findBooking(other))).recordLocator).toBe('BEENTO');
  await fixture.whenStable();
  expect(text()).not.toMatch(/BEENTO|Seattle/);
});

const buttonOf = (page: HTMLElement, name: string) =>
  [...page.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === name);

it('shows members what the airline offers for their moved flight as soon as they have logged in', async () => {
  const { airline, page } = await open('MOVEDX', 'Sato', null);
  // A guest who isn't logged in gets the plain cancel button. The login alone must exchange it for
  // the airline's offer, without the page being entered again.
  await vi.waitFor(() => expect(buttonOf(page, 'Cancel Flight')).toBeDefined());
  expect(buttonOf(page, 'Refund or Rebook')).toBeUndefined();
  await signIn(airline, 'hana@tavro.example');
  await vi.waitFor(() => expect(buttonOf(page, 'Refund or Rebook')).toBeDefined());
  expect(buttonOf(page, 'Cancel Flight')).toBeUndefined();
});

it.each<[string, string | null, status: number | undefined, cancel: string, change: string]>([
  ['a signed-out guest', null, undefined, 'please log in or contact Guest Support', 'You need to log in'],
  ['another member', 'ken', undefined, 'please contact Guest Support', 'please contact Guest Support'],
  ['the owner, if the choices can’t be read', 'hana', 500, 'please try again later or', 'please try again later or'],
])('asks %s whether a moved flight has changed before they cancel or change it', async (_, member, status, cancel, change) => {
  const { page } = await open('MOVEDX', 'Sato', member, status && { operation: 'unresolvedSelfServables', status });
  // Empty when no dialog is open, which the loop below uses to recognise that one has closed.
  const question = () => document.querySelector('alert-modal')?.textContent ?? '';
  for (const [name, text] of [
    ['Cancel Flight', cancel],
    ['Change Trip', change],
  ] as const) {
    await vi.waitFor(() => buttonOf(page, name)!.click());
    await vi.waitFor(() => expect(question()).toContain(text));
    TestBed.inject(DialogService).closeAll();
    // Two of the rows expect the same words after both buttons. A dialog left over from the first
    // would satisfy the second check, so it has to be gone before the next press.
    await vi.waitFor(() => expect(question()).toBe(''));
  }
});
