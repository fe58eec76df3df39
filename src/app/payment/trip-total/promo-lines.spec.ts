import { aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { DiscountData } from '../../core/booking/promo-code-service';
import type { Booking, PassengerFee } from '../../core/model/booking/booking';
import { getFareDiscountTotals, sumFareDiscounts } from './fare-discounts';
import { sumFeeCharges } from './fee-totals';
import { buildAddOnPromo, buildBundlePromo, buildFlightPromo } from './promo-lines';

const fare = (passengerType: string, promotion: number, discount = 0) => ({
  passengerType,
  serviceCharges: [
    { type: 'FarePrice', amount: 100 },
    { type: 'PromotionDiscount', amount: promotion },
    { type: 'Discount', amount: discount },
  ],
});
const bagFee = (promotion = 0): PassengerFee => ({
  code: 'CB1',
  serviceCharges: [{ amount: 70.1 }, { type: 'PromotionDiscount', amount: promotion }, { code: 'USB', amount: 5 }],
});

/** Two adults and a child, all with reduced fares, and a bag at a reduced price. */
const discounted = () =>
  aBooking({
    journeys: [aJourney({ segments: [aSegment({ fares: [{ passengerFares: [fare('ADT', -10.1, 25), fare('CHD', 5)] }] })] })],
    guests: [{ fees: [bagFee(35.05)] }, { passengerTypeCode: null }, { passengerTypeCode: 'CHD' }],
  });
const told = (discount: Partial<DiscountData>): DiscountData => ({
  baseFareDiscount: 0,
  addonDiscounts: {},
  totalDiscount: 0,
  balanceDueDiff: 0,
  ...discount,
});

it('adds up the discounts on the fares of all guests, but only once for each booking', () => {
  const booking = discounted();
  expect(sumFareDiscounts(booking)).toEqual({ discount: 50, promotionDiscount: 25.2 });
  expect(getFareDiscountTotals(booking)).toBe(getFareDiscountTotals(booking));
  expect(getFareDiscountTotals({ ...booking, journeys: [] })).toEqual({ discount: 0, promotionDiscount: 0 });
});

it('adds up fees to the cent, after discounts and without the tax on a bundle', () => {
  expect(sumFeeCharges([bagFee(35.05), bagFee()])).toBe(105.15);
  expect(sumFeeCharges([])).toBe(0);
});

describe('the discount of a promotion', () => {
  const promo = (booking: Booking, promoDiscounts?: DiscountData, promoCode: string | null = 'SUN10') => {
    const input = { booking, promoCode, promoDiscounts };
    const lines = [buildFlightPromo(input), buildBundlePromo(input, [{ bundlePromoAmount: 4.1 }, {}]), buildAddOnPromo(input, 'bags')];
    return lines.map((line) => line?.discountAmount);
  };

  it.each([
    ['the fares and fees themselves', discounted(), told({ addonDiscounts: { bags: 1 } }), [25.2, 4.1, 35.05]],
    ['the reported discount first, for fares', discounted(), told({ baseFareDiscount: 20 }), [20, 4.1, 35.05]],
    ['the reported discount, for fees that show none', aBooking(), told({ addonDiscounts: { bags: 12 } }), [undefined, 4.1, 12]],
    ['nowhere if nothing shows it', aBooking(), told({}), [undefined, 4.1, undefined]],
  ])('is taken from %s', (_, booking, discounts, expected) => {
    expect(promo(booking, discounts)).toEqual(expected);
  });

  it('has no line without a promo code', () => {
    expect(promo(discounted(), told({ baseFareDiscount: 20 }), null)).toEqual([undefined, undefined, undefined]);
  });
});
