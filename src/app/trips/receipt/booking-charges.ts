/*
 * Turns a booking, its hotel and its car into the lines of a receipt, and works out separately
 * what was paid. `chargesOf` joins the parts in their printed order, and `flightCharges` does most
 * of the work. Lines form a hierarchy by level: 1 is a heading with a total, 2 a charge, 3 a
 * detail that is already contained in the charge above it. Dollars and points are kept apart
 * throughout, and `isBundleInPoints` decides for both the lines and the total where bundles
 * belong, so that the two agree.
 */
import type { AddOn, Booking, ServiceCharge } from '../../core/model/booking/booking';
import { countPassengerTypes } from '../../core/model/booking/booking-predicates';
import { BundleCode, GROUP_BUNDLE_CODES, isBundleUpgrade, SOLD_BUNDLES } from '../../core/model/booking/bundles';
import { FEE_OVERRIDE_DETAIL } from '../../core/model/booking/fee-code-groups';
import { FeeCode } from '../../core/model/booking/fee-codes';
import type { HotelBookingDetails } from '../../core/model/hotels/hotel-record';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { dollarsInPoints } from '../../core/model/money/reward-multipliers';
import { ServiceChargeType } from '../../core/model/wire-enums';
import { toTitleCase } from '../../core/model/wording';
import type { ReceiptLine, ReceiptTotal } from './receipt-lines';

/** A fee code with its name in the reservation system. */
export interface FeeResource {
  feeCode: string;
  /**
   * Becomes the label on the receipt, after `feeDisplayName`. Charges whose code has no such name
   * are left out of the named lines.
   */
  name: string;
}

export interface ReceiptFlags {
  /** Shows bundles in points if the trip was paid with points. */
  bundlePoints: boolean;
  /**
   * Adds an infant's positive charges to the taxes and carrier fees.
   */
  infantTaxes: boolean;
}

/**
 * Typed as unknown so that `includes` accepts any code, even a missing one. A code in this list
 * never counts among "Others", even if it has no name and therefore no line.
 */
const BAGS_AND_EXTRAS: readonly unknown[] = ['COB', 'CB1', 'CB2', 'CB3', 'CB4', 'EXB', 'PET', 'OWB', 'WIFI', 'OFR', 'OFOP', 'PRB'];
const BUNDLES: readonly unknown[] = [...SOLD_BUNDLES, ...GROUP_BUNDLE_CODES].filter(
  (code) => code !== BundleCode.NO && code !== BundleCode.GROUP,
);
/**
 * `bundleTotal` subtracts these types, while `fareCharges` leaves them out.
 */
const REDUCTIONS: readonly unknown[] = [ServiceChargeType.Discount, ServiceChargeType.PromotionDiscount];
/**
 * Every other type of car charge counts as a surcharge.
 */
const CAR_BASE: readonly unknown[] = [ServiceChargeType.AddOnsPrice, ServiceChargeType.AddOnsMarkup];

/**
 * The default level is 2, which is the level that `flightCharges` adds up. Pass 3 for a detail, or
 * its amount is counted twice.
 */
const line = (label: string, amount = 0, level = 2, pointAmount = 0): ReceiptLine => ({
  label,
  level,
  amount,
  pointAmount,
  displayPlus: false,
});

/** One detail line for each label, in alphabetical order, with the sum of its charges. */
function detailLines(charges: readonly (readonly [label: string, amount: number])[]): ReceiptLine[] {
  // Different codes with the same name meet here: two checked bags of 40 and 50 become one line of
  // 90.
  const sums = new Map<string, number>();
  for (const [label, amount] of charges) sums.set(label, addAmounts(sums.get(label) ?? 0, amount));
  return [...sums].sort(([a], [b]) => a.localeCompare(b, 'en-US')).map(([label, amount]) => line(label, amount, 3));
}

/**
 * Adds up dollars only and ignores points.
 */
const sumOf = (lines: readonly ReceiptLine[]) => addAmounts(...lines.map(({ amount }) => amount));

/**
 * Applied before charges are grouped, so the sums and the alphabetical order follow the displayed
 * name.
 */
export const feeDisplayName = (name: string) => (name === 'Refundability to OFOP' ? 'Refund to Original Form of Payment Add On' : name);

export function bundleTotal({ passengers }: Booking) {
  // Gathers the fees of all passengers. Missing lists count as empty.
  const charges = passengers.flatMap(({ value }) => (value.fees ?? []).flatMap(({ serviceCharges }) => serviceCharges ?? []));
  const amounts = charges
    .filter(({ code }) => BUNDLES.includes(code))
    .map(({ type, amount }) => {
      // A service charge counts with its own sign. A reduction is subtracted whichever sign it is
      // stored with, and other types add nothing: a charge of 40 and a discount of 10 give 30.
      if (type === ServiceChargeType.ServiceCharge) return amount ?? 0;
      return REDUCTIONS.includes(type) ? -Math.abs(amount ?? 0) : 0;
    });
  return addAmounts(...amounts);
}

