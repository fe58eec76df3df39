/*
 * Runs complete sales through the real selection service against `TestAirline`, which can be told
 * to refuse, fail or lose the answer to an operation. `choose` does the common setup: it searches,
 * picks a flight and bundle per direction, and returns the services with the total shown before
 * the sale. Tests then set up trouble, call `sellTrip`, and compare the resulting booking, the
 * requests sent and the messages shown. Trouble is set only after `choose`, so that the search
 * itself isn't affected.
 */
import { TestBed } from '@angular/core/testing';
import type { Event } from '@angular/router';
import { NavigationEnd, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Subject } from 'rxjs';
import { firstValueFrom, lastValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { recordEvents } from '../../../../testing/recorded-events';
import { hasSeats } from '../../../../testing/sell-trip';
import { signIn } from '../../../../testing/sign-in';
import { silence } from '../../../../testing/silence';
import { TestFlags } from '../../../../testing/test-flags';
import { CartEvents } from '../../../core/analytics/cart/cart-events';
import { NavApiService } from '../../../core/api/nav-api-service';
import { BookingDataService } from '../../../core/booking/booking-data-service';
import { BookingResetService } from '../../../core/booking/booking-reset-service';
import type { Booking } from '../../../core/model/booking/booking';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { StoreService } from '../../../core/state/store-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { AlertService } from '../../../ui/modal/alert-service';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { getSelectedFare } from '../fares/available-fares';
import { addPrices } from '../fares/prices';
import { AvailabilitySelectionService } from './availability-selection-service';
import { BundleRefusal } from './bundle-refusal';

/**
 * Adds whole days in milliseconds and keeps the first ten characters of the ISO string, which are
 * the year, month and day in UTC.
 */
const day = (ahead: number) => new Date(Date.now() + ahead * 86_400_000).toISOString().slice(0, 10);

/** Chooses the third flight with available seats in each direction, with these bundles. */
async function choose(bundleCodes: string[], { inPoints = false, flags = {} } = {}) {
  const airline = new TestAirline();
  const events = recordEvents();
  const showSticky = vi.fn(() => Promise.resolve({ toastId: 1 }));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags(flags).provider,
      events.provider,
      { provide: NotificationService, useValue: { showSticky, dismiss: vi.fn() } },
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
      provideIonicAngular({ animated: false, useSetInputAPI: true }),
    ],
  });
  const store = TestBed.inject(StoreService);
  // A trip in points needs a signed-in traveller. For dollars, a new token without a sign-in is
  // enough.
  if (inPoints) await signIn(airline);
  else store.tokenSubject.next((await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  // Plenty for any trip here, so that a lack of points doesn't stop a sale unless a test lowers
  // the balance.
  store.loyaltyPointsSubject.next(1_000_000);
  const search = TestBed.inject(AvailabilityHelperService);
  // Switched before `setUp`, so that the search starts in points.
  if (inPoints) search.changeLoyalty(LoyaltyFilter.PointsOnly);
  const passengers = { types: [{ type: 'ADT', count: 2 }] };
  // The number of bundle codes decides the kind of trip: two give a return flight a week after the
  // outbound one, and one gives a one-way trip with `endDate` null.
  const [beginDate, endDate] = [day(40), bundleCodes[1] ? day(47) : null];
  await lastValueFrom(search.setUp({ origin: 'DEN', destination: 'LAS', beginDate, endDate, passengers, infantCount: 1 }));
  // `!i` turns the index into the direction: 0 is outbound, 1 is inbound.
  bundleCodes.forEach((bundleCode, i) => {
    const journey = search.direction(!i).journeys().filter(hasSeats)[2]!;
    search.direction(!i).choose(journey, getSelectedFare({ availability: search.availability()!, journey, guests: 1 }, bundleCode));
  });
  // On a one-way trip the inbound fare is missing, and `filter(Boolean)` drops its gap.
  const chosen = [search.outbound, search.inbound].map(({ fare }) => fare()?.journeyKey).filter(Boolean);
  // `total` is a value read before the sale, so it doesn't follow later changes of the choice as
  // `search.total()` does.
  return { airline, events, showSticky, store, search, chosen, total: search.total(), sale: TestBed.inject(AvailabilitySelectionService) };
}

/**
 * Reads the bundle of the first passenger on the first segment of each journey, or null where none
 * was sold.
 */
const bundlesOf = ({ journeys }: Booking) => journeys.map(({ segments }) => segments[0]!.passengerSegment[0]!.value.bundleCode ?? null);
const inSession = async () => (await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState())).data!.booking!;

