import type { Booking, Payment, Segment, ServiceCharge } from '../booking/booking';
import { BundleCode } from '../booking/booking-codes';
import { isFeeCodeInCategory } from '../booking/fee-code-groups';
import type { Maybe } from '../maybe';
import { PaymentCode } from '../payment/payment-code';
import type { DateLike } from '../time/calendar-day';
import { readDate } from '../time/calendar-day';
import { ServiceChargeType } from '../wire-enums';
import { roundAmount, subtractAmounts } from './amounts';
import { netFarePriceCharge } from './fares';
import { chargeableFees, feesByPassenger, groupFeeServiceCharges } from './passenger-fees';
import { RewardMultipliers } from './reward-multipliers';
import { sumServiceCharges } from './service-charges';
import { isIncludedCharge } from './taxes-and-charges';

/** The amount paid with points, which earns none. The charges use it up one after the other. */
export interface Redemption {
  value: number;
}

export interface BookingPoints {
  total: number;
  seats: number;
  bags: number;
  extras: number;
  /** By journey key. */
  fares: Partial<Record<string, number>>;
}

type OnError = (error: Error) => void;
type Guest = ReturnType<typeof feesByPassenger>[string];

function multiplierOf(charge: ServiceCharge, bundleCode: string) {
  const ofBundle = RewardMultipliers[bundleCode] ?? 1;
  if (charge.type === ServiceChargeType.FarePrice) return ofBundle;
  if (isFeeCodeInCategory('feeWithReward', charge.code)) return RewardMultipliers[charge.code!] ?? 1;
  // The fare price includes this charge, so the points earned on it are subtracted.
  return isIncludedCharge(charge) ? -ofBundle : 0;
}

/** The value in dollars of the points that `count` guests earn on these charges. */
export function calculatePointsEarned(
  charges: Maybe<readonly ServiceCharge[]>,
  count: number,
  bundleCode: string = BundleCode.QIRA,
  redemption?: Redemption,
  onError?: OnError,
): number {
  let sum = 0;
  for (const charge of charges ?? []) {
    if (charge.type !== ServiceChargeType.FarePrice && !isFeeCodeInCategory('all', charge.code)) {
      onError?.(new Error(`Unknown service charge: ${JSON.stringify(charge)}`));
      continue;
    }
    const multiplier = multiplierOf(charge, bundleCode);
    let amount = charge.amount ?? 0;
    if (redemption && redemption.value > 0 && multiplier) {
      const redeemed = Math.min(redemption.value, amount);
      redemption.value -= redeemed;
      amount -= redeemed;
    }
    sum += roundAmount(amount * multiplier);
  }
  return count * sum * RewardMultipliers.rewardToDollars;
}

/** The amount paid with points before the date, added to `base`. */
export const redeemedAmountBefore = (payments: Maybe<readonly Payment[]>, date: DateLike, base = 0) =>
  (payments ?? [])
    .filter(({ code, createdDate }) => code === PaymentCode.PointsAsMoney && readDate(createdDate) < readDate(date))
    .reduce((sum, { amounts }) => sum + (amounts?.amount ?? 0), base);

/** The price without the fees that were added after the segment was flown. */
export function bookingTotalBeforeArrival(booking: Booking, segment: Segment): number {
  const total = booking.breakdown?.totalAmount ?? 0;
  const addedLater = (booking.passengers ?? [])
    .flatMap(({ value }) => chargeableFees(value.fees))
    .filter(({ createdDate }) => readDate(createdDate) > readDate(segment.designator?.arrival))
    .flatMap(({ serviceCharges }) => serviceCharges ?? []);
  return subtractAmounts(total, ...addedLater.map(({ amount }) => amount ?? 0)) || total;
}

/** The points that a booking earns on fares, seats, bags and extras. `redeemedAmount` is the amount now being paid with points. */
export function calculateBookingPointsEarned(original: Maybe<Booking>, redeemedAmount = 0, onError?: OnError): BookingPoints | null {
  if (!original) return null;
  // `feesByPassenger` writes flights into the fees.
  const booking = structuredClone(original);
  const guests = feesByPassenger(booking, true);
  const points: BookingPoints = { total: 0, seats: 0, bags: 0, extras: 0, fares: {} };
  for (const { journeyKey, segments } of booking.journeys ?? []) {
    for (const segment of segments ?? []) {
      const total = bookingTotalBeforeArrival(booking, segment);
      const redeemed = redeemedAmountBefore(booking.payments, segment.designator?.arrival, redeemedAmount);
      // Each guest's share of the redeemed amount. With a total of 0, everything counts as redeemed.
      const redeemedOf = (paid: number) => redeemed && (total ? (redeemed * paid) / total : Infinity);
      for (const { value } of segment.passengerSegment ?? []) {
        const earned = earnOnSegment(segment, guests[value.passengerKey], redeemedOf, onError);
        points.fares[journeyKey] = roundAmount((points.fares[journeyKey] ?? 0) + earned.fare);
        points.bags = roundAmount(points.bags + earned.bags);
        points.extras = roundAmount(points.extras + earned.extras);
        points.seats = roundAmount(points.seats + earned.seats);
        points.total = roundAmount(points.total + earned.fare + earned.bags + earned.extras + earned.seats);
      }
    }
  }
  return points;
}

/** The points that one guest earns on a segment. `redeemedOf` returns how much of a price was paid with points. */
function earnOnSegment(segment: Segment, guest: Guest, redeemedOf: (paid: number) => number, onError?: OnError) {
  const bundleCode = segment.passengerSegment?.[0]?.value.bundleCode ?? BundleCode.QIRA;
  const fare = segment.fares?.[0]?.passengerFares?.find(({ passengerType }) => passengerType === guest?.passengerTypeCode);
  const fareCharges = fare?.serviceCharges ?? [];
  const fees = (guest?.fees ?? []).filter(({ flightReference }) => flightReference === segment.flightReference);
  const { seatFees, bagFees, extrasFees, otherFees } = groupFeeServiceCharges(fees);
  const paid = [...fareCharges, ...seatFees, ...bagFees, ...extrasFees, ...otherFees]
    .filter((charge) => !isIncludedCharge(charge))
    .reduce((sum, { amount }) => sum + (amount ?? 0), 0);
  const redemption = { value: redeemedOf(paid) };
  const price = netFarePriceCharge(fareCharges);
  price.amount += sumServiceCharges(fees.find(({ code }) => code === bundleCode)?.serviceCharges);
  const earn = (charges: ServiceCharge[]) => calculatePointsEarned(charges, 1, bundleCode, redemption, onError);
  // The order matters: the charges use up the redeemed amount one after the other.
  return { fare: earn([price]), bags: earn(bagFees), extras: earn(extrasFees), seats: earn(seatFees) };
}
