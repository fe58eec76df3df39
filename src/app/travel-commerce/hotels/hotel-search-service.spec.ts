import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { signIn } from '../../../testing/sign-in';
import { HotelSortOrder } from '../../core/model/hotels/hotel-search';
import { StoreService } from '../../core/state/store-service';
import { PlatformService } from '../../platform/device/platform-service';
import { HotelSearchService } from './hotel-search-service';
import type { HotelSearchParams } from './search-params';
import { defaultSearchParams, nightFlightNote } from './search-params';

const params: HotelSearchParams = {
  stationCode: 'DEN',
  stationCity: 'Denver',
  dates: { checkIn: '2027-05-20', checkOut: '2027-05-22' },
  occupancy: { adultCount: 2, childrenAges: [5, 9] },
  salesChannel: 'mobile_app',
};
const later = { ...params, dates: { checkIn: '2027-06-01', checkOut: '2027-06-04' } };

async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, { provide: PlatformService, useValue: { isMobile: () => true } }] });
  await signIn(airline);
  const service = TestBed.inject(HotelSearchService);
  const search = async (wanted: HotelSearchParams) => {
    service.searchParams = wanted;
    await vi.waitFor(() => expect(service.isLoadingAvailability()).toBe(false));
  };
  return { airline, service, search };
}

it('searches by the given filters only', async () => {
  const { airline, service, search } = await start();
  await search({ ...params, amenities: [], starRatings: [], minimumTotalPrice: 0 });
  const near = { airportCode: 'DEN', checkIn: '2027-05-20', checkOut: '2027-05-22', occupancy: ['2-5,9'], salesChannel: 'mobile_app' };
  expect((await airline.calls('availability'))[0]!.body).toEqual(near);
  const [region] = service.neighborhoodFilters();
  const all = service.hotelsAvailability().length;
  await search({ ...params, property: String(region!.regionId) });
  expect((await airline.calls('region_availability'))[0]!.body).toEqual({ regionID: region!.regionId, ...near });
  expect(service.hotelsAvailability().length).toBeGreaterThan(0);
  expect(service.hotelsAvailability().length).toBeLessThan(all);
});

it('shows the hotels of the newest search, whichever answer comes first', async () => {
  const { airline, service } = await start();
  await airline.trouble({ operation: 'availability', late: 400 });
  service.searchParams = params;
  await vi.waitFor(async () => expect(await airline.calls('availability')).toHaveLength(1));
  service.searchParams = later;
  await vi.waitFor(() => expect(service.hotelsAvailability()[0]?.checkInDate).toBe('2027-06-01'));
  expect(service.isLoadingAvailability()).toBe(false);
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(service.hotelsAvailability()[0]?.checkInDate).toBe('2027-06-01');
});

it('clears the hotels when a search for other nights fails, but not when one with other filters does', async () => {
  const { airline, service, search } = await start();
  await search(params);
  await airline.trouble({ operation: 'availability', status: 503, times: 2 });
  await search({ ...params, starRatings: [5] });
  expect([service.hotelsAvailability().length > 0, service.hasSearchFailed()]).toEqual([true, true]);
  await search(later);
  expect([service.hotelsAvailability().length, service.hasSearchFailed()]).toEqual([0, true]);
  await search(later);
  expect([service.hotelsAvailability().length > 0, service.hasSearchFailed()]).toEqual([true, false]);
  TestBed.inject(StoreService).bookingResetSubject.next(null);
  expect([service.hotelsAvailability(), service.searchParams]).toEqual([[], undefined]);
});

it('sorts by price and stars, and keeps the order for the next search', async () => {
  const { service, search } = await start();
  const totals = () => service.sortedHotelsAvailability().map(({ lowestCostRoom }) => lowestCostRoom!.pricing.total);
  service.hotelSortOrder = HotelSortOrder.PRICE_LOW_TO_HIGH;
  await search(params);
  const rising = [...totals()].sort((a, b) => a - b);
  expect(totals()).toEqual(rising);
  expect(new Set(rising).size).toBeGreaterThan(3);
  service.hotelSortOrder = HotelSortOrder.PRICE_HIGH_TO_LOW;
  expect(totals()).toEqual([...rising].reverse());
  service.hotelSortOrder = HotelSortOrder.RECOMMENDED;
  expect(service.sortedHotelsAvailability()).toEqual(service.hotelsAvailability());
});

const flight = (departure: string, arrival: string) =>
  aJourney({ segments: [aSegment({ legs: [aLeg({ designator: { departure, arrival } })] })] });
const out = flight('2027-05-20T13:00:00', '2027-05-20T18:20:00');

it.each([
  ['one way', [out], '2027-05-21'],
  ['there and back', [out, flight('2027-05-23T09:00:00', '2027-05-23T12:00:00')], '2027-05-23'],
  ['back on the same day', [out, flight('2027-05-20T22:00:00', '2027-05-20T23:30:00')], '2027-05-21'],
])('suggests at least one night for a trip %s', (_, journeys, checkOut) => {
  const { dates } = defaultSearchParams(aBooking({ journeys }), null, 'website', () => '2027-05-01');
  expect(dates).toEqual({ checkIn: '2027-05-20', checkOut });
});

it.each([
  [
    'begins the night before',
    '2027-05-21T04:59:00',
    '2027-05-19',
    '2027-05-20',
    'You land at 4:59 am, so your stay begins the night before.',
  ],
  ['begins in the afternoon', '2027-05-21T05:00:00', '2027-05-19', '2027-05-21', ''],
  ['doesn’t begin on a day that is over', '2027-05-21T00:48:00', '2027-05-21', '2027-05-21', ''],
])('suggests a stay that %s when the flight lands at %s', (_, arrival, today, checkIn, note) => {
  const booking = aBooking({ journeys: [flight('2027-05-20T21:00:00', arrival)] });
  const { dates } = defaultSearchParams(booking, null, 'website', () => today);
  expect(dates.checkIn).toBe(checkIn);
  expect(nightFlightNote(booking, dates.checkIn)).toBe(note);
});

it('counts guests who are under 18 today, and lap infants, as children', () => {
  const guests = [
    { info: { dateOfBirth: '1990-01-01' }, infant: { dateOfBirth: '2026-03-01' } },
    { info: { dateOfBirth: '2009-05-02' } },
    { info: { dateOfBirth: null } },
  ];
  const { occupancy } = defaultSearchParams(aBooking({ guests }), null, 'website', () => '2027-05-01');
  expect(occupancy).toEqual({ adultCount: 2, childrenAges: [17, 1] });
});
