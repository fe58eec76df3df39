import { aBooking, aJourney, aSegment } from '../../../../testing/bookings';
import type { PassengerFee } from '../booking/booking';
import { ServiceChargeType } from '../wire-enums';
import { bookingHasPartialPromo, computeAddonDiscountsByCategory, snapshotFeeTotals } from './promotion';

const fee = (amount: number, fields: Partial<PassengerFee>): PassengerFee => ({
  ...fields,
  serviceCharges: [{ amount, type: ServiceChargeType.ServiceFee, code: fields.code }],
});
const withFees = (...fees: PassengerFee[]) => aBooking({ guests: [{ fees: fees.slice(0, 1) }, { fees: fees.slice(1) }] });

it('finds which kinds of extras became cheaper, and by how much', () => {
  const seat = fee(12.1, { code: 'SEAT' });
  const bundle = (amount: number) => fee(amount, { code: 'EZU', flightReference: '20270301 Q3 BOSDEN' });
  const before = snapshotFeeTotals(
    withFees(fee(35, { code: 'CB1' }), fee(35.1, { code: 'COB' }), bundle(60.2), seat, fee(9, { code: 'X' }), fee(20, { ssrCode: 'OFOP' })),
  );
  expect(before).toEqual({ bags: 70.1, 'bundles:20270301 Q3 BOSDEN': 60.2, seats: 12.1 });
  const after = withFees(fee(35, { code: 'CB1' }), bundle(60.1), seat, fee(50, { ssrCode: 'PETC' }));
  expect(computeAddonDiscountsByCategory(before, after)).toEqual({ bags: 35.1, 'bundles:20270301 Q3 BOSDEN': 0.1 });
});

it("still finds a promotion's discounts when its code is applied again", () => {
  const written = { amount: 20, type: ServiceChargeType.PromotionDiscount, code: 'ADDON' };
  const bundle = fee(60, { code: 'EZU', flightReference: '20270301 Q3 BOSDEN' });
  const booking = withFees({ ...bundle, serviceCharges: [...bundle.serviceCharges!, written] }, fee(12, { code: 'SEAT' }));
  expect(computeAddonDiscountsByCategory(snapshotFeeTotals(booking), booking)).toEqual({ 'bundles:20270301 Q3 BOSDEN': 20 });
});

it.each([
  ['on one of two journeys', [true, false], true],
  ['on both', [true, true], false],
  ['one way', [true], false],
])('knows whether a promotion leaves out a journey: %s', (_, discounted, partial) => {
  const journeys = discounted.map((has) => {
    const type = has ? ServiceChargeType.PromotionDiscount : ServiceChargeType.FarePrice;
    return aJourney({ segments: [aSegment({ fares: [{ passengerFares: [{ serviceCharges: [{ amount: 5, type }] }] }] })] });
  });
  expect(bookingHasPartialPromo(aBooking({ journeys, typeOfSale: { promotionCode: 'SKY20' } }))).toBe(partial);
  expect(bookingHasPartialPromo(aBooking({ journeys }))).toBe(false);
});
