/*
 * Tests changes to the guests of a booked trip, from the page's services down to a simulated
 * airline: lap infants, removals and linked accounts. A test calls start to set up the providers,
 * then open to sign in and load a trip, and after that may make single operations of the airline
 * fail or answer late. Outcomes are checked in several places: the result of the call, the trip
 * the page holds, the booking the airline has committed, and the messages or dialogs shown. Much
 * of the work goes on after a call returns, so many checks poll until they hold.
 */
import { ApplicationRef, ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, lastValueFrom, map, throwError } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { aboard, aBooking, aJourney, aSegment } from '../../../../testing/bookings';
import { commitTrip, pollQuickly } from '../../../../testing/commit-trip';
import { nameGuests } from '../../../../testing/name-guests';
import { offerRefund } from '../../../../testing/offer-refund';
import { recordEvents } from '../../../../testing/recorded-events';
import { sellTrip } from '../../../../testing/sell-trip';
import { signIn } from '../../../../testing/sign-in';
import { TestFlags } from '../../../../testing/test-flags';
import { failureOf } from '../../../core/api/failure';
import { BookingCommitService } from '../../../core/booking/booking-commit-service';
import type { BookingReply } from '../../../core/booking/booking-data-service';
import { BookingDataService } from '../../../core/booking/booking-data-service';
import { TRIP_CHANGED } from '../../../core/booking/news-of';
import { PendingCommit } from '../../../core/booking/pending-commit';
import { PassengerService } from '../../../core/guests/passenger-service';
import { StoreService } from '../../../core/state/store-service';
import { BrowserService } from '../../../platform/browser/browser-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { MANAGE_TRIP_PROVIDERS } from '../manage-trip-providers';
import { ManageTripService } from '../manage-trip-service';
import { TRIP_PAGE_PROVIDERS } from '../trip-page-providers';
import { GuestDialogs } from './guest-dialogs';
import { InfantChanges } from './infant/infant-changes';
import { GuestRemoval } from './removal/guest-removal';

/** The parts of the trip's page that changes of its guests need. */
@Component({ providers: [TRIP_PAGE_PROVIDERS, MANAGE_TRIP_PROVIDERS], changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class Page {
  /**
   * These are plain instance fields, so open can spread them into its result and tests can pick
   * the services they need.
   */
  readonly manage = inject(ManageTripService);
  readonly infants = inject(InfantChanges);
  readonly removal = inject(GuestRemoval);
  readonly dialogs = inject(GuestDialogs);
}

/**
 * Has to run before anything is injected, because the testing module can't be configured once its
 * injector exists. The spies are returned so that tests can check what the traveller was told and
 * where the page led.
 */
function start() {
  const airline = new TestAirline();
  pollQuickly(airline);
  const showNotification = vi.fn((text: string) => Promise.resolve(text));
  const showSticky = vi.fn((text: string) => Promise.resolve(text));
  const [navigateForward, dismiss] = [vi.fn(() => Promise.resolve(true)), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags().provider,
      recordEvents().provider,
      provideRouter([]),
      { provide: NotificationService, useValue: { showNotification, showSticky, dismiss } },
      { provide: NavController, useValue: { navigateForward } },
      { provide: BrowserService, useValue: {} },
    ],
  });
  return { airline, showNotification, showSticky, dismiss, navigateForward };
}

/** Opens a trip as Hana, by default the one with her family. */
async function open(airline: TestAirline, recordLocator = 'FAMILY', lastName = 'Sato', isSignedIn = true) {
  await signIn(airline, 'hana@tavro.example');
  // Overrides the state that signing in has left, so that false gives a signed-out visitor. It is
  // set before the trip is loaded.
  TestBed.inject(StoreService).authenticatedSubject.next(isSignedIn);
  // The services are provided by the component, so they have to come from its instance and not
  // from the root injector. Nothing needs to be rendered, as the template is empty.
  const page = TestBed.createComponent(Page).componentInstance;
  await lastValueFrom(page.manage.initialize({ recordLocator, lastName, isOffline: false, fallbackRoute: '' }));
  // A function, because the trip is replaced when it is read again. A list taken once would go on
  // showing the old guests.
  const guests = () => page.manage.trip()!.booking.passengers.map(({ value }) => value);
  // Reads what is committed, independently of the trip the page holds. Each row has the guest's
  // first name and that of the infant, or undefined without one.
  const record = async () => {
    const booking = await firstValueFrom(TestBed.inject(BookingDataService).readCommitted({ recordLocator, lastName }));
    return booking.passengers.map(({ value }) => [value.name?.first, value.infant?.name?.first]);
  };
  return { ...page, guests, record };
}

