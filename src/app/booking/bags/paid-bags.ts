import type { SpoilageFactors } from '../../core/booking/spoilage/spoilage-data-service';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { continuedJourney } from '../../core/model/booking/continued-journey';
import { isBagSsr } from '../../core/model/booking/ssr-codes';
import { addAmounts, roundAmount } from '../../core/model/money/amounts';
import { feesByPassenger } from '../../core/model/money/passenger-fees';
import { sumServiceCharges } from '../../core/model/money/service-charges';

/** A paid bag and its refund value. */
export interface PaidBag {
  passengerKey: string;
  ssrCode: string;
  worth: number;
  paidAt?: string | null;
}

/**
 * The paid bags on a journey. A kept bag counts exactly as much as its refund would be, so the total is 0 until the traveller changes
 * something.
 */
export function getPaidBags(committed: Booking, { journeyKey, segments }: Journey, factors: SpoilageFactors): PaidBag[] {
  const factor = factors[journeyKey] ?? 1;
  return Object.entries(feesByPassenger(committed, true)).flatMap(([passengerKey, guest]) =>
    guest!.fees
      .filter((fee) => fee.flightReference === segments[0]?.flightReference && isBagSsr(fee.ssrCode ?? fee.code))
      .map((fee) => ({
        passengerKey,
        ssrCode: (fee.ssrCode ?? fee.code)!,
        worth: roundAmount(sumServiceCharges(fee.serviceCharges) * factor),
        paidAt: fee.createdDate,
      })),
  );
}

/**
 * The charged bags on a journey of the current booking. Those that were paid for before count at their refund value, even if they have moved
 * to another flight. A bag that was returned and added again is a new purchase and counts at its full current price.
 */
export function getChargedBags(stateBooking: Booking, committed: Booking, journey: Journey, factors: SpoilageFactors): PaidBag[] {
  const before = continuedJourney(journey, stateBooking, committed);
  const kept = before ? getPaidBags(committed, before, factors) : [];
  return getPaidBags(stateBooking, journey, {}).map(
    (bag) =>
      kept.find(
        ({ passengerKey, ssrCode, paidAt }) => passengerKey === bag.passengerKey && ssrCode === bag.ssrCode && paidAt === bag.paidAt,
      ) ?? bag,
  );
}

/** The refundable part of the price paid for bags on these journeys. */
export const getOldBagFees = (committed: Booking, journeys: readonly Journey[], factors: SpoilageFactors) =>
  addAmounts(...journeys.flatMap((journey) => getPaidBags(committed, journey, factors)).map(({ worth }) => worth));