it('sells the chosen flights at the displayed price: first the trip, then the bundle for each direction', async () => {
  const { airline, sale, events, chosen, total } = await choose(['BZU', 'EZU']);
  const { booking, stationInformation } = await firstValueFrom(sale.sellTrip());
  expect(booking.journeys.map(({ journeyKey }) => journeyKey)).toEqual(chosen);
  expect(bundlesOf(booking)).toEqual(['BZU', 'EZU']);
  // The search asked for two adults and one infant, and the infant travels with the first adult.
  expect(booking.passengers.map(({ value }) => !!value.infant)).toEqual([true, false]);
  expect(booking.breakdown!.balanceDue).toBe(total.dollars);
  expect(booking).toEqual(await inSession());
  expect(stationInformation['LAS']?.locationName).toBe('Las Vegas');
  // Keeps only the operations that change the booking, so that lookups such as the one for station
  // names don't disturb the order below.
  const writes = (await airline.calls()).map(({ operation }) => operation).filter((name) => /^(sell|bookingReset)/.test(name));
  expect(writes).toEqual(['bookingReset', 'sellTripV2', 'sellBundleV2', 'sellBundleV2']);
  expect(events.ecommerce().map(({ event }) => event)).toEqual(['add_to_cart']);
});

it('sells the chosen bundles even if another search starts in the meantime', async () => {
  const { sale, search } = await choose(['BZU', 'EZU']);
  // `firstValueFrom` subscribes at once, so `sellTrip` has read the bundles before the next line
  // clears the search. Read any later, they would be gone.
  const sold = firstValueFrom(sale.sellTrip());
  search.resetValues();
  expect(bundlesOf((await sold).booking)).toEqual(['BZU', 'EZU']);
});

it('fails when the airline never answers, so that the traveller can try again', async () => {
  const { sale } = await choose(['NO']);
  // Fake time starts only after `choose`, whose search needs real timers.
  vi.useFakeTimers();
  silence();
  const failed = vi.fn();
  sale.sellTrip().subscribe({ error: failed });
  // The async variant also lets promises settle between timers. The sale has to give up within
  // this simulated minute.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(failed).toHaveBeenCalledOnce();
});

it.each<[string, number | boolean]>([
  ['status', 503],
  ['lost', true],
])("sells the trip even if the previous trip's rental cars can't be cancelled: %s %s", async (kind, value) => {
  const { airline, sale } = await choose(['NO']);
  // `[kind]` becomes either `status: 503` or `lost: true`, so one test covers both a refusal and a
  // missing answer.
  await airline.trouble({ operation: 'v1/order/initialize', [kind]: value });
  const { booking } = await firstValueFrom(sale.sellTrip());
  expect(booking.journeys).toHaveLength(1);
});

it('sells a one-way trip without a bundle', async () => {
  const { airline, sale } = await choose(['NO']);
  const { booking } = await firstValueFrom(sale.sellTrip());
  expect([booking.journeys.length, ...bundlesOf(booking)]).toEqual([1, null]);
  // The fare 'NO' stands for a flight without a bundle, so no bundle request may be sent for it.
  expect(await airline.calls('sellBundleV2')).toHaveLength(0);
});

it.each([
  ['Try Again', ['BZU', 'EZU']],
  ['Take No Flex Fare', [null, 'EZU']],
])("names the flight whose bundle was rejected, and doesn't keep its higher fare without the bundle: %s", async (answer, bundles) => {
  const { airline, sale, search, showSticky } = await choose(['BZU', 'EZU']);
  await airline.trouble({ operation: 'sellBundleV2', code: 'B83' });
  // Station names for the result fail to load too, which must not fail the sale. The alert still
  // names both cities, because it takes them from the search.
  await airline.trouble({ operation: 'stationInformation', status: 503 });
  // Not awaited yet: the sale stays pending until a button in the alert is pressed.
  const sold = firstValueFrom(sale.sellTrip());
  const alert = await vi.waitUntil(() => document.querySelector('app-custom-alert'));
  expect(alert.textContent).toContain("We couldn't add the Qirer Bundle to your flight from Denver to Las Vegas.");
  [...alert.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === answer)!.click();
  const { booking } = await sold;
  expect(bundlesOf(booking)).toEqual(bundles);
  // Uses the current total, not the one from `choose`. 'Take No Flex Fare' changes the chosen
  // outbound fare and sells the whole trip again, so the price differs from the one first shown.
  expect(booking.breakdown!.balanceDue).toBe(search.total().dollars);
  expect(booking.journeys[0]!.segments[0]!.fares![0]!.productClass).toBe(bundles[0] ? 'EZ' : 'NO');
  expect(showSticky).not.toHaveBeenCalled();
});

