import type { Booking } from '../../../core/model/booking/booking';
import { getSoldBagSsrsPerJourney } from '../../../core/requests/sold-bags';

const MOST_BAGS = 4;

/** Who flies alone and one way is the one to whom another bag can be offered. */
export function shouldOfferMoreBags(booking: Booking): boolean {
  const [journey, ...others] = booking.journeys;
  const aboard = journey?.segments[0]?.passengerSegment ?? [];
  if (!journey || others.length || aboard.length !== 1) return false;
  const bags = getSoldBagSsrsPerJourney(booking)[journey.journeyKey]?.[aboard[0]!.value.passengerKey] ?? [];
  return bags.length < MOST_BAGS;
}
