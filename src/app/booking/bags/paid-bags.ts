import type { Booking, Journey } from '../../core/model/booking/booking';
import { isBagSsr } from '../../core/model/booking/ssr-codes';
import { addAmounts, roundAmount } from '../../core/model/money/amounts';
import { feesByPassenger } from '../../core/model/money/passenger-fees';
import { sumServiceCharges } from '../../core/model/money/service-charges';
import type { SpoilageFactors } from '../../core/booking/spoilage/spoilage-data-service';

/** A bag that was paid for, and what comes back when it is given up. */
export interface PaidBag {
  passengerKey: string;
  ssrCode: string;
  worth: number;
  paidAt?: string | null;
}

/**
 * The bags paid for on a journey. Keeping a bag counts exactly what giving it up would bring: a page on which nobody has changed
 * anything comes to 0.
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
 * The bags that the booking in hand has on a journey and charges for. One that was given back and taken again is a new purchase: it counts
 * in full, at the price that it has now.
 */
export function getChargedBags(stateBooking: Booking, committed: Booking, journey: Journey, factors: SpoilageFactors): PaidBag[] {
  const kept = getPaidBags(committed, journey, factors);
  return getPaidBags(stateBooking, journey, {}).map(
    (bag) =>
      kept.find(
        ({ passengerKey, ssrCode, paidAt }) => passengerKey === bag.passengerKey && ssrCode === bag.ssrCode && paidAt === bag.paidAt,
      ) ?? bag,
  );
}

/** What was paid for the bags of some journeys, as far as it comes back. */
export const getOldBagFees = (committed: Booking, journeys: readonly Journey[], factors: SpoilageFactors) =>
  addAmounts(...journeys.flatMap((journey) => getPaidBags(committed, journey, factors)).map(({ worth }) => worth));
