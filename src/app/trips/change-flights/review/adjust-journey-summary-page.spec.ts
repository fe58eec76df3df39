/*
 * Tests the review page of a flight change together with its leave guard. Each test describes its
 * case as a Change, from which open builds a stubbed AdjustJourneyService, renders the page and
 * enters it. The tests then press a button and look at the route, the commit or the shown text.
 * The router's navigate is replaced, so the page stays on screen whatever it asks for.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { ActivatedRouteSnapshot, RouterStateSnapshot } from '@angular/router';
import { Router } from '@angular/router';
import { of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { aBooking, aJourney } from '../../../../testing/bookings';
import { fillIn } from '../../../../testing/fill-in';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { enterPage } from '../../../../testing/page-visit';
import { shownText } from '../../../../testing/shown-text';
import { TestFlags } from '../../../../testing/test-flags';
import { SelfServableChoice } from '../../../core/model/booking/request-codes';
import { AdjustJourneyRoutes } from '../../../core/navigation/routes';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { CarCancelService } from '../../../travel-commerce/cars/car-cancel-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { ModalService } from '../../../ui/modal/modal-service';
import { AdjustJourneyService } from '../adjust-journey-service';
import { FlightChangeCommit } from '../flight-change-commit';
import { adjustJourneySummaryLeaveGuard } from './adjust-journey-summary-leave-guard';
import { AdjustJourneySummaryPage } from './adjust-journey-summary-page';

/**
 * Whatever a test leaves out gets its default in open: only the outbound flight changes, it is
 * paid for, and the guests keep their seats.
 */
interface Change {
  /**
   * Which flights the traveller changes, the outbound flight first. The other lists have the same
   * order.
   */
  flags?: boolean[];
  /** Which flights are free of charge. By default, these are also the ones that the airline has moved. */
  exchanged?: boolean[];
  moved?: boolean[];
  keepsSeats?: boolean;
  hadSeats?: boolean;
  cancelsCar?: boolean;
  /**
   * Negative if the traveller gets money back.
   */
  balanceDue?: number;
  /**
   * For one guest. The booking has two, so the page shows twice this amount.
   */
  totalPriceDiff?: number;
  /** The flights that the airline has cancelled. */
  canceled?: boolean[];
  choices?: SelfServableChoice[];
  mayBeFree?: boolean;
}

const booking = aBooking({ journeys: [aJourney({ journeyKey: 'out' }), aJourney({ journeyKey: 'back' })], guests: [{}, {}] });

async function open(change: Change = {}) {
  // The default of `moved` reads `exchanged`, which must therefore come before it in this pattern.
  const { flags = [true, false], exchanged = [false, false], moved = exchanged, keepsSeats = true, hadSeats = true } = change;
  const { cancelsCar = false, balanceDue = 0, totalPriceDiff = 0, canceled = [], choices = [], mayBeFree = false } = change;
  // The booking of the session gets other journey keys than the committed one, so the expected
  // "new out" proves that the page reads the session's.
  const now = { ...booking, breakdown: { balanceDue }, journeys: ['new out', 'new back'].map((journeyKey) => aJourney({ journeyKey })) };
  const plain = aLoadedTrip({ booking });
  const trip = {
    ...plain,
    flags: { ...plain.flags, journeyCanceledFlags: canceled },
    selfServableInfo: { ...plain.selfServableInfo, selfServableChoices: choices },
  };
  // Only the members listed here exist, so a page that starts to use another one of the service
  // needs it added here.
  const adjust = {
    adjustJourneyConfig: signal({ isAdjustingJourneyFlags: flags, newJourneys: now.journeys }),
    trip: signal(trip),
    committedBooking: signal(booking),
    stateBooking: signal(now),
    // Emits synchronously, so the page needn't wait for its trip.
    initializeService: () => of(trip),
    fetchPaymentSummaryWithFallback: () => of({ repriceCondition: false, totalPriceDiff, besides: { bags: 0, seats: 0, extras: 0 } }),
    mayBeFree: signal(mayBeFree),
    exchangeFlags: signal(exchanged),
    movedFlags: signal(moved),
    priceDiffs: signal([totalPriceDiff, 0]),
    getBundleCode: () => 'EZU',
    // This and hasLostSeats both follow from keepsSeats, so a test can't make them contradict each
    // other.
    checkIfSeatsWereMoved: () => keepsSeats,
    hasLostSeats: () => !keepsSeats,
    hadSeats: () => hadSeats,
  };
  const commit = vi.fn(() => of(true));
  // Resolves like a successful navigation but goes nowhere, and keeps the arguments for the tests.
  const navigate = vi.fn<Router['navigate']>(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      new TestFlags({}).provider,
      { provide: AdjustJourneyService, useValue: adjust },
      { provide: FlightChangeCommit, useValue: { commit } },
      { provide: CarCancelService, useValue: { goesWithFlights: () => cancelsCar } },
      { provide: AnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: {} },
      { provide: DialogService, useValue: {} },
      { provide: ModalService, useValue: {} },
    ],
  });
  // Injecting the router creates the test injector, so this has to come after the providers are
  // configured.
  vi.spyOn(TestBed.inject(Router), 'navigate').mockImplementation(navigate);
  const fixture = TestBed.createComponent(AdjustJourneySummaryPage);
  await enterPage(fixture);
  const text = () => shownText(fixture.nativeElement as HTMLElement);
  // The guard calls inject and therefore needs an injection context. It reads only the page and
  // the target's url, so empty objects do for the other snapshots.
  const mayOpen = (url: string) =>
    TestBed.runInInjectionContext(() =>
      adjustJourneySummaryLeaveGuard(
        fixture.componentInstance,
        {} as ActivatedRouteSnapshot,
        {} as RouterStateSnapshot,
        { url } as RouterStateSnapshot,
      ),
    );
  return { commit, navigate, text, mayOpen, ...fillIn(fixture) };
}

