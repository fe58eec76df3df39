/*
 * Tests the estimate of the points that a booking will earn, against a simulated airline that
 * counts the requests. One test follows a real purchase until the points are credited; the others
 * use a made-up round trip whose result can be worked out by hand. Together they fix when an
 * estimate is reused, when it is requested again, and what remains after a reset or a failure.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../testing/airline';
import { aboard, aBooking, aJourney, aSegment } from '../../testing/bookings';
import { commitTrip, pollQuickly } from '../../testing/commit-trip';
import { sellTrip } from '../../testing/sell-trip';
import { signIn } from '../../testing/sign-in';
import { LoyaltyService } from '../core/account/loyalty-service';
import { AvailabilityService } from '../core/availability/availability-service';
import type { AddPaxEntry } from '../core/guests/guest-writes';
import { PassengerService } from '../core/guests/passenger-service';
import type { Booking } from '../core/model/booking/booking';
import { BundleCode } from '../core/model/booking/booking-codes';
import { StoreService } from '../core/state/store-service';
import { GoogleAnalyticsService } from '../platform/analytics/google-analytics-service';
import { FeatureFlagService } from '../platform/flags/feature-flag-service';
import { NotificationService } from '../platform/notifications/notification-service';
import { MonetaryCardholderService } from './monetary-cardholder-service';

async function start() {
  const airline = new TestAirline();
  const unused = [GoogleAnalyticsService, NotificationService].map((provide) => ({ provide, useValue: {} }));
  const flags = { provide: FeatureFlagService, useValue: { isEnabledSync: () => false } };
  TestBed.configureTestingModule({ providers: [airline.providers, unused, flags] });
  const user = await signIn(airline);
  const service = TestBed.inject(MonetaryCardholderService);
  // Counts all estimate requests since the start of the test, so the expected numbers below add
  // up. The service sends one request for each journey: two for the round trip, one for a single
  // journey.
  const asked = async () => (await airline.calls('accrualEstimate')).length;
  return { airline, service, user, asked, store: TestBed.inject(StoreService) };
}

/** A round trip with No Flex fares of 100 and 50 dollars, for a member who is one of the guests. */
function aRoundTrip(customerNumber: string | null = '7', booker: string | null = '7') {
  const journeyFor = (amount: number, flightReference: string) => {
    const fares = [{ productClass: 'NO', passengerFares: [{ serviceCharges: [{ type: 'FarePrice', amount }] }] }];
    return aJourney({ journeyKey: flightReference, segments: [aSegment({ flightReference, fares, passengerSegment: aboard({}) })] });
  };
  return aBooking({
    journeys: [journeyFor(100, 'there'), journeyFor(50, 'back')],
    guests: [{ customerNumber }],
    contacts: [{ value: { contactTypeCode: 'B', customerNumber: booker } }],
    breakdown: { balanceDue: 150, totalAmount: 150 },
  });
}

it('estimates the points for a real purchase, in total and by category, and the airline credits as many after the flight', async () => {
  const { airline, service, user, store, asked } = await start();
  const { booking } = await sellTrip({ firstDay: 5, fits: ({ segments }) => segments.length === 1 });
  const [member, friend] = booking.passengers.map(({ value }) => value.passengerKey) as [string, string];
  const common = { isPassenger: true, travelDocuments: null, contactUpdate: false } as const;
  // The first guest gets the number of the signed-in member, which makes the booker one of the
  // travellers. The second guest has no number.
  const guests: AddPaxEntry[] = [
    { ...common, passengerKey: member, loyaltyNumber: user.customerProgramNumber!, primaryContact: true },
    {
      ...common,
      passengerKey: friend,
      firstName: 'Ben',
      middleName: null,
      lastName: 'Hale',
      gender: 'Male',
      dateOfBirth: '1990-04-01',
      email: null,
      phone: null,
      primaryContact: false,
    },
  ];
  await firstValueFrom(
    TestBed.inject(AvailabilityService).sellBundleHelper(booking.journeys[0]!.journeyKey, booking.passengers, BundleCode.QIRER),
  );
  await firstValueFrom(TestBed.inject(PassengerService).vexaPassengersSetBatchGraph(guests));
  // The booking is read from the store only now, because the one from sellTrip dates from before
  // the bundle and the guests' details.
  const named = store.snapshot().booking!;

  // The categories come from the booking alone, so their points are still null. The two requests
  // counted below are for the total and the breakdown.
  expect(service.getFormattedRewardCategoriesFromBooking(named)).toEqual([{ categoryName: 'Qirer - 5x:', points: null }]);
  const total = await firstValueFrom(service.getTotalAccrualEstimate(named));
  expect(total).toBeGreaterThan(0);
  expect(await firstValueFrom(service.getAccrualBreakdownEstimate(named))).toEqual([{ categoryName: 'Qirer - 5x:', points: total }]);
  expect(await asked()).toBe(2);

  // Has to come before the commit, which waits for the polling.
  pollQuickly(airline);
  const recordLocator = new URLSearchParams(await commitTrip()).get('recordLocator');
  // One day after the arrival, in milliseconds. The flight has to be over before its points can
  // appear in the ledger.
  const dayAfter = Date.parse(named.journeys[0]!.designator.arrival) + 86_400_000;
  await airline.setClock(dayAfter);
  await signIn(airline);
  const { data } = await firstValueFrom(TestBed.inject(LoyaltyService).getLedgerPoints('2026-01-01', new Date(dayAfter).toISOString()));
  const credited = data!.ledger!.transactions!.find(({ referenceNumber }) => referenceNumber === recordLocator);
  expect(credited?.bankedPointsTotal).toBe(total);
});

