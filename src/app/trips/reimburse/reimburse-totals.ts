import type { AddOn, Booking, Journey, Payment } from '../../core/model/booking/booking';
import { countPassengerTypes } from '../../core/model/booking/booking-predicates';
import { addAmounts, roundAmount, subtractAmounts } from '../../core/model/money/amounts';
import { bookingTotalWithLoyaltyTransfer, calculateJourneyTotal, loyaltyTransferFee } from '../../core/model/money/booking-totals';
import { dollarsInPoints } from '../../core/model/money/reward-multipliers';
import { PaymentCode } from '../../core/model/payment/payment-code';
import { sumOfPayments } from '../../core/model/payment/uncharged-payments';
import { ServiceChargeType } from '../../core/model/wire-enums';
import { getJourneyPriceInfo } from '../../payment/changes/journey-price';
import { allocateRefundToPayments } from '../../payment/changes/refund-allocation';
import { pointsInDollars } from '../../payment/purchase/reward-limits';
import { carPriceOf } from '../../travel-commerce/cars/car-items';

export type ReimbursementMethod = 'refund' | 'credit';

/** The value of the selected flights. Lists are in the order of the booking's journeys. */
export interface ReimburseTotals {
  /** In money, without the points that paid for fares and bundles. */
  journeyTotals: readonly number[];
  journeyPointsTotals: readonly number[];
  pointsTotal: number;
  /** The part of these points that paid for fares and bundles. */
  lpPointsTotal: number;
  /** The value of points used as money, for the selected flights and for the whole booking. */
  lyDollarTotal: number;
  lyDollarsOnBooking: number;
  /**
   * The refund for the rental car in money. It always goes to the original payment, even if the flights become a credit. What points have
   * paid for the car comes back as points.
   */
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

/**
 * `car` is the rental car that is cancelled with the flights. The price of the whole booking already includes it. With `bundlesInPoints`,
 * bundles are priced in points if their fares are.
 */
export function getTotals(booking: Booking, isReimbursing: readonly boolean[], car?: AddOn, bundlesInPoints = false): ReimburseTotals {
  const { journeys, payments } = booking;
  const isWhole = isReimbursing.every(Boolean);
  const ofChosen = (amounts: readonly number[]) => sum(amounts.filter((_, i) => isReimbursing[i]));
  const bundlePoints = journeys.map((journey) => {
    const { isBundleInPoints, bundlePrice } = getJourneyPriceInfo(journey, booking, bundlesInPoints);
    return isBundleInPoints ? bundlePrice : 0;
  });
  const journeyTotals = journeys.map((journey, i) =>
    subtractAmounts(calculateJourneyTotal(journey, booking), pointsInDollars(bundlePoints[i]!)),
  );

  const hasLoyaltyPayments = !!payments?.some(isLoyalty);
  const farePoints = journeys.map((journey, i) => (hasLoyaltyPayments ? getJourneyPointsTotal(journey, booking) + bundlePoints[i]! : 0));
  const lyDollars = addAmounts(...(payments ?? []).filter(isPointsAsMoney).map(amountOf));
  const lyPoints = dollarsInPoints(lyDollars);
  const shareBase = sum(journeyTotals) || 1;
  const journeyPointsTotals = farePoints.map((points, i) => points + Math.round((lyPoints * journeyTotals[i]!) / shareBase));

  const price = isWhole ? bookingTotalWithLoyaltyTransfer(booking) : addAmounts(ofChosen(journeyTotals), carPriceOf(car));
  // The guests may owe more for the trip than the chosen flights are worth.
  const total = Math.max(subtractAmounts(price, booking.breakdown?.balanceDue ?? 0), 0);
  // The fee for turning an earlier cancellation into points is taken from these, and not from the cards.
  const lyLeft = Math.max(addAmounts(lyDollars, loyaltyTransferFee(booking)), 0);
  const lyShare = isWhole ? lyLeft : roundAmount((lyLeft * ofChosen(journeyTotals)) / shareBase);
  // Cards get back no more than they have paid. With the price of a car, that may be less than the rest, which then comes back as points.
  const byOthers = addAmounts(...(payments ?? []).filter((payment) => !isLoyalty(payment)).map(amountOf));
  const lyDollarTotal = Math.min(Math.max(lyShare, subtractAmounts(total, byOthers)), lyLeft, total);
  // Flight credits come back as credits, even if they have paid for the car.
  const toCards = allocateRefundToPayments(booking, total, lyDollarTotal).filter(
    (payment) => !isLoyalty(payment) && payment.code !== PaymentCode.CreditFile,
  );
  const carPrice = car?.summary?.charged ?? carPriceOf(car);
  return {
    journeyTotals,
    journeyPointsTotals,
    pointsTotal: ofChosen(farePoints) + dollarsInPoints(lyDollarTotal),
    lpPointsTotal: ofChosen(farePoints),
    lyDollarTotal,
    lyDollarsOnBooking: lyDollars,
    carRefund: Math.min(carPrice, sumOfPayments(toCards)),
    total,
  };
}

/** The amount that becomes a flight credit, which excludes points and the car's price. */
export const creditOf = ({ total, lyDollarTotal, carRefund }: ReimburseTotals) => subtractAmounts(total, lyDollarTotal, carRefund);

export function reimbursedAmounts(booking: Booking, totals: ReimburseTotals, method: ReimbursementMethod): ReimbursedAmounts {
  const { total, pointsTotal, lyDollarTotal } = totals;
  if (method === 'credit') return { refundedPayments: [], modalPointsTotal: pointsTotal, modalDollarTotal: creditOf(totals) };
  const payments = allocateRefundToPayments(booking, total, lyDollarTotal);
  return {
    // The points that paid for fares are always among them, even if they only paid for the flight that stays booked.
    refundedPayments: pointsTotal ? payments : payments.filter((payment) => !isLoyalty(payment)),
    modalPointsTotal: pointsTotal,
    modalDollarTotal: subtractAmounts(total, lyDollarTotal),
  };
}