const mia = { name: { first: 'Mia', last: 'Sato' }, gender: 'Female', dateOfBirth: '02/03/2026' };
/**
 * A request that adds the same infant to the given guest and changes nothing else.
 */
const adding = (passengerKey: string) => ({
  addRequests: [{ passengerKey, passengerInfant: mia }],
  modifyRequests: [],
  removeRequests: [],
});

it('saves a lap infant even if the session can’t be emptied afterwards', async () => {
  const { airline, showNotification } = start();
  const { infants, guests, record, manage } = await open(airline);
  // Set after the trip is open, so that the failure can only hit the reset that belongs to the
  // save.
  await airline.trouble({ operation: 'bookingReset', status: 500 });
  expect(await lastValueFrom(infants.saveInfantChanges(adding(guests()[0]!.passengerKey)))).toBe('saved');
  expect((await record())[0]).toEqual(['Hana', 'Mia']);
  // The save resolves before the page has read the trip again, so both the new infant and the end
  // of loading are awaited together.
  await vi.waitFor(() => expect([guests()[0]!.infant?.name?.first, manage.loading()]).toEqual(['Mia', false]));
  expect(showNotification).not.toHaveBeenCalled();
});

it('remembers the change of an infant until its outcome is known, so that a reload can find it out', async () => {
  const { airline } = start();
  const { infants, guests } = await open(airline);
  // The late status keeps the outcome open long enough to look at the pending commit. With a quick
  // answer it could be gone before the first look.
  await airline.trouble({ operation: 'bookingStatus', late: 500 });
  const pending = TestBed.inject(PendingCommit);
  // Not awaited here, because the next check has to run while the save is still under way.
  const saved = lastValueFrom(infants.saveInfantChanges(adding(guests()[0]!.passengerKey)));
  await vi.waitFor(() => expect(pending.last).toMatchObject({ kind: 'freeChange', recordLocator: 'FAMILY', lastName: 'Sato' }));
  // Array elements are evaluated in order, so the pending commit is read after the save has
  // settled, when it must have been forgotten.
  expect([await saved, pending.last]).toEqual(['saved', undefined]);
});

it.each([
  ['MT16', 'full'],
  ['MT15', 'refused'],
])('leaves the trip unchanged when the airline refuses the infant with %s', async (code, outcome) => {
  const { airline } = start();
  const { infants, guests, record, manage } = await open(airline);
  await airline.trouble({ operation: 'addInfant', code });
  expect(await lastValueFrom(infants.saveInfantChanges(adding(guests()[0]!.passengerKey)))).toBe(outcome);
  expect((await record())[0]).toEqual(['Hana', undefined]);
  // A refused infant must stop the change before the commit, or an unchanged booking would be
  // committed.
  expect(await airline.calls('commitBookingV2')).toHaveLength(0);
  expect(manage.loading()).toBe(false);
});

it('replaces no infant that was added elsewhere, even if the page has read the trip again behind the dialog', async () => {
  const { airline, showNotification } = start();
  const { infants, guests, record, manage } = await open(airline);
  // Keeps the trip as the dialog showed it. The page's own trip is replaced further down, and the
  // two must differ for this case.
  const [{ passengerKey }, shown] = [guests()[0]!, manage.trip()];
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'FAMILY', lastName: 'Sato' }));
  // Plays the part of the other place: another infant is added to the same guest and committed
  // without the page's infant service.
  await firstValueFrom(TestBed.inject(PassengerService).addInfantMutation({ ...mia, name: { first: 'Yui', last: 'Sato' } }, passengerKey));
  await commitTrip();
  manage.refreshBooking();
  // Waits until the page itself knows the other infant. From then on a comparison with the page's
  // current trip would find nothing outdated.
  await vi.waitFor(() => expect(guests()[0]!.infant?.name?.first).toBe('Yui'));
  // The second argument is the trip the traveller saw in the dialog, and the outcome depends on
  // it.
  expect(await lastValueFrom(infants.saveInfantChanges(adding(passengerKey), shown))).toBe('outdated');
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledExactlyOnceWith(TRIP_CHANGED, { type: 'error' }));
  expect((await record())[0]).toEqual(['Hana', 'Yui']);
});