it('requests each estimate once for the same value of applied points, until the booking is reset', async () => {
  const { service, store, asked } = await start();
  const total = (pointsApplied?: number) => firstValueFrom(service.getTotalAccrualEstimate(aRoundTrip(), pointsApplied));
  // The member's level adds 50 percent.
  expect([await total(), await total(30), await total(30), await total()]).toEqual([225, 180, 180, 225]);
  expect(await asked()).toBe(4);
  // The cache holds the total asked for last, here the one without applied points, even though
  // that call was answered without a request.
  expect(await firstValueFrom(service.getTotalPointsFromCache())).toBe(225);
  expect(await firstValueFrom(service.getAccrualBreakdownEstimate(aRoundTrip()))).toEqual([{ categoryName: 'No Flex - 1x:', points: 225 }]);
  expect(await firstValueFrom(service.getAccrualBreakdownEstimate(aRoundTrip()))).toHaveLength(1);
  // The breakdown is kept apart from the total: its first call adds two requests, its second none.
  expect(await asked()).toBe(6);

  // This estimate is still on its way when the booking is reset. The caller gets its result, (150
  // - 60) * 1.5 = 135, but it must not enter the emptied cache.
  const late = total(60);
  store.bookingResetSubject.next(null);
  expect(await late).toBe(135);
  expect(await firstValueFrom(service.isTotalPointsInCache())).toBe(false);
  await total();
  // Two more requests for the late estimate, and two because the reset also dropped the estimate
  // without applied points.
  expect(await asked()).toBe(10);
});

it('requests a new estimate for another trip or price, and forgets the last total if that fails', async () => {
  const { airline, service, asked } = await start();
  const trip = aRoundTrip();
  const estimate = (booking: Booking) => firstValueFrom(service.getTotalAccrualEstimate(booking));
  await estimate(trip);
  // Only the first journey is left, so 100 * 1.5 = 150, with one request. The new price below
  // needs two again, which makes five in all.
  expect(await estimate({ ...trip, journeys: trip.journeys.slice(0, 1) })).toBe(150);
  await estimate({ ...trip, breakdown: { balanceDue: 180, totalAmount: 180 } });
  expect(await asked()).toBe(5);
  await airline.trouble({ operation: 'accrualEstimate', code: 'L1' });
  // The price has to be a new one, or the stored estimate would answer and the failure would never
  // occur. Afterwards the total is null, not the one of the previous price.
  await expect(estimate({ ...trip, breakdown: { balanceDue: 200, totalAmount: 200 } })).rejects.toThrow('L1');
  expect(await firstValueFrom(service.getTotalPointsFromCache())).toBeNull();
});

it('passes on a failure, stores nothing from it, and recovers', async () => {
  const { airline, service } = await start();
  await airline.trouble({ operation: 'accrualEstimate', code: 'L1' });
  await expect(firstValueFrom(service.getTotalAccrualEstimate(aRoundTrip()))).rejects.toThrow('L1');
  expect(await firstValueFrom(service.isTotalPointsInCache())).toBe(false);
  // The same booking is estimated again without a reset, so this passes only if the failure itself
  // wasn't stored.
  expect(await firstValueFrom(service.getTotalAccrualEstimate(aRoundTrip()))).toBe(225);
});

// The guest has no number, or another one than the booker, or neither has one. The last case makes
// sure that two missing numbers don't count as a match.
it.each([
  [null, '7'],
  ['8', '7'],
  [null, null],
])("returns no points, without a request, if the booker isn't travelling (guest: %s, booker: %s)", async (guest, booker) => {
  const { service, asked } = await start();
  const booking = aRoundTrip(guest, booker);
  expect(await firstValueFrom(service.getTotalAccrualEstimate(booking))).toBe(0);
  // Even without points, the breakdown has one entry to show, while the categories read from the
  // booking are empty.
  expect(await firstValueFrom(service.getAccrualBreakdownEstimate(booking))).toEqual([{ categoryName: 'No Points Earned', points: 0 }]);
  expect(service.getFormattedRewardCategoriesFromBooking(booking)).toEqual([]);
  expect(await asked()).toBe(0);
});

it('adds up the payments made with points', async () => {
  const { service } = await start();
  // Only the 'LY' payments count: 10 + 15.5 = 25.5, without the 99 of 'VI'. A booking without
  // payments gives 0.
  const payments = ['LY', 'VI', 'LY'].map((code, i) => ({ code, amounts: { amount: [10, 99, 15.5][i] } }));
  expect(service.getPointsAppliedFromBooking(aBooking({ payments }))).toBe(25.5);
  expect(service.getPointsAppliedFromBooking(aBooking())).toBe(0);
});