it('asks about a rejected bundle only once the traveller is back on the page', async () => {
  const { airline, sale } = await choose(['BZU']);
  const router = TestBed.inject(Router);
  // Mocked before the sale starts, because `sellTrip` remembers the address at that moment as the
  // page on which to ask.
  const url = vi.spyOn(router, 'url', 'get').mockReturnValue('/tabs/booking/availability/outbound/bundle');
  await airline.trouble({ operation: 'sellBundleV2', code: 'B83' });
  const create = vi.spyOn(TestBed.inject(AlertService), 'create');
  const asked = vi.spyOn(TestBed.inject(BundleRefusal), 'ask');
  const selling = sale.sellTrip().subscribe();
  // The address has to change before the event is sent, since `ask` compares `router.url` when the
  // event arrives.
  const go = (address: string) => {
    url.mockReturnValue(address);
    (router.events as Subject<Event>).next(new NavigationEnd(1, address, address));
  };
  go('/tabs/home');
  // Waits until the rejection has reached `ask`. Only then does the missing alert show that the
  // question is held back, not just late.
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  expect(create).not.toHaveBeenCalled();
  go('/tabs/booking/availability/outbound/bundle');
  // Needs no waiting: the event passes through `ask` synchronously up to the creation of the
  // alert.
  expect(create).toHaveBeenCalledOnce();
  // Nobody answers the alert, so the pending sale is ended here.
  selling.unsubscribe();
});

it('sells the trip even if analytics fail', async () => {
  const { airline, sale, chosen } = await choose(['NO']);
  vi.spyOn(TestBed.inject(CartEvents), 'sendCart').mockImplementation(() => {
    throw new Error('blocked');
  });
  const { booking } = await firstValueFrom(sale.sellTrip());
  expect(booking.journeys.map(({ journeyKey }) => journeyKey)).toEqual(chosen);
  // The error is caught and reported instead of reaching the subscriber, who still gets the
  // booking.
  expect(airline.reports.map(({ message }) => message)).toContain('Analytics cart event not created properly');
});

it('reports no failure for a bundle that was sold although the answer was lost', async () => {
  const { airline, sale, showSticky } = await choose(['BZU', 'BZU']);
  await airline.trouble({ operation: 'sellBundleV2', lost: true, after: 1 });
  const { booking } = await firstValueFrom(sale.sellTrip());
  // Both flights carry their bundle although one answer never arrived, so the outcome is judged by
  // the booking.
  expect(bundlesOf(booking)).toEqual(['BZU', 'BZU']);
  expect(showSticky).not.toHaveBeenCalled();
});

it('sells a trip in points, with its bundles in dollars, and sets the value of a point', async () => {
  const { sale, store, search } = await choose(['BZU', 'EZU'], { inPoints: true, flags: { [FeatureFlag.BundlePoints]: true } });
  // Adds dollars and points separately for the two directions, before the sale can change
  // anything.
  const expected = addPrices(search.outbound.totalOfSale(), search.inbound.totalOfSale());
  const { booking } = await firstValueFrom(sale.sellTrip());
  expect({ points: booking.breakdown!.pointsBalanceDue, dollars: booking.breakdown!.balanceDue }).toEqual(expected);
  // The multiplier is stored while the sale is reported, which happens before `sellTrip` emits, so
  // it can be read right away.
  expect(store.loyaltyPointsRewardMultiplierSubject.value).toEqual({ multiplier: 0.01, rateSource: 'default' });
});

it('leaves no booking when a fare is sold out, and keeps the search', async () => {
  const { airline, sale, store, search } = await choose(['NO', 'NO'], { inPoints: true });
  await airline.trouble({ operation: 'sellTripV2', code: 'B13' });
  await expect(firstValueFrom(sale.sellTrip())).rejects.toThrow('B13');
  // The failed sale leaves the currency at points. Only `clearSelections` goes back to dollars.
  expect([store.snapshot().booking, search.loyaltyType()]).toEqual([null, LoyaltyFilter.PointsOnly]);
  expect(sale.hasRequiredDataForBundleSelection(true)).toBe(true);
  sale.clearSelections();
  expect(sale.hasRequiredDataForBundleSelection(true)).toBe(false);
});

it("doesn't sell a trip when the previous one could not be dropped", async () => {
  const { airline, sale } = await choose(['NO']);
  // The request itself succeeds here, but its answer says that the booking wasn't reset. That has
  // to stop the sale as well.
  vi.spyOn(TestBed.inject(BookingResetService), 'resetBooking').mockReturnValue(of({ data: { bookingReset: false } }));
  await expect(firstValueFrom(sale.sellTrip())).rejects.toThrow('Reset Booking Failed');
  expect(await airline.calls('sellTripV2')).toHaveLength(0);
});

it('sends no requests when there are not enough points', async () => {
  const { airline, sale, store } = await choose(['NO'], { inPoints: true });
  // Replaces the large balance from `choose` once the flights are chosen, so that only the check
  // at the start of `sellTrip` can notice.
  store.loyaltyPointsSubject.next(100);
  await expect(firstValueFrom(sale.sellTrip())).rejects.toThrow('sellTrip failed');
  // The check comes before the reset, so the session's earlier booking isn't dropped for a trip
  // that can't be paid.
  expect(await airline.calls('bookingReset')).toHaveLength(0);
});
