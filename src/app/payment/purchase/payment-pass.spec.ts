/*
 * Checks how long the payment pages keep what they share: the facts read for one trip, and the
 * card, points and credits chosen for it. `start` puts a booking in the store and swaps
 * `FirstPass` for a mock that answers at once. The tests open pages with `enter`, close them with
 * `destroy`, and change the trip through the store's subjects. What counts is how often `run` was
 * called and what is still chosen afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom, NEVER, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { TestFlags } from '../../../testing/test-flags';
import { NewTrip } from '../../core/booking/new-trip';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { TimerService } from '../../core/session/timer-service';
import { dropBooking } from '../../core/state/booking-in-hand';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { FirstPass } from './first-pass';
import { PaymentService } from './payment-service';

/**
 * Without a record locator this is a new booking. The 300 due leaves room for the 5,000 points
 * that `fillIn` applies, which are worth 50 at a hundred points to the dollar.
 */
const tripOf = (recordLocator?: string) => aBooking({ recordLocator, guests: [{}], breakdown: { balanceDue: 300 } });

// Some tests leave a page open, and its countdown would otherwise run on.
afterEach(() => TestBed.inject(TimerService).clearAll());

/** Payment pages for the booking in hand, whose data is there at once. */
function start(recordLocator?: string) {
  // Reads the booking when it is called, so the facts hold the record locator of that moment.
  // `PaymentPass` compares later bookings with it, and an empty one marks a trip that isn't booked
  // yet.
  const run = vi.fn<FirstPass['run']>(() => {
    const { booking } = store.snapshot();
    return of({ recordLocator: booking!.recordLocator ?? '', committed: null, summary: null, refunds: null });
  });
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      new TestFlags().provider,
      provideRouter([]),
      { provide: GoogleAnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: {} },
      { provide: FirstPass, useValue: { run } },
    ],
  });
  const store = TestBed.inject(StoreService);
  store.bookingSubject.next(tripOf(recordLocator));
  const payment = TestBed.inject(PaymentService);
  // `destroy` recognises a page by the identity of its visit, so this returns the very object that
  // `initialize` gave.
  const enter = async (...flags: boolean[]) => {
    const visit = payment.initialize(...flags);
    await firstValueFrom(visit);
    return visit;
  };
  /** The traveller enters a card and applies points. */
  const fillIn = () => {
    payment.means.set({ by: 'card', info: { accountNumber: '4111111111111111', cvv: '123' }, save: true });
    store.loyaltyPointsSubject.next(5000);
    payment.updatePointsAndTotal(5000);
    payment.updateFlightCreditsAndTotal(0);
  };
  const isEmpty = () => payment.means().by === 'nothing' && !payment.appliedPoints() && !store.appliedTavroPointsSubject.value;
  return { run, store, payment, enter, fillIn, isEmpty };
}

/** The airline makes the booking in hand, under this record locator. */
function commit(store: StoreService, recordLocator: string, balanceDue = 0) {
  // Both flags are raised before the booking changes. Otherwise a booking that had no record
  // locator and now has one would pass for another trip, and the choices would be cleared. Once
  // the commit is no longer under way, the next page begins another payment.
  store.commitUnderWay.next(true);
  store.bookingCommittedSubject.next(true);
  store.bookingSubject.next({ ...tripOf(recordLocator), breakdown: { balanceDue } });
  store.commitUnderWay.next(false);
}

it('reads once for all pages that open side by side, and ends only with the last one that opened', async () => {
  const { run, payment, enter, fillIn, isEmpty } = start('ABC123');
  const summary = await enter();
  const page = await enter();
  expect(run).toHaveBeenCalledOnce();
  fillIn();
  // The summary isn't the visit that opened last, so closing it changes nothing.
  payment.destroy(summary);
  expect(isEmpty()).toBe(false);
  payment.destroy(page);
  expect(isEmpty()).toBe(true);
  await enter();
  expect(run).toHaveBeenCalledTimes(2);
});

it('reads again for a page with other options, and for another payment of the same trip', async () => {
  const { run, store, enter } = start('ABC123');
  await enter();
  await enter(false, true);
  expect(run).toHaveBeenCalledTimes(2);
  // The options stay the same from here on, so the third read is due to the finished commit alone.
  commit(store, 'ABC123');
  await enter(false, true);
  expect(run).toHaveBeenCalledTimes(3);
});

it('treats a booking as new until its payment is over, although the commit gives it a record locator', async () => {
  const { store, payment, enter, fillIn } = start();
  await enter();
  fillIn();
  commit(store, 'ABC123');
  expect([payment.isNewBooking(), payment.means().by]).toEqual([true, 'card']);
  // Opening the page again reads facts that now contain ABC123, which makes this a change of a
  // booked trip and drops the card.
  await enter();
  expect([payment.isNewBooking(), payment.means().by]).toEqual([false, 'nothing']);
});

it.each([
  [0, 5000],
  [250, 0],
])('keeps showing the points that paid, unless %d is still owed', async (balanceDue, points) => {
  const { store, payment, enter, fillIn } = start();
  const rebalanced = vi.fn();
  payment.pointRebalance$.subscribe(rebalanced);
  await enter();
  fillIn();
  commit(store, 'ABC123', balanceDue);
  expect([payment.appliedPoints(), rebalanced.mock.calls.length]).toEqual([points, 0]);
});

