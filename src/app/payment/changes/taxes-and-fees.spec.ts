import { aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { Booking, ServiceCharge } from '../../core/model/booking/booking';
import type { TravelCommerceItem } from '../../core/model/booking/purchase';
import { TravelCommerceAction } from '../../travel-commerce/api/order-codes';
import { calculateLapInfantFees } from './lap-infant-fees';
import { getTaxesAndFees } from './taxes-and-fees';

const tax = (code: string, amount: number): ServiceCharge => ({ code, amount, type: 'Tax' });
const fare = (passengerType: string, ...charges: ServiceCharge[]) => ({
  passengerType,
  serviceCharges: [{ type: 'FarePrice', amount: 100 }, ...charges],
});
const segment = (key: string, ...passengerFares: ReturnType<typeof fare>[]) =>
  aSegment({ flightReference: key, fares: [{ passengerFares }] });

const infant = (reference: string, amount: number) => ({
  name: { first: 'Lily' },
  fees: [{ flightReference: reference, serviceCharges: [tax('UK', amount), { amount: 0, type: 'ServiceCharge' }] }],
});

/** Two guests, one with a lap infant. `us` is the "US" tax for each guest, `uk` the "UK" tax for the infant. */
const trip = (reference: string, us: number, uk: number, ...buddy: ReturnType<typeof fare>[]): Booking =>
  aBooking({
    journeys: [
      aJourney({
        journeyKey: reference,
        segments: [segment(reference, fare('ADT', tax('US', us)), fare('INFT', tax('UK', uk)), ...buddy)],
      }),
    ],
    guests: [{ infant: infant(reference, uk) }, {}],
    breakdown: { balanceDue: 0, passengerTotals: { infant: { taxes: uk, charges: [tax('UK', uk)] } } },
  });

const sums = (committed: Booking | null, booking: Booking, infantTaxesEnabled = false) => {
  const { regularGuests, infants } = getTaxesAndFees(committed, booking, { order: null, infantTaxesEnabled });
  return [regularGuests, infants].map(({ charges, total }) => [total, ...charges.map(({ code }) => code)]);
};

const buddy = fare('ADT', { type: 'Discount', code: 'BD50', amount: 50 }, tax('US', 3.1));

it.each<[string, Booking | null, Booking, unknown[][]]>([
  [
    'of a new booking',
    null,
    trip('a', 10.1, 24.5),
    [
      [20.2, 'US'],
      [24.5, 'UK'],
    ],
  ],
  [
    'of other flights',
    trip('a', 10.1, 24.5),
    trip('b', 8, 24.6),
    [
      [-4.2, 'US'],
      [0.1, 'UK'],
    ],
  ],
  ['as unchanged if nothing has changed', trip('a', 10.1, 24.5), trip('a', 10.1, 24.5), [[0], [0]]],
  [
    'without the reduction for a buddy',
    null,
    trip('a', 10.1, 24.5, buddy),
    [
      [13.2, 'US'],
      [24.5, 'UK'],
    ],
  ],
  ['as unchanged if a buddy already had the reduction', trip('a', 10.1, 24.5, buddy), trip('a', 10.1, 24.5, buddy), [[0], [0]]],
])('lists the taxes %s', (_, committed, booking, expected) => {
  expect(sums(committed, booking)).toEqual(expected);
  expect(sums(committed, booking, true)).toEqual(expected);
});

it('lists the taxes and fees of the car that is being booked, less those of the one that it replaces', () => {
  const car = (orderItemCommitAction: TravelCommerceAction, feeTotal: number, taxTotal: number): TravelCommerceItem => ({
    itemTypeCode: 'CAR',
    orderItemCommitAction,
    taxTotal,
    feeTotal,
    orderItemSkuCatalogList: [{ orderItemSkuCatalogFeeList: [{ amount: feeTotal, description: 'Airport Concession Fee' }] }],
  });
  const chargesWith = (...orderItemList: TravelCommerceItem[]) =>
    getTaxesAndFees(null, aBooking(), { order: { orderItemList }, infantTaxesEnabled: true }).car;
  expect(chargesWith(car(TravelCommerceAction.Create, 12.1, 8.05))).toMatchObject({
    total: 20.15,
    charges: [
      { code: 'airport concession fee', amount: 12.1 },
      { code: 'taxes', amount: 8.05 },
    ],
  });
  expect(chargesWith(car(TravelCommerceAction.Cancel, 12.1, 8.05), car(TravelCommerceAction.Create, 12.1, 10)).total).toBe(1.95);
  expect(chargesWith(car(TravelCommerceAction.None, 12.1, 8.05)).total).toBe(0);
});

it.each([
  ['the fees are', 12.1, 8.05],
  ['more than taxes and fees is', 50, 0],
])('leaves out what the airline doesn’t charge for a car, if %s due at the rental desk', (_, atDesk, total) => {
  const car: TravelCommerceItem = {
    itemTypeCode: 'CAR',
    orderItemCommitAction: TravelCommerceAction.Create,
    discountedListPrice: 100,
    taxTotal: 8.05,
    feeTotal: 12.1,
    totalNow: 120.15 - atDesk,
  };
  expect(getTaxesAndFees(null, aBooking(), { order: { orderItemList: [car] }, infantTaxesEnabled: true }).car.total).toBe(total);
});

it.each([true, false])('shows how much more lap infants pay than on the previous journey from there (%s)', (infantTaxesEnabled) => {
  const [before, now] = [trip('a', 10, 24.5), trip('b', 10, 30)];
  const feesOf = (key: string, committed: Booking | null) => calculateLapInfantFees(key, now, committed, { infantTaxesEnabled });
  expect([feesOf('b', null), feesOf('b', before), feesOf('gone', null)]).toEqual([30, 5.5, 0]);
  expect(calculateLapInfantFees('b', null, before, { infantTaxesEnabled })).toBe(0);
});