/** The insurance is sold separately. Its price is only mentioned in the booking's comments, of which the last one counts. */
export function insuranceTotal({ comments }: Booking) {
  const amounts = (comments ?? []).flatMap(({ text }) => {
    // The lazy group runs on to a full stop with two line breaks behind it, so the decimal point
    // in "19.50" doesn't end it.
    const amount = /purchased in the amount of \$(.*?)\.\n\n/.exec(text ?? '')?.[1]?.trim();
    // `Number` can't read "1,021.00" with its comma. An empty match yields no entry, as it would
    // otherwise turn into 0 and could replace an earlier price.
    return amount ? Number(amount.replaceAll(',', '')) : [];
  });
  // Text that isn't a number has become NaN and is dropped before the last price is taken.
  return amounts.filter(Number.isFinite).at(-1) ?? 0;
}

/**
 * Negative for a discount: 20 becomes -20. Without one it is 0, and `chargesOf` then adds no line.
 */
export const promoCodeAmount = ({ breakdown }: Booking) => subtractAmounts(0, breakdown?.journeyTotals?.totalDiscount ?? 0);

/**
 * Requires both the flag and a fare with points. Otherwise bundles stay in dollars.
 */
const isBundleInPoints = ({ breakdown }: Booking, flags: ReceiptFlags) =>
  flags.bundlePoints && (breakdown?.journeyTotals?.totalPoints ?? 0) > 0;

/** The price of the flights with everything that belongs to them, starting with the total. */
export function flightCharges(booking: Booking, fees: readonly FeeResource[], flags: ReceiptFlags): ReceiptLine[] {
  const { journeyTotals, passengerTotals } = booking.breakdown ?? {};
  // A travel agency has its own prices for fares and taxes.
  const isAgencys = (booking.payments ?? []).some(({ code }) => code === 'TA');
  // Gives undefined for a missing or unknown code, which the callers use to skip the charge.
  const nameOf = (code: string | null | undefined) => {
    const fee = code ? fees.find(({ feeCode }) => feeCode === code) : undefined;
    return fee && feeDisplayName(fee.name);
  };
  const lines: ReceiptLine[] = [];
  // A promotion has a line of its own further down, but still reduces the total.
  let discount = 0;

  if (!isAgencys) {
    const { totalPoints, totalAmount, totalDiscount } = journeyTotals ?? {};
    // A fare in points shows no dollars and leaves `discount` at 0.
    if (totalPoints && totalPoints > 0) lines.push(line('Base Fare', 0, 2, totalPoints));
    else {
      // The stored amount is already reduced, so the discount is added back for display: 100 paid
      // with 20 off shows a base fare of 120.
      discount = totalDiscount ?? 0;
      lines.push(line('Base Fare', addAmounts(totalAmount ?? 0, discount)));
    }
    if (hasBundleUpgrade(booking)) lines.push(line('Bundle Upgrade Applied', 0, 3));
  }

  const bundles = bundleTotal(booking);
  // Uses either the dollars or the points of the line, never both, so the bundles enter just one
  // of the two totals.
  if (bundles > 0)
    lines.push(isBundleInPoints(booking, flags) ? line('Bundles', 0, 2, dollarsInPoints(bundles)) : line('Bundles', bundles));

  const services = passengerTotals?.specialServices?.charges ?? [];
  const extras = detailLines(
    services.flatMap((charge) => {
      // An extra without a name is skipped here, and isn't picked up by the taxes below either.
      const name = BAGS_AND_EXTRAS.includes(charge.code) && nameOf(charge.code);
      return name ? [[name, amountOf(charge)] as const] : [];
    }),
  );
  // If a removed bag cancels its charge, 40 − 40 = 0, the details disappear together with their
  // heading.
  if (sumOf(extras) > 0) lines.push(line('Bags & Extras', sumOf(extras)), ...extras);

  const seats = passengerTotals?.seats?.total ?? 0;
  if (seats > 0) lines.push(line('Reserved Seats', seats));

  if (!isAgencys) {
    // Seats already have their own line from the seat total, so their service charges must not
    // count again.
    const others = services.filter(({ code }) => !BAGS_AND_EXTRAS.includes(code) && code !== FeeCode.Seat);
    const infants = flags.infantTaxes ? (passengerTotals?.infant?.charges ?? []).filter(({ amount }) => (amount ?? 0) > 0) : [];
    const named = [...fareCharges(booking), ...infants].flatMap(({ code, amount }) => {
      const name = nameOf(code);
      return name ? [[name, amount ?? 0] as const] : [];
    });
    // Services that aren't extras share one label and thus one sum. They need no name, unlike the
    // fare's and the infant's charges.
    const taxes = detailLines([...named, ...others.map(({ amount }) => ['Others', amount ?? 0] as const)]);
    lines.push(line('Taxes and carrier fees', sumOf(taxes)), ...taxes);
  }

  const insurance = insuranceTotal(booking);
  if (insurance > 0) lines.push(line('Insurance', insurance));

  // Details are left out because the charge above them contains them.
  const counted = lines.filter(({ level }) => level === 2);
  // Takes off what was added to the base fare: 120 + 9 − 20 = 109.
  const amount = subtractAmounts(sumOf(counted), discount);
  const pointAmount = counted.reduce((sum, each) => sum + each.pointAmount, 0);
  return [{ ...line('FLIGHTS', amount, 1, pointAmount), displayPlus: amount > 0 && pointAmount > 0 }, ...lines];
}

