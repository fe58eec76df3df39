/*
 * Checks what follows a successful payment: the answer to a changed flight, the page or trip that
 * opens next, and the purchase event sent to analytics. Each test calls goOn, which signs in
 * against a simulated airline, reads a booked trip, adds a charge and a refund to it, and runs
 * AfterPurchase on the result. It returns what the stubs recorded along with the final URL, and
 * the tests compare only that and the committed trip.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aHotel } from '../../../testing/hotels';
import { recordEvents } from '../../../testing/recorded-events';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { CheckInService } from '../../check-in/flow/check-in-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { commitKey } from '../../core/booking/commit-key';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { PendingCommit } from '../../core/booking/pending-commit';
import type { PurchaseRecord } from '../../core/booking/purchase-record';
import { PaymentType } from '../../core/model/payment/payment-type';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { AfterPurchase } from './after-purchase';

/**
 * The base of the flow's URLs. The helper appends /payment to it, and the tests expect /success on
 * the same base.
 */
const FLOW = '/tabs/my-trips/trip/acknowledge-changes';

/**
 * Goes on after a payment for a booked trip. By default, the traveller has paid for another rental car and accepted the delay of a flight
 * with it.
 */
async function goOn(
  trouble?: { status: number; times: number },
  { flow = FLOW, isOwed = false, purchase }: { flow?: string; isOwed?: boolean; purchase?: PurchaseRecord } = {},
) {
  const airline = new TestAirline();
  // Only records the call and navigates nowhere, so the returned URL shows just what the router
  // itself was told to do.
  const openTrip = vi.fn(() => Promise.resolve(true));
  const events = recordEvents();
  const told: string[] = [];
  const showNotification = (text: string) => Promise.resolve(told.push(text));
  // Must come before signIn and the first TestBed.inject, because a test module can't be
  // configured once it has been instantiated. The wildcard route accepts any URL, so navigation
  // succeeds without the real pages.
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([{ path: '**', children: [] }]),
      provideIonicAngular(),
      new TestFlags().provider,
      events.provider,
      { provide: AnalyticsService, useValue: {} },
      { provide: CheckInService, useValue: {} },
      { provide: NotificationService, useValue: { showNotification } },
      { provide: OPEN_TRIP, useValue: openTrip },
    ],
  });
  await signIn(airline, 'nora@tavro.example');
  const request = { recordLocator: 'CARWTS', lastName: 'Lindqvist' };
  const read = await firstValueFrom(TestBed.inject(BookingDataService).readCommitted(request));
  const [before] = read.payments!;
  const charge = { code: 'MC', paymentKey: 'new', amounts: { amount: 45 }, details: { accountNumber: 'XXXXXXXXXXXX4444' } };
  // The trip's earlier payment stays first, followed by a charge of 45 and a refund of -8. The
  // refund copies the charge but needs its own key to count as a separate payment.
  const booking = { ...read, payments: [before!, charge, { ...charge, paymentKey: 'refund', amounts: { amount: -8 } }] };
  const isHeld: boolean[] = [];
  // Subscribed before AfterPurchase runs, so that the array holds the value at rest, then the hold
  // and its release.
  TestBed.inject(StoreService).commitUnderWay.subscribe((isUnderWay) => isHeld.push(isUnderWay));
  // Set up only after signing in and reading the trip, and for this one operation, so that those
  // steps still succeed.
  if (trouble) await airline.trouble({ operation: 'selfResolveDelayedFlight', ...trouble });
  // The purchase record travels with the pending commit, not with the paid argument below. This is
  // how it reaches the report without the payment page.
  TestBed.inject(PendingCommit).keep(commitKey('token', Date.now()), {}, { kind: 'payment', purchase });
  // Only the old payment's key is listed here, which leaves the charge and the refund as the ones
  // that belong to this purchase.
  const earlierPayments = [before!.paymentKey!];
  // The tests for a new trip pass null here as well. What sets them apart from paying an owed
  // amount is the flow: /tabs/booking sends a purchase event, /tabs/my-trips/trip/modify sends
  // none.
  const paid = { recordLocator: 'CARWTS', booking, before: isOwed ? null : booking, earlierPayments };
  await TestBed.inject(AfterPurchase).goOn(`${flow}/payment`, paid);
  return { told, openTrip, isHeld, sent: events.ecommerce(), url: TestBed.inject(Router).url };
}

it('accepts the flight’s new times once the rental car is paid for, and lets nobody leave before that', async () => {
  const { told, openTrip, isHeld, url } = await goOn();
  expect(isHeld).toEqual([false, true, false]);
  expect(told).toEqual(["You've accepted delays for your booking #CARWTS"]);
  expect(url).toBe(`${FLOW}/success`);
  expect(openTrip).not.toHaveBeenCalled();
});

it('opens the trip with a guest’s last name when the airline doesn’t accept the answer', async () => {
  const { told, openTrip, url } = await goOn({ status: 500, times: 2 });
  expect(told).toEqual([expect.stringContaining('Unable to accept')]);
  expect(url).not.toContain('success');
  expect(openTrip).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ recordLocator: 'CARWTS', lastName: 'Lindqvist' }));
});

it('doesn’t report a booked trip as bought again when the traveller pays what was still owed', async () => {
  const { sent, url } = await goOn(undefined, { flow: '/tabs/my-trips/trip/modify', isOwed: true });
  expect(sent).toEqual([]);
  expect(url).toBe('/tabs/my-trips/trip/modify/success');
  // The page that confirms the payment names only this one and its refund.
  const means = 'Mastercard ending in 4444';
  expect(TestBed.inject(CommittedBooking).trip?.paid).toEqual([
    { means, dollars: 45, points: 0 },
    { means, dollars: -8, points: 0 },
  ]);
});

it('reports what has paid, although the payment page has forgotten it by now', async () => {
  // The booking's own charge is a Mastercard, so APPLE_PAY in the event can only come from the
  // purchase record.
  const { sent } = await goOn(undefined, { flow: '/tabs/booking', isOwed: true, purchase: { method: PaymentType.ApplePay } });
  expect(sent.map(({ payment_method }) => payment_method)).toEqual(['APPLE_PAY']);
});

it.each([
  ['bought', 'chosen', 'travel insurance'],
  ['refused', 'bought', 'hotel'],
] as const)(
  'reports no more than what was bought with a new trip when protection was %s and the room %s',
  async (protection, room, bought) => {
    const booker = { customerNumber: '', given_name: 'Nora', family_name: 'Lindqvist', email: '', phone: '' };
    const stay = { hotel: aHotel({}, {}).getValuesForStorage(), booker };
    // The order isn't in the store, as after a reload.
    const car = { itemId: 'Standard SUV|IFAR', discountedListPrice: 80 };
    // The car has no state, so both rows expect it in the report. Protection and room count only
    // when their state is bought: a room that was merely chosen is left out, and so is refused
    // protection.
    const purchase = { protection: { state: protection, price: 30 }, room: { state: room, price: 196, stay }, car };
    const { sent } = await goOn(undefined, { flow: '/tabs/booking', isOwed: true, purchase });
    const items = sent[0]!.items.map(({ item_id }) => item_id);
    const extras: unknown[] = ['rental car', 'hotel', 'travel insurance'];
    // Other item ids are filtered out first, so the test says nothing about them. The order
    // matters: the rental car comes before the other extra.
    expect(items.filter((id) => extras.includes(id))).toEqual(['rental car', bought]);
  },
);
