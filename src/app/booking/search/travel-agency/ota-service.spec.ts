/*
 * Follows a travel agency's link from the flight search to the sold booking, and then the offer to
 * upgrade it, against a test airline whose calls can be inspected or made to fail. aLink picks
 * flights that this airline has on sale, so each test changes only the part of the link that
 * matters to it. start then runs the link through OtaService, and sold reduces the resulting
 * booking to a fare class and a bundle for each journey. The upgrade tests begin with a No Flex
 * sale, because that sale leaves behind the keys and the price that the offer uses.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, lastValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { findJourney } from '../../../../testing/sell-trip';
import type { Booking } from '../../../core/model/booking/booking';
import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import { TokenRefreshService } from '../../../core/session/token-refresh-service';
import { StoreService } from '../../../core/state/store-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { InternationalService } from '../../results/international-service';
import { journeyFlightDesignators } from './agency-flights';
import type { AgencyLink } from './agency-link';
import { OtaSeatsUpsellService } from './ota-seats-upsell-service';
import { OtaService } from './ota-service';

let airline: TestAirline;

// The two flag methods differ on purpose of the setup: code that subscribes to a flag sees it on,
// while code that asks synchronously sees it off.
beforeEach(() => {
  airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: FeatureFlagService, useValue: { isEnabled: () => of(true), isEnabledSync: () => false } },
      { provide: NotificationService, useValue: { showSticky: () => Promise.resolve({ toastId: 1 }), dismiss: vi.fn() } },
    ],
  });
});

/** Whether every fare has two seats left, and first class too, which few aircraft have. */
const hasSeats = ({ fares, segments }: AvailabilityJourney) =>
  fares.length > 1 &&
  fares.every(({ details }) => details.every(({ availableCount }) => availableCount! > 1)) &&
  segments.every(({ legs }) => legs.every(({ ssrs }) => ssrs?.some((nest) => nest.ssrNestCode === 'FRST' && nest.available! > 1)));

/** An agency's link for two adults on a round trip that is on sale. */
async function aLink(changes: Partial<AgencyLink> = {}): Promise<AgencyLink> {
  // startOTABooking waits for a token before it searches, so the session has to exist before a
  // test passes the link on.
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const out = await findJourney({ fits: hasSeats });
  // The return is searched second because its earliest day depends on the outbound flight that was
  // found.
  const back = await findJourney({ origin: 'LAS', destination: 'DEN', fits: (each) => hasSeats(each) && isDaysLater(each, out) });
  const day = ({ designator }: AvailabilityJourney) => designator.departure.slice(0, 10);
  // The values are as loose as those in an address: numbers as text, an extra property in the
  // guest list, and the flights once as lower-case text joined by commas and once as a list. The
  // changes are spread last, so an explicit undefined removes a default.
  return {
    origin: 'DEN',
    destination: 'LAS',
    beginDate: day(out),
    endDate: day(back),
    passengers: '{"types":[{"type":"ADT","count":2,"name":"ignored"}]}',
    infantCount: '1',
    outbound: journeyFlightDesignators(out).join().toLowerCase(),
    return: journeyFlightDesignators(back),
    returnFlight: 'true',
    product: 'Qirest',
    sourceOrganization: 'ota',
    ...changes,
  };
}
/**
 * ISO dates sort correctly as text. An arrival on 2024-05-01 needs a departure on 2024-05-02 or
 * later, as the same day doesn't count.
 */
const isDaysLater = (one: AvailabilityJourney, other: AvailabilityJourney) =>
  one.designator.departure.slice(0, 10) > other.designator.arrival.slice(0, 10);

/**
 * Looks at the first segment, fare and guest of each journey only. The bundle is null for a
 * journey sold without one.
 */
const sold = ({ journeys }: Booking) =>
  journeys.map(({ segments: [segment] }) => [segment!.fares![0]!.productClass, segment!.passengerSegment[0]!.value.bundleCode]);
/**
 * firstValueFrom rejects if the observable ends without a value, so a booking that can't be read
 * back fails the test here.
 */
const start = async (link: AgencyLink) => (await firstValueFrom(TestBed.inject(OtaService).startOTABooking(link))).data!.booking!;

// The third case clears the default product so that each direction's own product applies. The last
// one keeps the default Qirest, which alone would give AZU, and so shows that a bundle code takes
// precedence.
it.each<[string, Partial<AgencyLink>, [string, string | null][]]>([
  [
    'Qirest in upper or lower case',
    { product: 'qIREST' },
    [
      ['EZ', 'AZU'],
      ['EZ', 'AZU'],
    ],
  ],
  [
    'No Flex in upper or lower case',
    { product: 'No flex' },
    [
      ['NO', null],
      ['NO', null],
    ],
  ],
  [
    'a different product in each direction',
    { product: undefined, outboundProduct: 'NO FLEX', returnProduct: 'Qirer' },
    [
      ['NO', null],
      ['EZ', 'BZU'],
    ],
  ],
  [
    'a bundle by its code',
    { bundleCode: 'BZU' },
    [
      ['EZ', 'BZU'],
      ['EZ', 'BZU'],
    ],
  ],
])("sells the agency's product: %s", async (_, product, expected) => {
  const booking = await start(await aLink(product));
  expect(sold(booking)).toEqual(expected);
  // The link has two adults and one infant, which must travel with the first adult.
  expect(booking.passengers.map(({ value }) => !!value.infant)).toEqual([true, false]);
  expect(TestBed.inject(StoreService).snapshot().booking).toBe(booking);
});