it('sends no infant for a guest in an exit row, but leads to the seats of that flight', async () => {
  const { airline, navigateForward } = start();
  const { infants, manage } = await open(airline);
  const seat = { unitKey: '12A', unitDesignator: '12A', seatInformation: { propertyList: [{ key: 'EXITROW', value: 'TRUE' }] } };
  // On the first flight the other guest has the exit row, on the second flight it is guest 0. A
  // check that ignored who sits there would lead to flight 0 instead of flight 1.
  const flights = [aboard({}, { seats: [seat] }), aboard({ seats: [seat] }, {})];
  const journeys = flights.map((passengerSegment, i) =>
    aJourney({ journeyKey: `flight ${i}`, segments: [aSegment({ passengerSegment })] }),
  );
  const session = aBooking({ journeys });
  // Hands the made-up booking to the work in place of the airline's session and wraps the result
  // as a finished one, so the exit row needn't exist in the airline's data.
  vi.spyOn(manage, 'act').mockImplementation((work) => work(session, () => undefined).pipe(map((value) => ({ is: 'done', value }))));
  expect(await lastValueFrom(infants.saveInfantChanges(adding('guest 0')))).toBe('exitRow');
  expect(await airline.calls('addInfant')).toEqual([]);
  // Takes no argument: the flight and the guest come from the save that was just refused, so it
  // has to be called after it.
  infants.changeSeat();
  const queryParams = expect.objectContaining({ journeyKey: 'flight 1', passengerKey: 'guest 0' }) as object;
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith('/tabs/my-trips/trip/modify/seats', { queryParams });
});

