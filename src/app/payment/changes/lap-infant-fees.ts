import type { Booking } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { subtractAmounts } from '../../core/model/money/amounts';
import { infantFeesForJourney } from '../../core/model/money/booking-totals';
import { getPaxTaxesAndFees } from './taxes-and-fees';

/**
 * The taxes and fees for lap infants on one journey. If `committed` has a journey from the same place, only the difference to what they
 * cost there.
 */
export function calculateLapInfantFees(
  key: string,
  booking: Booking | null,
  committed: Booking | null,
  { infantTaxesEnabled }: { infantTaxesEnabled: boolean },
): number {
  const journey = booking?.journeys.find(({ journeyKey }) => journeyKey === key);
  const before = journey && committed?.journeys.find(({ segments }) => originOf(segments) === originOf(journey.segments));
  if (infantTaxesEnabled) return subtractAmounts(infantFeesForJourney(booking, journey), infantFeesForJourney(committed, before));
  const journeyKeys = [key, ...(before ? [before.journeyKey] : [])];
  return getPaxTaxesAndFees(committed, booking, { journeyKeys, paxTypes: [PAXTypes.INFT] }).total;
}

const originOf = ([first]: Booking['journeys'][number]['segments']) => first?.designator.origin;
