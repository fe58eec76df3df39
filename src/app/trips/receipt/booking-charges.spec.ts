/*
 * Checks the arithmetic and wording of the receipt: its charges, the total paid, the insurance and
 * the list of payments. `aTrip` turns a few facts into a booking, the functions under test turn
 * that into lines, and `written` or `amountDisplay` turns the lines into strings, so that a case
 * reads like the printed receipt. The defaults of `aTrip` carry the expectations: a fare of $100
 * and taxes of $9 make the usual $109, so changing them shifts the totals in the table.
 */
import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import type { Booking, Breakdown, Passenger, Payment } from '../../core/model/booking/booking';
import { ServiceChargeType } from '../../core/model/wire-enums';
import type { ReceiptFlags } from './booking-charges';
import { carRentalCharges, chargesOf, insuranceTotal, totalPaid } from './booking-charges';
import { bookingTransactions } from './booking-transactions';
import type { ReceiptLine } from './receipt-lines';
import { amountDisplay } from './receipt-lines';

/**
 * Both checked bags share one name, so that their amounts must merge into one line. `PET` and
 * `unknown` are left out on purpose of the cases below: charges without a name here get no named
 * line.
 */
const fees = [
  { feeCode: 'COB', name: 'Carry-on' },
  { feeCode: 'CB1', name: 'Checked bag' },
  { feeCode: 'CB2', name: 'Checked bag' },
  { feeCode: 'OFR', name: 'Refundability to OFOP' },
  { feeCode: 'ZP', name: 'Segment Tax' },
  { feeCode: 'AY', name: 'Security Fee' },
];
/**
 * With both flags off, bundles stay in dollars and an infant's taxes are left out.
 */
const off: ReceiptFlags = { bundlePoints: false, infantTaxes: false };
const on: ReceiptFlags = { bundlePoints: true, infantTaxes: true };
/**
 * The prices are strings here, which the code converts. The difference of 230.10 and 200 is the
 * $30.10 of taxes and fees expected below.
 */
const hotel = {
  itinerary: {
    rooms: [
      {
        rate: {
          pricing: {
            totals: { inclusive: { billable_currency: { value: '230.10' } }, exclusive: { billable_currency: { value: '200' } } },
          },
        },
      },
    ],
  },
};

/**
 * What a case changes about the default trip. `totals` becomes the passenger totals, from which
 * seats, services and infants are read.
 */
interface Facts {
  journeyTotals?: Breakdown['journeyTotals'];
  totals?: Breakdown['passengerTotals'];
  payments?: Payment[];
  guests?: Partial<Passenger>[];
  bundleCode?: string;
  comments?: string[];
  /**
   * Spread last into the breakdown, so it adds the trip-wide amounts that `totalPaid` reads and
   * wins over the other totals if they share a key.
   */
  paid?: Partial<Breakdown>;
}

/** A flight for two adults, with taxes of $4.50 each. */
const aTrip = ({
  journeyTotals = { totalAmount: 100 },
  totals,
  payments,
  guests = [{}, {}],
  bundleCode,
  comments,
  paid,
}: Facts): Booking => {
  // Only the tax with the code `ZP` gets onto the receipt. The fare has no code, the discount is
  // filtered out, and `unknown` has no name in `fees`.
  const serviceCharges = [
    { amount: 50, type: ServiceChargeType.FarePrice },
    { amount: 4.5, type: ServiceChargeType.Tax, code: 'ZP' },
    { amount: 9, type: ServiceChargeType.Discount, code: 'ZP' },
    { amount: 3, type: ServiceChargeType.Tax, code: 'unknown' },
  ];
  // The `CHD` fare repeats the same charges, but must add nothing, because the trip has no such
  // guest: 4.5 × 2 + 4.5 × 0 = 9.
  const segment = aSegment({
    passengerSegment: aboard({ bundleCode }),
    fares: [
      {
        passengerFares: [
          { passengerType: 'ADT', serviceCharges },
          { passengerType: 'CHD', serviceCharges },
        ],
      },
    ],
  });
  return aBooking({
    guests,
    payments,
    comments: comments?.map((text) => ({ text })),
    journeys: [aJourney({ segments: [segment] })],
    breakdown: { balanceDue: 0, journeyTotals, passengerTotals: totals, ...paid },
  });
};

/**
 * A `detail` is only given to mark a charge that takes back an earlier one.
 */
const service = (code: string, amount: number, detail?: string) => ({ code, amount, detail });
const withServices = (...charges: ReturnType<typeof service>[]) => ({ totals: { specialServices: { charges } } });
/**
 * One guest's fees, to be used as an entry of `guests`. Another `type` turns the same amount into
 * a discount.
 */