it('says so when it is unknown whether the change was made', async () => {
  const { airline, showSticky } = start();
  const { infants, guests } = await open(airline);
  // The error is thrown when the commit is subscribed to. It stands for an answer that never came,
  // which proves neither success nor failure.
  const lost = throwError(() => failureOf({ code: 0 }));
  vi.spyOn(TestBed.inject(BookingCommitService), 'commitBookingAndWaitUntilProcessed').mockReturnValue(lost);
  expect(await lastValueFrom(infants.saveInfantChanges(adding(guests()[0]!.passengerKey)))).toBe('unknown');
  // The message has to stay on the screen, so it is expected as a sticky one and not as a passing
  // notification.
  expect(showSticky.mock.calls[0]![0]).toMatch(/^We couldn't confirm your change yet/);
});

it('opens the summary with the price of an infant on an international trip, and with the refund for one', async () => {
  const { airline, navigateForward } = start();
  await sellTrip({ destination: 'CUN', infantCount: 1 });
  await nameGuests('Sato');
  // The commit returns a query string, from which the new trip's record locator is read.
  const recordLocator = new URLSearchParams(await commitTrip()).get('recordLocator')!;
  const { infants, guests } = await open(airline, recordLocator);
  // Counted up front, because the commit that sold the trip may be among these calls. The saves
  // below must add none.
  const commits = (await airline.calls('commitBookingV2')).length;
  // Reads the booking of the session, where the unpaid change is, and not the trip shown on the
  // page.
  const balance = () => TestBed.inject(StoreService).snapshot().booking?.breakdown?.balanceDue ?? 0;
  // The trip is sold with one infant, so one guest has an infant to remove and another is free to
  // get one.
  const carrier = guests().find(({ infant }) => infant)!;
  const other = guests().find(({ infant }) => !infant)!;

  expect(await lastValueFrom(infants.saveInfantChanges(adding(other.passengerKey)))).toBe('summary');
  expect(balance()).toBeGreaterThan(0);
  const queryParams = { flow: 'modifyBooking', recordLocator, lastName: 'Sato' };
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith('/tabs/my-trips/trip/modify/summary', { queryParams });

  // Removals are listed by the key of the guest who carries the infant.
  const removal = { addRequests: [], modifyRequests: [], removeRequests: [carrier.passengerKey] };
  expect(await lastValueFrom(infants.saveInfantChanges(removal))).toBe('summary');
  // A negative balance is money owed to the traveller. This too has to be confirmed in the summary
  // and not committed at once.
  expect(balance()).toBeLessThan(0);
  expect(await airline.calls('commitBookingV2')).toHaveLength(commits);
});

it('opens the summary for an infant that costs only points', async () => {
  const { airline } = start();
  const { infants, guests } = await open(airline);
  const bookings = TestBed.inject(BookingDataService);
  // Takes the real method before the spy replaces it. Calling it through the service inside the
  // mock would end in endless recursion.
  const read = bookings.getBookingFromState.bind(bookings);
  // Changes only the two balances: 0 in money and 900 in points. Code that looked at the money
  // alone would take the infant for free and commit.
  const inPoints = ({ data, ...reply }: BookingReply): BookingReply => {
    const booking = data!.booking!;
    return { ...reply, data: { booking: { ...booking, breakdown: { ...booking.breakdown!, balanceDue: 0, pointsBalanceDue: 900 } } } };
  };
  vi.spyOn(bookings, 'getBookingFromState').mockImplementation(() => read().pipe(map(inPoints)));
  expect(await lastValueFrom(infants.saveInfantChanges(adding(guests()[0]!.passengerKey)))).toBe('summary');
  expect(await airline.calls('commitBookingV2')).toHaveLength(0);
});

/**
 * Until the button exists, the click on undefined throws, and waitFor tries again. The whole
 * trimmed label must match, so a button that merely contains the name isn't pressed.
 */
const press = (name: string) =>
  vi.waitFor(() => [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === name)!.click());
/**
 * Undefined while the dialog isn't open, which one of the tests relies on.
 */
const dialog = () => document.querySelector('shared-guest-removed-modal')?.textContent;

it.each([
  ['FAMILY', 'Ken', 'permanently remove Ken Sato', 'Ken Sato has been removed.', ['Hana', 'Emi']],
  ['ABROAD', 'Hana', 'This also removes the lap infant Yui Sato.', 'Hana Sato and Yui Sato have been removed.', ['Ken']],
])('removes a guest from %s and shows the refund, whatever fails afterwards', async (trip, first, question, outcome, others) => {
  const { airline, showNotification } = start();
  const { removal, guests, record } = await open(airline, trip);
  await airline.trouble({ operation: 'bookingReset', status: 500 });
  removal.removeGuest(guests().find(({ name }) => name?.first === first)!);
  const warning = () => document.querySelector('confirmation-modal')?.textContent ?? '';
  await vi.waitFor(() => expect(warning()).toContain(question));
  // Takes the first dollar amount and ends it at a digit, so the full stop of a sentence is left
  // out: "$45.50." gives "$45.50". It is read now, because the question is gone after the next
  // press.
  const [price] = /\$[\d.,]+\d/.exec(warning())!;
  await press('Remove Guest');
  await vi.waitFor(() => expect(dialog()).toContain(outcome));
  // Looks only behind the label of the total, so the same amount elsewhere in the dialog doesn't
  // count.
  expect(dialog()!.split('Total Flight Credit')[1]).toContain(price);
  expect(dialog()).toContain('Flight Credit to your Tavry Rewards® account');
  expect((await record()).map(([name]) => name)).toEqual(others);
  await vi.waitFor(() => expect(guests()).toHaveLength(others.length));
  expect(showNotification).not.toHaveBeenCalled();
});

it('tells a traveller who has gone to another page that the guest was removed, without a dialog', async () => {
  const { airline, showSticky } = start();
  const { removal, guests, manage } = await open(airline);
  // The late answer leaves time to go to another page while the removal is under way.
  await airline.trouble({ operation: 'removePaxV2', late: 300 });
  removal.removeGuest(guests()[1]!);
  await press('Remove Guest');
  // The request must have reached the airline before the page is left. Otherwise the test would
  // cover a removal that was never sent.
  await vi.waitFor(async () => expect(await airline.calls('removePaxV2')).toHaveLength(1));
  manage.leave();
  const text = 'Ken Sato has been removed from your trip. Any refund or credit is on its way.';
  await vi.waitFor(() => expect(showSticky).toHaveBeenCalledExactlyOnceWith(text, { type: 'success' }));
  expect(dialog()).toBeUndefined();
});

it('says where to ask about the credit if none of the guests has an account', async () => {
  const { airline } = start();
  // The copy has another last name, and the trip is then opened with that name.
  const recordLocator = await airline.copyTrip('FAMILY', 'Walker');
  const { removal, guests } = await open(airline, recordLocator, 'Walker');
  const help = 'Guest Support can tell you how to use a Flight Credit.';
  removal.removeGuest(guests()[1]!);
  // The trip isn't Hana's.
  await press('Continue with Removal');
  await vi.waitFor(() => expect(document.querySelector('confirmation-modal')?.textContent).toContain(help));
  await press('Remove Guest');
  await vi.waitFor(() => expect(dialog()).toContain(help));
  expect(dialog()).not.toContain('TavroPoints page');
});

it.each([
  ['a signed-out guest', 'log in or contact Guest Support', false],
  ['a member whose flights the airline refunds', 'contact Guest Support', true],
])('tells %s that a refund may be due, before a guest is removed for a credit', async (_, way, isSignedIn) => {
  const { airline } = start();
  // Called before the trip is opened, so that the trip is loaded with the offer already in place.
  if (isSignedIn) offerRefund();
  const { removal, guests } = await open(airline, 'FAMILY', 'Sato', isSignedIn);
  removal.removeGuest(guests()[1]!);
  const warning = `a refund may be due instead of a credit. To find out, please ${way} before you remove a guest.`;
  await vi.waitFor(() => expect(document.querySelector('alert-modal')?.textContent).toContain(warning));
  // The two dialogs come one after the other: the question about the removal may appear only once
  // the warning has been passed.
  expect(document.querySelector('confirmation-modal')).toBeNull();
  await press('Continue with Removal');
  await vi.waitFor(() => expect(document.querySelector('confirmation-modal')?.textContent).toContain('remove Ken Sato'));
});

it('goes on telling that a guest couldn’t be removed', async () => {
  const { airline, showNotification, dismiss } = start();
  const { removal, guests, manage } = await open(airline);
  await airline.trouble({ operation: 'removePaxV2', code: 'SS1' });
  removal.removeGuest(guests()[1]!);
  await press('Remove Guest');
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^Unable to/), { type: 'error' }));
  await vi.waitFor(() => expect(manage.loading()).toBe(false));
  // Lets everything that follows the failure finish first. Without these waits the check below
  // could pass simply because it ran too early.
  await TestBed.inject(ApplicationRef).whenStable();
  expect(dismiss).not.toHaveBeenCalled();
});

