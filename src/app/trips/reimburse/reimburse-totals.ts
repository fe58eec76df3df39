import type { AddOn, Booking, Journey, Payment } from '../../core/model/booking/booking';
import { countPassengerTypes } from '../../core/model/booking/booking-predicates';
import { addAmounts, roundAmount, subtractAmounts } from '../../core/model/money/amounts';
import { bookingTotalWithLoyaltyTransfer, calculateJourneyTotal } from '../../core/model/money/booking-totals';
import { RewardMultipliers } from '../../core/model/money/reward-multipliers';
import { PaymentCode } from '../../core/model/payment/payment-code';
import { ServiceChargeType } from '../../core/model/wire-enums';
import { allocateRefundToPayments } from '../../payment/changes/refund-allocation';

export type ReimbursementMethod = 'refund' | 'credit';

/** The value of the selected flights. Lists are in the order of the booking's journeys. */
export interface ReimburseTotals {
  /** In money, without the points that paid for fares. */
  journeyTotals: readonly number[];
  hasLoyaltyPayments: boolean;
  journeyPointsTotals: readonly number[];
  pointsTotal: number;
  /** The part of these points that paid for fares. */
  lpPointsTotal: number;
  /** The value of points used as money, for the selected flights and for the whole booking. */
  lyDollarTotal: number;
  lyDollarsOnBooking: number;
  /** The refund for the rental car. It always goes to the original payment, even if the flights become a credit. */
  carRefund: number;
  total: number;
}

/** The amounts for the chosen method. */
export interface ReimbursedAmounts {
  /** Each payment with the amount refunded to it; empty for a credit. */
  refundedPayments: readonly Payment[];
  modalPointsTotal: number;
  modalDollarTotal: number;
}

export const isFarePoints = ({ code }: Payment) => code === PaymentCode.FarePoints;
export const isPointsAsMoney = ({ code }: Payment) => code === PaymentCode.PointsAsMoney;
export const isLoyalty = (payment: Payment) => isFarePoints(payment) || isPointsAsMoney(payment);

const amountOf = ({ amounts }: Payment) => amounts?.amount ?? 0;
const sum = (numbers: readonly number[]) => numbers.reduce((total, each) => total + each, 0);

/** The points that all guests have paid for their fares on a journey. */
export function getJourneyPointsTotal({ segments }: Journey, { passengers }: Booking): number {
  const guests = countPassengerTypes(passengers);
  const fares = segments.flatMap((segment) => segment.fares?.[0]?.passengerFares ?? []);
  return sum(
    fares.flatMap(({ passengerType, serviceCharges }) =>
      (serviceCharges ?? [])
        .filter(({ type }) => type === ServiceChargeType.FarePoints)
        .map(({ amount }) => amount * (guests[passengerType ?? ''] ?? 1)),
    ),
  );
}

/** `car` is the rental car that is cancelled with the flights. The price of the whole booking already includes it. */
export function getTotals(booking: Booking, isReimbursing: readonly boolean[], car?: AddOn): ReimburseTotals {
  const { journeys, payments } = booking;
  const isWhole = isReimbursing.every(Boolean);
  const ofChosen = (amounts: readonly number[]) => sum(amounts.filter((_, i) => isReimbursing[i]));
  const journeyTotals = journeys.map((journey) => roundAmount(calculateJourneyTotal(journey, booking)));

  const hasLoyaltyPayments = !!payments?.some(isLoyalty);
  const farePoints = journeys.map((journey) => (hasLoyaltyPayments ? getJourneyPointsTotal(journey, booking) : 0));
  const lyDollars = addAmounts(...(payments ?? []).filter(isPointsAsMoney).map(amountOf));
  const lyPoints = Math.round(lyDollars / RewardMultipliers.rewardToDollars);
  const shareBase = sum(journeyTotals) || 1;
  const journeyPointsTotals = farePoints.map((points, i) => points + Math.round((lyPoints * journeyTotals[i]!) / shareBase));

  const price = isWhole ? bookingTotalWithLoyaltyTransfer(booking) : addAmounts(ofChosen(journeyTotals), car?.summary?.total ?? 0);
  return {
    journeyTotals,
    hasLoyaltyPayments,
    journeyPointsTotals,
    pointsTotal: ofChosen(journeyPointsTotals),
    lpPointsTotal: ofChosen(farePoints),
    lyDollarTotal: isWhole ? lyDollars : roundAmount((lyDollars * ofChosen(journeyTotals)) / shareBase),
    lyDollarsOnBooking: lyDollars,
    carRefund: car?.summary?.charged ?? car?.summary?.total ?? 0,
    total: subtractAmounts(price, booking.breakdown?.balanceDue ?? 0),
  };
}

/** The amount that becomes a flight credit, which excludes points and the car's price. */
export const creditOf = ({ total, lyDollarTotal, carRefund }: ReimburseTotals) => subtractAmounts(total, lyDollarTotal, carRefund);

export function reimbursedAmounts(booking: Booking, totals: ReimburseTotals, method: ReimbursementMethod): ReimbursedAmounts {
  const { hasLoyaltyPayments, pointsTotal, lyDollarTotal } = totals;
  if (method === 'credit') return { refundedPayments: [], modalPointsTotal: pointsTotal, modalDollarTotal: creditOf(totals) };
  const refundedPayments = allocateRefundToPayments(booking, totals.total);
  const modalDollarTotal = subtractAmounts(totals.total, lyDollarTotal);
  if (!hasLoyaltyPayments) return { refundedPayments, modalPointsTotal: 0, modalDollarTotal };
  const toOthers = addAmounts(...refundedPayments.filter((payment) => !isLoyalty(payment)).map(amountOf));
  const share = toOthers > 0 && modalDollarTotal > 0 ? modalDollarTotal / toOthers : 1;
  return {
    refundedPayments: refundedPayments.map((payment) =>
      isLoyalty(payment) ? payment : { ...payment, amounts: { ...payment.amounts, amount: roundAmount(amountOf(payment) * share) } },
    ),
    modalPointsTotal: pointsTotal,
    modalDollarTotal,
  };
}