const bundleFee = (code: string, amount: number, type = ServiceChargeType.ServiceCharge) => ({
  fees: [{ serviceCharges: [{ code, amount, type }] }],
});

/**
 * Indents by two spaces for each level below the first. Trimming the end removes the space that is
 * left when a line shows no amount, as with the bundle upgrade.
 */
const written = (lines: readonly ReceiptLine[]) =>
  lines.map(({ level, label, pointAmount, displayPlus, amount }) =>
    `${'  '.repeat(level - 1)}${label} ${amountDisplay(pointAmount, displayPlus, amount)}`.trimEnd(),
  );
/**
 * Ends the expected lines of the trips whose only taxes are the default ones.
 */
const taxes = ['  Taxes and carrier fees $9.00', '    Segment Tax $9.00'];

// Each row holds a name, the facts, the flags and the expected lines. In the row with bags, `PET`
// vanishes because it is an extra without a name, `SEAT` is left to the seat total, and `UMNR`
// falls under Others: 100 + 147 + 159 = 406. The agency's row has neither fare nor taxes, which
// leaves 30 + 19.50 = 49.50. For the infant, the negative charge and the one without a code drop
// out, so 5.60 + 9 = 14.60.
it.each<[string, Facts, ReceiptFlags, string[]]>([
  ['a fare in dollars', {}, off, ['FLIGHTS $109.00', '  Base Fare $100.00', ...taxes]],
  [
    'a promotion, which has a line of its own',
    { journeyTotals: { totalAmount: 100, totalDiscount: 20 } },
    off,
    ['FLIGHTS $109.00', '  Base Fare $120.00', ...taxes, '  Promo Code -$20.00'],
  ],
  [
    'a fare in points and bundles in dollars',
    { journeyTotals: { totalPoints: 12_500, totalAmount: 0 }, guests: [bundleFee('BZU', 25.5), {}] },
    off,
    ['FLIGHTS 12,500 TavroPoints + $34.50', '  Base Fare 12,500 TavroPoints', '  Bundles $25.50', ...taxes],
  ],
  [
    'a fare and bundles in points',
    { journeyTotals: { totalPoints: 12_500 }, guests: [bundleFee('BZU', 25.5), {}] },
    on,
    ['FLIGHTS 15,050 TavroPoints + $9.00', '  Base Fare 12,500 TavroPoints', '  Bundles 2,550 TavroPoints', ...taxes],
  ],
  [
    'bundles in dollars, less their discount, when no points were used',
    { guests: [bundleFee('AZU', 40), bundleFee('AZU', 10, ServiceChargeType.Discount)], bundleCode: 'AZUG' },
    on,
    ['FLIGHTS $139.00', '  Base Fare $100.00', '    Bundle Upgrade Applied', '  Bundles $30.00', ...taxes],
  ],
  [
    "an agency's own price",
    {
      payments: [{ code: 'TA' }],
      bundleCode: 'BZUG',
      totals: { seats: { total: 30 } },
      comments: ['purchased in the amount of $19.50.\n\n'],
    },
    off,
    ['FLIGHTS $49.50', '  Reserved Seats $30.00', '  Insurance $19.50'],
  ],
  [
    'bags and extras by name, and services without a name',
    withServices(
      service('CB1', 40),
      service('COB', 45),
      service('CB2', 50),
      service('OFR', 12),
      service('PET', 99),
      service('UMNR', 150),
      service('SEAT', 7),
    ),
    off,
    [
      'FLIGHTS $406.00',
      '  Base Fare $100.00',
      '  Bags & Extras $147.00',
      '    Carry-on $45.00',
      '    Checked bag $90.00',
      '    Refund to Original Form of Payment Add On $12.00',
      '  Taxes and carrier fees $159.00',
      '    Others $150.00',
      '    Segment Tax $9.00',
    ],
  ],
  [
    'a bag that was removed again',
    withServices(service('CB1', 40), service('CB1', 40, 'Fee OR')),
    off,
    ['FLIGHTS $109.00', '  Base Fare $100.00', ...taxes],
  ],
  [
    'an infant',
    { totals: { infant: { charges: [{ code: 'AY', amount: 5.6 }, { code: 'AY', amount: -1 }, { amount: 3 }] } } },
    on,
    ['FLIGHTS $114.60', '  Base Fare $100.00', '  Taxes and carrier fees $14.60', '    Security Fee $5.60', '    Segment Tax $9.00'],
  ],
])('lists %s', (_, facts, flags, expected) => expect(written(chargesOf({ booking: aTrip(facts), fees }, flags))).toEqual(expected));

