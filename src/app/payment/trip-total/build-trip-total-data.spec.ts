import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { DiscountData } from '../../core/booking/promo-code-service';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import type { BuddyDiscount } from '../../core/model/money/buddy-discount';
import { BuddyDiscountCode } from '../../core/model/money/buddy-discount-code';
import type { FareAndBundleCost, JourneyDisplayInfo } from '../changes/journey-display-info';
import { buildTripTotalData } from './build-trip-total-data';
import { getActiveAddOnPromos } from './promo-lines';
import type { TripTotalInput } from './trip-total-data';

const flight = (flightReference: string, baseFare: number, cost: Partial<FareAndBundleCost> = {}) =>
  ({
    journey: aJourney({ segments: [aSegment({ flightReference })] }),
    baseFare,
    fareType: 'BZU',
    fareAndBundleCost: { fareCost: baseFare, farePoints: 0, bundleCost: 0, bundlePoints: 0, ...cost },
  }) as JourneyDisplayInfo;

const build = (input: Partial<TripTotalInput> = {}) =>
  buildTripTotalData({
    booking: aBooking({ guests: [{}] }),
    journeyDisplayInfo: [],
    taxCharges: [],
    infantTaxCharges: [],
    totalDue: 0,
    amountPaid: 0,
    baseFareAmount: 0,
    appliedPoints: 0,
    appliedFlightCredits: 0,
    buddyDiscount: null,
    displayBundlesAsPoints: false,
    ...input,
  });

const buddy = (discountCode: BuddyDiscountCode, discountPercentage: number, fare: number): BuddyDiscount => ({
  discountCode,
  discountPercentage,
  discounts: { fare, charges: { total: 0, charges: [] } },
  total: fare,
});
const promo = (discounts: Partial<DiscountData>) => ({
  promoCode: 'SUN10',
  promoDiscounts: { baseFareDiscount: 0, addonDiscounts: {}, totalDiscount: 0, balanceDueDiff: 0, ...discounts },
});

it.each([
  [1, ['Base Fare', 'Qirer Bundle']],
  [2, ['2 Guests Base Fare', 'Qirer Bundles']],
])('labels the fare of %s guests', (count, labels) => {
  const booking = aBooking({ guests: Array.from({ length: count }, () => ({})) });
  const [line] = build({ booking, journeyDisplayInfo: [flight('out', 100, { bundleCost: 35 })] }).flights.flights;
  expect([line!.fareLabel, line!.bundleLabel]).toEqual(labels);
  expect(line).toMatchObject({ direction: 'outbound', route: 'DEN → TPA', flightTotal: 135 });
});

it('splits discounts among the flights, but keeps a promotion on bundles with its own flight', () => {
  const { flights, bundlePromo, flightPromo, buddyDiscount } = build({
    journeyDisplayInfo: [flight('out', 120.1, { bundleCost: 35 }), flight('back', 110), flight('on', 90)],
    buddyDiscount: buddy(BuddyDiscountCode.BD25, 25, 100),
    ...promo({ baseFareDiscount: 20, addonDiscounts: { 'bundles:out': 35 }, totalDiscount: 55 }),
    totalDue: 235.1,
  });
  expect(flights).toMatchObject({ buddyDiscountPerFlight: 33.33, flightPromoPerFlight: 6.67 });
  // The bundle cost 70, of which 35 is left to pay.
  expect(flights.flights[0]).toMatchObject({ bundleAmount: 70, bundlePromoAmount: 35, flightTotal: 115.1 });
  expect(flights.flights.map(({ direction, flightTotal }) => [direction, flightTotal]).slice(1)).toEqual([
    ['return', 70],
    ['return', 50],
  ]);
  expect([bundlePromo?.discountAmount, flightPromo?.discountAmount]).toEqual([35, 20]);
  expect([buddyDiscount?.originalTotal, flightPromo?.originalTotal]).toEqual([390.1, 390.1]);
});

it.each<[string, Partial<TripTotalInput>, number | undefined]>([
  ['any unexplained discount', promo({ totalDiscount: 30, addonDiscounts: { bags: 10 } }), 20],
  ['the drop in the balance, if no discount is reported,', promo({ balanceDueDiff: 12.5 }), 12.5],
  ['nothing, if everything is explained,', promo({ totalDiscount: 5, addonDiscounts: { bags: 10 } }), undefined],
  ['nothing without a code', { ...promo({ baseFareDiscount: 20, totalDiscount: 30 }), promoCode: null }, undefined],
])('counts %s as a promotion on the fares', (_, input, discount) => {
  const { flightPromo, flights, genericPromo } = build({ journeyDisplayInfo: [flight('out', 100)], ...input });
  expect([flightPromo?.discountAmount, flights.flightPromoPerFlight, genericPromo]).toEqual([discount, 0, undefined]);
});

it('lists the discounts on extras by kind', () => {
  const { addOnPromos } = build(promo({ addonDiscounts: { boarding: 5, bags: 10 } }));
  expect(getActiveAddOnPromos(addOnPromos).map(({ discountAmount }) => discountAmount)).toEqual([10, 5]);
});