it.each<[string, (store: StoreService) => void]>([
  ['the booking is discarded', (store) => store.bookingResetSubject.next(null)],
  ['another trip is opened', (store) => store.bookingSubject.next(tripOf('XYZ789'))],
  ['the traveller signs out', (store) => store.onLogOutSubject.next()],
])('forgets the chosen card and points when %s', async (_, happens) => {
  const { store, enter, fillIn, isEmpty } = start('ABC123');
  await enter();
  fillIn();
  expect(isEmpty()).toBe(false);
  happens(store);
  expect(isEmpty()).toBe(true);
});

/**
 * Newly chosen flights make a booking without a record locator, which still belongs to the trip
 * that the traveller is planning.
 */
const otherFlights = (balanceDue: number) => (store: StoreService) => {
  dropBooking(store);
  store.bookingSubject.next({ ...tripOf(), breakdown: { balanceDue } });
};

// Each row ends with the points and credits that are restored and the number of notices. 5,000
// points are worth 50, so together with 40 in credits they need a price of 90. At 60, the points
// stay whole, the credits shrink to 10, and the traveller is told.
it.each<[string, (store: StoreService) => void, applied: [points: number, credits: number], told: number]>([
  ['only edits the trip', () => undefined, [5000, 40], 0],
  ['chooses other flights', otherFlights(90), [5000, 40], 0],
  ['chooses flights that cost less', otherFlights(60), [5000, 10], 1],
  [
    'looks at a booked trip in between',
    (store) => [tripOf('ABC123'), null, tripOf()].forEach((each) => store.bookingSubject.next(each)),
    [5000, 40],
    0,
  ],
  ['begins another trip', () => TestBed.inject(NewTrip).end(), [0, 0], 0],
  ['changes a booked trip', (store) => store.bookingSubject.next(tripOf('ABC123')), [0, 0], 0],
  ['has booked the trip', (store) => commit(store, 'ABC123'), [0, 0], 0],
])(
  'applies points and credits again on the next visit, as long as the trip lasts: a traveller who %s',
  async (_, happens, applied, told) => {
    const { store, payment, enter } = start();
    const visit = await enter();
    store.loyaltyPointsSubject.next(9000);
    store.creditShellSubject.next(200);
    payment.updatePointsAndTotal(5000);
    payment.updateFlightCreditsAndTotal(40);
    payment.destroy(visit);
    const isTold = vi.fn();
    payment.pointRebalance$.subscribe(isTold);
    happens(store);
    if (!store.bookingSubject.value) store.bookingSubject.next(tripOf());
    // Closing the page cleared what was applied. It comes back with `restoreRewards`, after the
    // next page has opened.
    expect(payment.appliedPoints()).toBe(0);
    await enter();
    payment.restoreRewards();
    expect([payment.appliedPoints(), payment.appliedFlightCredits()]).toEqual(applied);
    expect(isTold).toHaveBeenCalledTimes(told);
  },
);

it.each([
  ['couldn’t be read at first', false],
  ['may be lower only because of a payment that is then refused', true],
])('applies the points of the last visit once their balance is certain, if it %s', async (_, isPaying) => {
  const { store, payment, enter, fillIn } = start();
  const isTold = vi.fn();
  payment.pointRebalance$.subscribe(isTold);
  const visit = await enter();
  fillIn();
  payment.destroy(visit);
  store.commitUnderWay.next(isPaying);
  store.loyaltyPointsSubject.next(isPaying ? 0 : -1);
  await enter();
  payment.restoreRewards();
  // The balance can't be relied on yet, so nothing is applied. The 5,000 points aren't forgotten,
  // though: they return below once the balance covers them, without a notice.
  expect(payment.appliedPoints()).toBe(0);
  store.commitUnderWay.next(false);
  store.loyaltyPointsSubject.next(5000);
  expect([payment.appliedPoints(), isTold.mock.calls.length]).toEqual([5000, 0]);
});

it("begins with nothing chosen, a fare that isn't sold out, and a quarter of an hour to pay", async () => {
  const { store, payment, enter, fillIn, isEmpty } = start();
  const timer = TestBed.inject(PaymentTimerService);
  timer.setFareSoldOut(true);
  store.selectedPaymentMethod.next('APPLE_PAY');
  fillIn();
  const visit = await enter();
  expect([isEmpty(), timer.canDeactivate(), store.selectedPaymentMethod.value]).toEqual([true, false, null]);
  // Fifteen minutes have just begun to run down, so the clock shows between 14:50 and 14:59.
  expect(timer.timeRemaining()).toMatch(/^14:5/);
  payment.destroy(visit);
});

it('stops reading when its page closes', () => {
  const { run, payment } = start();
  // A read that never answers can't complete by itself, so the completion below comes from
  // `destroy`.
  run.mockReturnValue(NEVER);
  const ended = vi.fn();
  const visit = payment.initialize();
  visit.subscribe({ complete: ended });
  payment.destroy(visit);
  expect(ended).toHaveBeenCalled();
});