// toThrow looks for a case-sensitive part of the message. The first three cases therefore fail at
// the check of the fare keys, not at the earlier "Flights Not Found" for an empty search.
it.each<[string, Partial<AgencyLink>, string]>([
  ['another flight', { outbound: 'Q39999' }, 'Flights not found'],
  ['a missing return flight', { return: undefined }, 'Flights not found'],
  ['more guests than seats', { passengers: '{"types":[{"type":"ADT","count":400}]}' }, 'Flights not found'],
  ['an invalid list of guests', { passengers: '{"types"' }, 'JSON'],
])('sells nothing for %s', async (_, mistake, reason) => {
  await expect(start(await aLink(mistake))).rejects.toThrow(reason);
  // The link must be rejected before the sale begins, or the traveller would hold a trip that
  // doesn't match it.
  expect(await airline.calls('sellTripV2')).toEqual([]);
});

it('sells only the outbound flight if a link leaves the return empty', async () => {
  // An empty returnFlight is falsy, so one fare key is enough. With 'true', the same link would be
  // rejected for having fewer than two.
  expect(sold(await start(await aLink({ return: '', returnFlight: '' })))).toEqual([['EZ', 'AZU']]);
});

it("knows that the sold flight still needs a government's approval", async () => {
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const journey = await findJourney({ origin: 'MIA', destination: 'MEX', fits: ({ fares }) => fares.length > 1 });
  const { origin, destination, departure } = journey.designator;
  const flights = { beginDate: departure.slice(0, 10), outbound: journeyFlightDesignators(journey) };
  const passengers = '{"types":[{"type":"ADT","count":2}]}';
  // Without a return flight or an end date, this is a one-way trip.
  await start({ origin, destination, ...flights, passengers, product: 'Qira', sourceOrganization: 'ota' });
  expect(TestBed.inject(InternationalService).doesBookingRequireGovBanner()).toBe(true);
});

it("keeps the sold trip even if the booking can't be read afterwards", async () => {
  const link = await aLink();
  // Station details are optional: their failure is replaced by an empty object and must not stop
  // the flow.
  await airline.trouble({ operation: 'stationInformation', status: 503, times: 9 });
  await airline.trouble({ operation: 'bookingFromState', status: 503 });
  // A failed read ends the observable without a value or an error, which the default value makes
  // visible as null.
  expect(await lastValueFrom(TestBed.inject(OtaService).startOTABooking(link), { defaultValue: null })).toBeNull();
  expect(await airline.calls('sellBundleV2')).toHaveLength(2);
});

it('offers Qira for a No Flex booking, and restores the booking if the upgrade fails', async () => {
  const booking = await start(await aLink({ product: 'NO FLEX' }));
  const upsell = TestBed.inject(OtaSeatsUpsellService);
  expect(await firstValueFrom(upsell.shouldShowUpsell$)).toBe(true);
  // Lets one bundle sale pass before the trouble begins, so the upgrade has work to undo.
  await airline.trouble({ operation: 'sellBundleV2', after: 1, code: 'B2' });
  // The failed upgrade still emits a reply, with both journeys back at NO, instead of raising an
  // error.
  const unchanged = (await firstValueFrom(upsell.applyQiraUpgrade(booking))).data!.booking!;
  expect(sold(unchanged)).toEqual([
    ['NO', null],
    ['NO', null],
  ]);
  // The restored booking can be upgraded at once, so a failure must not use up the offer.
  const upgraded = (await firstValueFrom(upsell.applyQiraUpgrade(unchanged))).data!.booking!;
  expect(sold(upgraded)).toEqual([
    ['EZ', 'EZU'],
    ['EZ', 'EZU'],
  ]);
  expect(await firstValueFrom(upsell.shouldShowUpsell$)).toBe(false);
});

it('restores the offer for a booking from before the app was started', async () => {
  const booking = await start(await aLink({ product: 'NO FLEX' }));
  const upsell = TestBed.inject(OtaSeatsUpsellService);
  const store = TestBed.inject(StoreService);
  const price = store.noFlexUpgradePriceSubject.value;
  // Clearing the offer and the store, then publishing the booking alone, imitates an app that
  // starts with an existing booking.
  upsell.reset();
  store.clearBookingData();
  store.bookingSubject.next(booking);
  await vi.waitFor(async () => expect(await firstValueFrom(upsell.shouldShowUpsell$)).toBe(true));
  expect(store.noFlexUpgradePriceSubject.value).toBe(price);
  // The offer is worked out again without leaving search results in the store, where other pages
  // could take them for the traveller's own search.
  expect(store.snapshot().availability).toBeNull();
});

it('shows the offer for the latest booking when two follow each other immediately', async () => {
  const booking = await start(await aLink({ product: 'NO FLEX' }));
  const store = TestBed.inject(StoreService);
  const price = store.noFlexUpgradePriceSubject.value;
  TestBed.inject(OtaSeatsUpsellService).reset();
  store.clearBookingData();
  // The first booking has only one journey, so a price worked out for it would differ from the one
  // expected for the whole trip.
  store.bookingSubject.next({ ...booking, recordLocator: 'FIRST1', journeys: booking.journeys.slice(0, 1) });
  store.bookingSubject.next({ ...booking, recordLocator: 'SECND2' });
  // The price arrives asynchronously. The first one that isn't null must already belong to the
  // second booking.
  await vi.waitFor(() => expect(store.noFlexUpgradePriceSubject.value).not.toBeNull());
  expect(store.noFlexUpgradePriceSubject.value).toBe(price);
});
