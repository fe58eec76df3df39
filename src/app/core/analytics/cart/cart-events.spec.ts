/*
 * Checks what the cart events report over a series of calls, since the totals and the extras
 * already reported carry over from one call to the next. `start` configures the recorder and hands
 * out the service along with the ecommerce events sent so far. Each test calls it once, and so
 * begins with an empty tally.
 */
import { TestBed } from '@angular/core/testing';
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { recordEvents } from '../../../../testing/recorded-events';
import type { TravelCommerceItem } from '../../model/booking/purchase';
import type { SeatSelection } from '../../seats/seat-selection';
import type { SelectedHotel } from '../ecommerce/selected-extras';
import type { ExtrasInCart } from './cart-events';
import { CartEvents } from './cart-events';

function start() {
  const { provider, ecommerce } = recordEvents();
  TestBed.configureTestingModule({ providers: [provider] });
  return { events: TestBed.inject(CartEvents), sent: ecommerce };
}

/**
 * `totalTax` is the tax of the whole booking, not of the latest addition; the tally has to work
 * out the difference.
 */
const taxed = (totalTax: number) =>
  aBooking({
    guests: [{}, {}],
    journeys: [aJourney({ segments: [aSegment({ passengerSegment: aboard({}, {}) })] })],
    breakdown: { balanceDue: 0, totalAmount: 200, journeyTotals: { totalTax } },
  });
/**
 * The cast allows a seat with just the fields that the item builder reads.
 */
const seat = (price: number) =>
  ({ segmentKey: 'segment', unit: { price, designator: '7A', seatClass: 'business-class' } }) as unknown as SeatSelection;

it('counts each tax once, and starts again when the cart expires', () => {
  const { events, sent } = start();
  // The booking's tax goes from 30 to 42.5 and back to 40. The events carry 30, then 12.5 for the
  // increase, then 0, because a decrease is never reported as negative. The free seat is left out,
  // so the value stays 10.1 each time.
  for (const tax of [30, 42.5, 40]) events.sendSeatsAddToCartEvent(taxed(tax), [seat(10.1), seat(0)]);
  // Expiry clears the tally, so the next event carries the full tax of 40 again and its cart total
  // restarts at 10.1.
  events.sendExpirationEvent(taxed(40));
  events.sendSeatsAddToCartEvent(taxed(40), [seat(10.1)]);
  // With no priced seat left there is nothing to report, hence five events and not six.
  events.sendSeatsAddToCartEvent(taxed(40), [seat(0)]);
  expect(sent().map(({ event, tax, value, cart_total }) => [event, tax, value, cart_total])).toEqual([
    ['add_to_cart', 30, 10.1, 10.1],
    ['add_to_cart', 12.5, 10.1, 20.2],
    ['add_to_cart', 0, 10.1, 30.3],
    ['remove_from_cart', 40, 200, undefined],
    ['add_to_cart', 40, 10.1, 10.1],
  ]);
});

it('describes a seat by its own flight', () => {
  const { events, sent } = start();
  const legs = [
    aLeg({ designator: { origin: 'DEN', destination: 'ORD', departure: '2024-05-01T08:00:00', arrival: '2024-05-01T11:30:00' } }),
  ];
  // The seat's flight is the first of two segments, so its stations and times differ from those of
  // the whole journey. The type and duration of the stop still come from the journey.
  const journeys = [aJourney({ segments: [aSegment({ segmentKey: 'first', legs }), aSegment()] }), aJourney({ journeyKey: 'back' })];
  events.sendSeatsAddToCartEvent(aBooking({ journeys }), [{ ...seat(25), segmentKey: 'first' }]);
  expect(sent()[0]!.items).toEqual([
    {
      item_id: 'seat',
      item_name: 'DEN',
      item_brand: 'ORD',
      item_variant: 'velmar',
      item_category: 'layover',
      item_category2: 'outbound',
      item_category3: '20240501-0800',
      item_category4: '20240501-1130',
      item_category5: '2-2',
      price: 25,
      quantity: 1,
      location_id: '7A',
      journey_duration: '',
    },
  ]);
});

it('reports only new bags', () => {
  const { events, sent } = start();
  const bag = { journeyKey: 'journey', passengerKey: 'guest 1', ssrCode: 'CB1' };
  const offers = [{ key: 'guest 1', value: { passengerKey: 'guest 1', price: 45, ssrKey: 'bag' } }];
  const availability = {
    journeySsrs: [{ journeyKey: 'journey', ssrs: [{ ssrCode: 'CB1', passengersAvailability: offers }] }],
    segmentSsrs: [],
  };
  // The sold bag is a copy, so comparing by identity would wrongly report it as new.
  events.sendBagsAddToCartEvent(taxed(0), { selected: [bag], sold: [{ ...bag }] }, availability);
  // Only this call sends an event. The price of 45 is found by journey, bag code and guest.
  events.sendBagsAddToCartEvent(taxed(0), { selected: [bag], sold: [] }, availability);
  expect(sent().map(({ items }) => items)).toMatchObject([[{ item_variant: 'checked-bag', price: 45, location_id: '2 of 2' }]]);
});

it('reports each extra once, and again when it is added back or has changed', () => {
  const { events, sent } = start();
  const fees = [{ amount: 4, description: 'Airport fee (10%)' }];
  const car: TravelCommerceItem = {
    itemId: 'Budget | ECAR',
    balanceDue: 90,
    orderItemLocationList: [{ usageDate: '2026-03-01T10:00:00' }, { usageDate: '2026-03-03T09:00:00' }],
    orderItemSkuCatalogList: [{ orderItemSkuCatalogFeeList: fees }],
  };
  const hotel = (total: number): SelectedHotel => ({
    propertyId: '7',
    selectedRoom: { pricing: { total, discountedTotal: 250 }, totalInclusivePrice: total, basicAmenities: ['Free Wifi', 'Pool'] },
  });
  // The first step reports car and refund option, and the second repeats them without an event.
  // The empty step sends nothing but makes the tally forget both. The car is therefore reported
  // again in the fourth step, together with the hotel. In the last step only the hotel's price
  // differs, so the hotel goes out alone and the car's fee of 4 isn't counted again.
  const steps: ExtrasInCart[] = [
    { car, ofopPrice: 20 },
    { car, ofopPrice: 20 },
    {},
    { car, hotel: hotel(200) },
    { car, hotel: hotel(180) },
  ];
  steps.forEach((inCart) => events.sendExtrasAddToCartEvent(taxed(0), inCart));
  expect(sent().map(({ tax, items }) => [tax, ...items.map(({ item_id, price }) => [item_id, price])])).toEqual([
    [4, ['rental_car', 90], ['OFOP', 20]],
    [4, ['rental_car', 90], ['hotel', 200]],
    [0, ['hotel', 180]],
  ]);
  // From 10:00 on March 1 to 09:00 on March 3 is 47 hours: one full day and a second that has
  // begun, so the car counts 2 days.
  expect(sent()[1]!.items).toMatchObject([
    { item_variant: 'Economy', item_category: '20260301-1000', location_id: 2 },
    { item_category5: '20.00%', affiliation: 'free_wifi, pool' },
  ]);
});
