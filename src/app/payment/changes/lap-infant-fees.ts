import type { Booking } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { continuedJourney } from '../../core/model/booking/continued-journey';
import { subtractAmounts } from '../../core/model/money/amounts';
import { infantFeesForJourney } from '../../core/model/money/booking-totals';
import { getPaxTaxesAndFees } from './taxes-and-fees';

/**
 * The taxes and fees for lap infants on one journey. If it continues a journey of `committed`, only the difference to what they cost there.
 */
export function calculateLapInfantFees(
  key: string,
  booking: Booking | null,
  committed: Booking | null,
  { infantTaxesEnabled }: { infantTaxesEnabled: boolean },
): number {
  const journey = booking?.journeys.find(({ journeyKey }) => journeyKey === key);
  const before = booking && journey && continuedJourney(journey, booking, committed);
  if (infantTaxesEnabled) return subtractAmounts(infantFeesForJourney(booking, journey), infantFeesForJourney(committed, before));
  const journeyKeys = [key, ...(before ? [before.journeyKey] : [])];
  return getPaxTaxesAndFees(committed, booking, { journeyKeys, paxTypes: [PAXTypes.INFT] }).total;
}