/**
 * One upgraded passenger on one segment is enough.
 */
const hasBundleUpgrade = ({ journeys }: Booking) =>
  journeys.some(({ segments }) =>
    segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => isBundleUpgrade(value.bundleCode))),
  );

/**
 * An override takes back a charge, so its amount is made negative whatever its sign.
 */
const amountOf = ({ amount, detail }: ServiceCharge) => (detail === FEE_OVERRIDE_DETAIL ? -Math.abs(amount ?? 0) : (amount ?? 0));

/** The taxes and fees within the fares, multiplied by the number of guests. */
function fareCharges({ journeys, passengers }: Booking): ServiceCharge[] {
  // Fares list charges once per passenger type. A tax of 4.50 for two adults becomes 9, and a type
  // that nobody has is multiplied by 0.
  const counts = countPassengerTypes(passengers);
  const fares = journeys.flatMap(({ segments }) => segments.flatMap((segment) => segment.fares ?? []));
  return fares
    .flatMap((fare) => fare.passengerFares ?? [])
    .flatMap(({ passengerType, serviceCharges }) =>
      (serviceCharges ?? [])
        .filter(({ type }) => !REDUCTIONS.includes(type))
        .map((charge) => ({ ...charge, amount: (charge.amount ?? 0) * (counts[passengerType ?? ''] ?? 0) })),
    );
}

/** The hotel's price with and without taxes, or undefined without a hotel. */
export function hotelPrice(hotel: HotelBookingDetails | undefined) {
  // Undefined means that there is no hotel and thus no lines. An itinerary without prices gives
  // zeros instead.
  if (!hotel?.itinerary) return undefined;
  const totals = hotel.itinerary.rooms?.[0]?.rate?.pricing?.totals;
  const dollars = (kind: 'inclusive' | 'exclusive') => Number(totals?.[kind]?.billable_currency?.value ?? 0);
  return { inclusive: dollars('inclusive'), exclusive: dollars('exclusive') };
}

export function hotelCharges(hotel: HotelBookingDetails | undefined): ReceiptLine[] {
  const price = hotelPrice(hotel);
  if (!price) return [];
  const { inclusive, exclusive } = price;
  // The taxes are the difference of the two prices: 230.10 − 200 = 30.10.
  return [line('HOTEL BOOKING', inclusive, 1), line('Base Rate', exclusive), line('Taxes and Fees', subtractAmounts(inclusive, exclusive))];
}

export function carRentalCharges(car: AddOn | null | undefined): ReceiptLine[] {
  if (!car) return [];
  const charges = car.charges ?? [];
  const sum = (some: typeof charges) => addAmounts(...some.map(({ amount }) => amount ?? 0));
  const surcharges = charges.filter(({ type }) => !CAR_BASE.includes(type));
  // The heading takes the total from the summary, while the lines below add up the single charges.
  return [
    line('CAR RENTAL', car.summary?.total ?? 0, 1),
    line('Base Rate', sum(charges.filter(({ type }) => CAR_BASE.includes(type)))),
    line('Surcharges and Fees', sum(surcharges)),
    ...detailLines(surcharges.map(({ details, amount }) => [toTitleCase(details || 'Others'), amount ?? 0])),
  ];
}

/** Doesn't include the car, which is paid for at the pick-up. */
export function totalPaid(booking: Booking, hotel: HotelBookingDetails | undefined, flags: ReceiptFlags): ReceiptTotal {
  const { totalPoints, totalAmount, passengerTotals } = booking.breakdown ?? {};
  // Bundles that are negative after discounts count as 0, just as `flightCharges` lists them only
  // above 0.
  const bundles = Math.max(isBundleInPoints(booking, flags) ? bundleTotal(booking) : 0, 0);
  const pointAmount = (totalPoints ?? 0) + dollarsInPoints(bundles);
  // The stored amount includes the bundles in dollars. They are subtracted here because the line
  // above has added them as points; otherwise they would be paid twice.
  const booked = subtractAmounts(totalAmount ?? 0, passengerTotals?.spoilage?.total ?? 0, bundles);
  const amount = addAmounts(booked, insuranceTotal(booking), hotelPrice(hotel)?.inclusive ?? 0);
  return { pointAmount, amount, displayPlus: pointAmount > 0 && amount > 0 };
}

/** All charges of the trip, in the order of the receipt. */
export const chargesOf = (
  { booking, hotel, car, fees }: { booking: Booking; hotel?: HotelBookingDetails; car?: AddOn | null; fees: readonly FeeResource[] },
  flags: ReceiptFlags,
): ReceiptLine[] => {
  // Only displayed: the total of the flights already contains the reduction.
  const promotion = promoCodeAmount(booking);
  return [
    ...flightCharges(booking, fees, flags),
    ...(promotion ? [line('Promo Code', promotion)] : []),
    ...hotelCharges(hotel),
    ...carRentalCharges(car),
  ];
};