/**
 * Shared by reference: a test below recognises the rows that change both flights by comparing with
 * `both` itself.
 */
const [one, both] = [
  [true, false],
  [true, true],
];
// The last column lists only the query parameters that matter to the row, so an empty object
// accepts any.
it.each<[string, Change, string, object]>([
  ['a flight that is paid for', {}, AdjustJourneyRoutes.Seats, { journeyKey: 'new out' }],
  ['a change of the return flight only', { flags: [false, true] }, AdjustJourneyRoutes.Seats, { journeyKey: 'new back' }],
  [
    'an exchange whose seats were lost',
    { exchanged: one, keepsSeats: false },
    AdjustJourneyRoutes.Seats,
    { moveTrip: true, exchange: true },
  ],
  ['an exchange without seats', { exchanged: one, hadSeats: false }, AdjustJourneyRoutes.Seats, { exchange: true }],
  // The guests have no seats yet on the flight that is paid for.
  ['an exchange beside a flight that is paid for', { flags: both, exchanged: one }, AdjustJourneyRoutes.Seats, {}],
  ['an exchange that cancels a car', { exchanged: one, cancelsCar: true }, AdjustJourneyRoutes.Extras, { carToCancel: true }],
  ['an exchange with a refund', { exchanged: one, balanceDue: -9 }, AdjustJourneyRoutes.Payment, { flow: 'adjustJourney' }],
])('opens the right page after %s', async (_, change, route, query) => {
  const { press, navigate, commit } = await open(change);
  await press('Continue');
  const [path, extras] = navigate.mock.lastCall!;
  expect(path).toEqual([route]);
  expect(extras!.queryParams).toMatchObject(query);
  // toMatchObject can't show that a parameter is absent, so this checks the key itself. It is
  // expected only if a flight is exchanged and the flags aren't `both`: the exchange beside a paid
  // flight must go without it.
  expect('exchange' in extras!.queryParams!).toBe(!!change.exchanged && change.flags !== both);
  expect(commit).not.toHaveBeenCalled();
});

// Both flights are free, the seats are kept, no car is cancelled and the balance is 0, so no
// further page is needed.
it('commits an exchange at once when there is nothing left to choose, and says so on the button', async () => {
  const { press, navigate, commit } = await open({ flags: both, exchanged: both });
  await press('Confirm Change');
  expect(commit).toHaveBeenCalledOnce();
  expect(navigate).not.toHaveBeenCalled();
});

it('doesn’t lead back to the choice of flights from the press on, before the commit is even sent', async () => {
  const { button, mayOpen } = await open({ flags: both, exchanged: both });
  // The query string on the last url checks that the guard compares only the start.
  const choices = [AdjustJourneyRoutes.SelectFlights, AdjustJourneyRoutes.Outbound, `${AdjustJourneyRoutes.Return}?again=true`];
  expect(choices.map(mayOpen)).toEqual([true, true, true]);
  // Clicked directly, with no await before the next check, so the guard has to refuse in the same
  // turn.
  button('Confirm Change').click();
  expect(choices.map(mayOpen)).toEqual([false, false, false]);
  // A commit under way in the store would close this page, too. That it stays open shows that the
  // refusal comes from the page's own busy write.
  expect(mayOpen(AdjustJourneyRoutes.Success)).toBe(true);
});

// The amount is multiplied before it is rounded: 6.005 for each of two guests gives 12.01, whereas
// rounding to cents first would give 12.00 or 12.02. A negative amount loses its sign and reads as
// a credit.
it.each([
  [24, '2 Guests +$ 48 Taxes'],
  [6.005, '2 Guests +$ 12 .01'],
  [-6.25, '2 Guests $ 12 .50 Credit'],
])('shows the exact total for all guests: %d each', async (totalPriceDiff, expected) => {
  const { text } = await open({ totalPriceDiff });
  expect(text().replaceAll(/\s+/g, ' ')).toContain(expected);
});

const { REFUND, CREDIT } = SelfServableChoice;
// The warning needs both a refund among the choices and a cancelled flight that is itself being
// changed. In the second row, the cancelled outbound flight stays, so nothing is lost.
it.each<[string, Change, boolean]>([
  ['the airline refunds the flight', { canceled: one, choices: [REFUND] }, true],
  ['the airline refunds only the other flight', { flags: [false, true], canceled: one, choices: [REFUND] }, false],
  ['the airline offers no refund', { canceled: one, choices: [CREDIT] }, false],
])('warns that the change costs the traveller a refund only if there is one: %s', async (_, change, isWarned) => {
  const { text } = await open(change);
  expect(text().includes('the refund that we offer for your flight is no longer available')).toBe(isWarned);
});

it.each([true, false])('warns above the price when nobody knows whether the change is free of charge: %s', async (mayBeFree) => {
  const { text } = await open({ mayBeFree });
  // The pattern spans both texts, so it also checks that the warning stands before the price.
  expect(/We can't check right now .+ FARE DIFFERENCE/.test(text())).toBe(mayBeFree);
});