const lowered = aBooking({
  journeys: [aJourney({ segments: [aSegment({ fares: [{ passengerFares: [{ serviceCharges: [{ type: 'Discount', amount: 40 }] }] }] })] })],
  guests: [{}],
});

it.each<[string, Partial<TripTotalInput>, object | undefined]>([
  [
    'a full discount',
    { buddyDiscount: buddy(BuddyDiscountCode.BD00, 100, 80) },
    {
      discountLabel: 'Buddy Discount 100% Off',
      level: 'tavryClub',
      tooltipText: 'Tavry Club Buddy Discount: 100% off base fare on one additional Guest',
    },
  ],
  [
    "the member's level, if the fares don't explain it",
    { booking: lowered, loyaltyTier: LoyaltyTier.Tavry3 },
    { discountLabel: 'Buddy Discount 50% Off', discountAmount: 40, level: 'tavry3' },
  ],
  ['nothing for a level without buddy discounts', { booking: lowered, loyaltyTier: LoyaltyTier.Tavry1 }, undefined],
  ['nothing while nobody is signed in', { booking: lowered }, undefined],
  ['nothing if there is no discount', { loyaltyTier: LoyaltyTier.Tavry2 }, undefined],
])('explains the buddy discount with %s', (_, input, expected) => {
  const { buddyDiscount } = build(input);
  if (expected) expect(buddyDiscount).toMatchObject(expected);
  else expect(buddyDiscount).toBeUndefined();
});

it('names taxes as travellers know them, otherwise as the airline does', () => {
  const taxCharges = [
    { code: 'ZP', detail: 'x', amount: 9.6 },
    { code: 'QQ', detail: 'Harbor Fee', amount: 0.1 },
    { code: 'QR', amount: 0.2 },
  ];
  const { flights } = build({ taxCharges });
  expect(flights.taxes.map(({ label }) => label)).toEqual(['Segment Tax', 'Harbor Fee', 'QR']);
  expect(flights.taxesTotal).toBe(9.9);
});

it('applies a promotion only to the flight that it is for', () => {
  const fares = [{ passengerFares: [{ passengerType: 'ADT', serviceCharges: [{ type: 'PromotionDiscount', amount: 20.32 }] }] }];
  const there = { ...flight('out', 135.44), journey: aJourney({ segments: [aSegment({ fares })] }) };
  const booking = aBooking({ guests: [{}, {}] });
  const { flights } = build({ booking, journeyDisplayInfo: [there, flight('back', 100)], ...promo({ baseFareDiscount: 40.64 }) });
  expect(flights.flights.map(({ farePromoAmount, flightTotal }) => [farePromoAmount, flightTotal])).toEqual([
    [40.64, 94.8],
    [undefined, 100],
  ]);
});

it("adds up to the amount due, even though a bundle's price includes its own tax", () => {
  const taxCharges = [
    { code: 'ZP', amount: 10 },
    { code: 'USB', amount: 4.5 },
  ];
  const { flights } = build({ journeyDisplayInfo: [flight('out', 100, { bundleCost: 65 })], taxCharges, totalDue: 175 });
  expect(flights.flights[0]!.flightTotal + flights.taxesTotal).toBe(flights.subtotal);
});

it.each([
  [0, false],
  [12_000, true],
])('uses points as the currency when %s are due', (pointsBalanceDue, expected) => {
  const booking = aBooking({ breakdown: { balanceDue: 0, pointsBalanceDue } });
  const journeyDisplayInfo = [flight('out', 0, { farePoints: 9000, bundlePoints: 3000 })];
  const data = build({ booking, journeyDisplayInfo, displayBundlesAsPoints: true });
  expect(data.useTavroPointsCurrency).toBe(expected);
  expect(data.tavroPointsApplied).toEqual({ label: 'TavroPoints Applied', pointsAmount: 12_000 });
});

it('splits the amount due into flights and add-ons, and names the add-ons', () => {
  const hotel = { propertyName: 'Sea View', numberOfNights: 2, totalInclusivePrice: 100, totalExclusivePrice: 80, totalTaxesAndFees: 20 };
  const segments = [aSegment({ legs: [aLeg()], passengerSegment: aboard({ bundleCode: 'BZU' }) })];
  const booking = aBooking({ journeys: [aJourney({ segments })], guests: [{}] });
  const data = build({ booking, hotel, insuranceAmount: 20, totalDue: 500 });
  expect([data.addOnsSubtotal, data.flights.subtotal, data.totalDueNow]).toEqual([120, 380, 500]);
  expect(data.addOnsSummaryText).toBe('Bags, Extras, Hotel');
  const settled = build({
    booking,
    hotel,
    insuranceAmount: 20,
    totalDue: 300,
    amountPaid: 100,
    appliedFlightCredits: 79.5,
    appliedPoints: 2050,
  });
  expect(settled.flights.subtotal).toBe(380);
  expect(settled.settled).toEqual([
    { label: 'Paid', amount: 100 },
    { label: 'Flight Credits', amount: 79.5 },
    { label: '2,050 TavroPoints', amount: 20.5 },
  ]);
  expect(build({ insuranceAmount: 0 }).addOnsSummaryText).toBeUndefined();
});