it('counts the hotel and the insurance as paid, but not the car', () => {
  // Price and markup form the base rate, 120 + 10 = 130, and the two fees make 50.50. Their
  // details differ in case to show that labels are put in title case.
  const car = {
    summary: { total: 180.5 },
    charges: [
      { type: 'AddOnsPrice', amount: 120 },
      { type: 'AddOnsMarkup', amount: 10 },
      { type: 'AddOnsFee', amount: 30.5, details: 'STATE TAX' },
      { type: 'AddOnsFee', amount: 20, details: 'airport fee' },
    ],
  };
  expect(written(carRentalCharges(car))).toEqual([
    'CAR RENTAL $180.50',
    '  Base Rate $130.00',
    '  Surcharges and Fees $50.50',
    '    Airport Fee $20.00',
    '    State Tax $30.50',
  ]);
  // The spoilage of 9 is part of the 109 and has to be taken off again.
  const booking = aTrip({
    comments: ['purchased in the amount of $19.50.\n\n'],
    paid: { totalAmount: 109 },
    totals: { spoilage: { total: 9 } },
  });
  // 109 − 9 + 19.50 for the insurance + 230.10 for the hotel = 349.60, without the car's 180.50.
  expect(totalPaid(booking, hotel, off)).toEqual({ pointAmount: 0, amount: 349.6, displayPlus: false });
  // The car takes up the last five lines, so the three before them are the hotel's.
  expect(written(chargesOf({ booking, hotel, car, fees }, off)).slice(-8, -5)).toEqual([
    'HOTEL BOOKING $230.10',
    '  Base Rate $200.00',
    '  Taxes and Fees $30.10',
  ]);
});

it('moves bundles from dollars to points in the total when they were paid with points', () => {
  const booking = aTrip({
    journeyTotals: { totalPoints: 12_500 },
    guests: [bundleFee('BZU', 25.5)],
    paid: { totalAmount: 60, totalPoints: 12_500 },
  });
  // The bundles' $25.50 become 2,550 points: 12,500 + 2,550 = 15,050 points, and 60 − 25.50 =
  // 34.50 dollars.
  expect(totalPaid(booking, null, on)).toEqual({ pointAmount: 15_050, amount: 34.5, displayPlus: true });
  // Without the flag, the same booking keeps its amounts as they are stored.
  expect(totalPaid(booking, null, off)).toEqual({ pointAmount: 12_500, amount: 60, displayPlus: true });
});

// The price only counts if a full stop and two line breaks follow it, so the second row gives 0.
// The third has nothing but a blank where the number belongs.
it.each([
  [['purchased in the amount of $19.50.\n\nThanks', 'A seat was changed.', 'Plan purchased in the amount of $1,021.00.\n\n'], 1021],
  [['purchased in the amount of $19.50.'], 0],
  [['purchased in the amount of $ .\n\n'], 0],
  [[], 0],
])('takes the insurance from the last comment that mentions its price: %j', (comments, expected) =>
  expect(insuranceTotal(aTrip({ comments }))).toBe(expected),
);

/**
 * Only the last four characters of the account number appear in a label. Pass null for a payment
 * without one.
 */
const payment = (code: string, amount: number, accountNumber: string | null = '4111111111111111'): Payment => ({
  code,
  amounts: { amount },
  details: { accountNumber },
});

// For the points, 12.5 dollars become 1,250 points and join the 1,250 already stored as points.
// The negative credit changes "from" into "to".
it.each<[string, Payment[], string[]]>([
  [
    'two payments by one card',
    [payment('VI', 100.1), payment('MC', 5), payment('VI', 20.2)],
    ['Visa ending in x1111 $120.30', 'Mastercard ending in x1111 $5.00'],
  ],
  [
    'points stored as dollars and as points',
    [payment('LY', 12.5, 'P77777'), payment('LP', 1250, 'P77777')],
    ['TavroPoints from account x7777 2,500 TavroPoints'],
  ],
  ['a credit for the guest', [payment('CS', -40, 'C12345')], ['Flight Credit to account x2345 -$40.00']],
  ['a payment that was fully refunded', [payment('VI', 100), payment('VI', -100)], []],
  ['an unknown payment method without a number', [payment('ZZ', 3, null)], ['ZZ $3.00']],
])('lists how the trip was paid: %s', (_, payments, expected) => {
  // Only Visa has a name in the resources, so Mastercard must be named by the code itself, and
  // `ZZ` stays a bare code.
  const transactions = bookingTransactions(aTrip({ payments }), null, [{ paymentMethodCode: 'VI', name: 'Visa' }]);
  expect(transactions.map(({ label, pointAmount, amount }) => `${label} ${amountDisplay(pointAmount, false, amount)}`)).toEqual(expected);
});