it('doesn’t report a failed removal when the answer was lost', async () => {
  const { airline, showNotification, showSticky } = start();
  const { removal, guests } = await open(airline);
  await airline.trouble({ operation: 'removePaxV2', lost: true });
  removal.removeGuest(guests()[1]!);
  await press('Remove Guest');
  // The removal did take place, and only its answer was lost. The page has to find that out by
  // reading the trip, which then has two guests left.
  await vi.waitFor(() => expect(guests()).toHaveLength(2));
  expect(showSticky).toHaveBeenCalledOnce();
  expect(showNotification).not.toHaveBeenCalled();
});

it('opens the trip with another guest’s last name when the previous one was removed', async () => {
  const { airline, showNotification } = start();
  await sellTrip();
  await nameGuests('Kim', 'Ortega');
  const recordLocator = new URLSearchParams(await commitTrip()).get('recordLocator')!;
  const { removal, guests, manage } = await open(airline, recordLocator, 'Kim');
  // Removes the guest whose last name opened the trip. That name no longer finds it, so the reload
  // needs the name of a remaining guest.
  removal.removeGuest(guests()[0]!);
  await press('Continue with Removal');
  await press('Remove Guest');
  await vi.waitFor(() => expect(guests().map(({ name }) => name?.last)).toEqual(['Ortega']));
  expect(manage.lastName()).toBe('Ortega');
  expect(showNotification).not.toHaveBeenCalled();
});

it.each([
  ['2100001012', 'Account number already present on the booking.', undefined],
  ['2100001013', 'Tavry Rewards® account successfully linked!', '2100001013'],
])('links the account %s to its owner, and only if it isn’t on the booking yet', async (number, text, linked) => {
  const { airline, showNotification } = start();
  const { dialogs, guests } = await open(airline);
  await dialogs.showLinkGuest();
  // The dialog has to be rendered before its input can be found.
  await TestBed.inject(ApplicationRef).whenStable();
  const input = document.querySelector<HTMLInputElement>('shared-link-guest-modal input')!;
  input.value = number;
  // Setting the value from code fires no event, so the form would not notice the number without
  // this one.
  input.dispatchEvent(new Event('input'));
  await press('Add Account Number');
  // The refusal is told in the dialog and the success in a notification. Joining both texts lets
  // one check serve both rows.
  const told = () => `${document.querySelector('shared-link-guest-modal')?.textContent} ${showNotification.mock.calls.join()}`;
  await vi.waitFor(() => expect(told()).toContain(text));
  await vi.waitFor(() => expect(guests().map(({ program }) => program?.number)).toEqual(['2100001012', linked, undefined]));
  // A number that is already on the booking must be turned down without asking the airline.
  expect(await airline.calls('addBookingToLoyaltyGuest')).toHaveLength(linked ? 1 : 0);
});
