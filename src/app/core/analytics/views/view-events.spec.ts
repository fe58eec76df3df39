import { TestBed } from '@angular/core/testing';
import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { recordEvents } from '../../../../testing/recorded-events';
import type { AvailabilityJourney } from '../../model/flights/availability';
import { StoreService } from '../../state/store-service';
import type { OfferedFare } from './fare-item';
import type { JourneyView } from './view-events';
import { ViewEvents } from './view-events';

function start() {
  const { provider, ecommerce } = recordEvents();
  TestBed.configureTestingModule({ providers: [provider] });
  return { events: TestBed.inject(ViewEvents), sent: ecommerce };
}

const identifier = { carrierCode: 'Q3', identifier: '123' };
const segments = [
  aSegment({ identifier, legs: [aLeg({ legInfo: { equipmentType: '223' } }), aLeg({ legInfo: { equipmentType: '223' } })] }),
];
const journey: AvailabilityJourney = { ...aJourney(), segments, fares: [] };
const view: JourneyView = {
  availability: { currencyCode: 'USD' },
  availabilityRequest: {
    origin: 'TPA',
    destination: 'DEN',
    beginDate: '2026-05-01',
    endDate: '2026-05-08',
    passengers: { types: ['ADC', 'ADT'].map((type, i) => ({ type, count: i + 1 })) },
  },
  isRoundTrip: true,
  onlyNoBundle: false,
};
const fares: OfferedFare[] = [
  { bundleCode: 'NO', farePrice: 99.4, finalAvailableCount: 9 },
  { bundleCode: 'EZU', farePrice: 124.4, bundleCost: 0, finalAvailableCount: 9 },
  { bundleCode: 'BZU', farePrice: 124.4, bundleCost: 40.5, finalAvailableCount: 2 },
  { bundleCode: 'AZU', farePrice: 124.4, bundleCost: 99, finalAvailableCount: 0 },
];

it('reports each fare once: the bare one in the list, and the others on the page of bundles', () => {
  const { events, sent } = start();
  for (const onlyNoBundle of [true, true, false, false]) events.sendJourneyViewItemEvent(fares, journey, { ...view, onlyNoBundle });
  expect(sent().map(({ items }) => items.map(({ item_id, item_variant, price }) => [item_id, item_variant, price]))).toEqual([
    [['journey', 'NO', 100]],
    [
      ['bundle', 'qira', 25],
      ['bundle', 'qirer', 66],
    ],
  ]);
  expect(sent()[0]).toMatchObject({
    adult_passengers: 3,
    departure_date: '2026-05-01',
    items: [{ item_category: 'zuvedidov', item_category2: 'inbound', affiliation: '223', location_id: 'Q3123' }],
  });
});

it('converts points to their value in money', () => {
  const { events, sent } = start();
  const fare = { productClass: 'EZ', farePrice: 5.6, farePoints: 12_000, finalAvailableCount: 1 };
  events.sendJourneyViewItemEvent([fare], journey, { ...view, isPoints: true, pointValue: 0.0125 });
  expect(sent()).toMatchObject([{ basis: 'points', x_rate: 0.0125, items: [{ item_variant: 'EZ', price: 156 }] }]);
});

it('reports the insurance only once there are a price and a booking', () => {
  const { events, sent } = start();
  expect(events.sendInsuranceViewItemEvent(25)).toBe(false);
  TestBed.inject(StoreService).bookingSubject.next(aBooking());
  expect([null, 0, 25].map((premium) => events.sendInsuranceViewItemEvent(premium))).toEqual([false, false, true]);
  expect(sent()).toMatchObject([{ event: 'view_item', items: [{ item_id: 'travel insurance', price: 25, affiliation: 'AIG' }] }]);
});

it('reports the same promotions once, and again in another order', () => {
  const { events, sent } = start();
  const items = ['bag', 'seat'].map((item_id, index) => ({ item_id, index }));
  const show = (shown: typeof items) =>
    events.sendViewPromotionEvent(aBooking({ recordLocator: 'ABC123' }), 'rules_generator', shown, aJourney());
  [items, items, [], items.toReversed()].forEach(show);
  expect(sent().map((event) => event.items.map(({ item_id }) => item_id))).toEqual([
    ['bag', 'seat'],
    ['seat', 'bag'],
  ]);
});
