import type { Booking, Journey } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { pastJourneyFilter } from '../../core/model/booking/booking-filters';
import { hasFirstJourneyFlown } from '../../core/model/booking/booking-predicates';
import { continuedJourney } from '../../core/model/booking/continued-journey';
import { getRemoveFromJourneyInfo } from '../../core/model/flights/journey-restrictions';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { airlineNow } from '../../core/model/time/airline-now';
import { isInTheMaking } from '../../core/navigation/flow';

// Differences between the flows that share the bags page.

/** The total is the price difference, not the full price. */
export const showsDifference = (flow: Flows) => flow === Flows.ModifyBooking || flow === Flows.AdjustJourney;

/** Uses the actual departure time; after departure it's too late. */
export const canGiveBack = (journey: Journey, status?: KnownStatus, now = airlineNow()) =>
  getRemoveFromJourneyInfo(journey, status, now).canRemove && !pastJourneyFilter(journey, status, true, now);

const isOn = ({ journeys }: Booking, { journeyKey }: Journey) => journeys.some((each) => each.journeyKey === journeyKey);

/** The journeys whose bags are edited; none if the booking doesn't have the journey named in the address. */
export function getEditedJourneys(flow: Flows, booking: Booking, committed: Booking, journeyKey?: string): Journey[] {
  const { journeys } = booking;
  if (isInTheMaking(flow)) return hasFirstJourneyFlown(booking) ? journeys.slice(1) : journeys;
  if (flow === Flows.AdjustJourney) {
    const changed = journeys.filter((journey) => !isOn(committed, journey));
    if (changed.length === journeys.length || !journeyKey) return changed;
  }
  return journeys.filter((journey) => journey.journeyKey === journeyKey);
}

/** The committed journeys whose bags the edited ones replace: the same journeys, or those they were exchanged for. */
export const getReplacedJourneys = (edited: readonly Journey[], booking: Booking, committed: Booking) =>
  edited.flatMap((journey) => continuedJourney(journey, booking, committed) ?? []);
