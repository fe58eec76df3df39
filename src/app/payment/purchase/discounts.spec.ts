/*
 * Checks that the waived infant charge comes off the listed discount once per lap infant, and that
 * a null booking gives zero.
 */
import { aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { calculateDiscountAmount } from './discounts';

it("doesn't count the waived fare of lap infants as a discount", () => {
  const fare = (passengerType: string) => ({
    passengerType,
    serviceCharges: [
      { code: 'INFT', amount: 10.1 },
      { code: 'X', amount: 5 },
    ],
  });
  const segment = aSegment({ fares: [{ passengerFares: [fare('ADT'), fare('INFT')] }] });
  const [journeys, breakdown] = [[aJourney({ segments: [segment] })], { balanceDue: 0, journeyTotals: { totalDiscount: 50.3 } }];
  // Only the 10.1 on the INFT fare counts, once for each of two infants: 50.3 - 2 * 10.1 = 30.1.
  expect(calculateDiscountAmount(aBooking({ journeys, breakdown, guests: [{ infant: {} }, { infant: {} }, {}] }))).toBe(30.1);
  expect(calculateDiscountAmount(aBooking({ journeys, breakdown, guests: [{}] }))).toBe(50.3);
  expect(calculateDiscountAmount(null)).toBe(0);
});
