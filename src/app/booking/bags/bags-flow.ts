import type { Booking, Journey } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { pastJourneyFilter } from '../../core/model/booking/booking-filters';
import { hasFirstJourneyFlown } from '../../core/model/booking/booking-predicates';
import { getRemoveFromJourneyInfo } from '../../core/model/flights/journey-restrictions';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { wholeDollars } from '../../core/model/money/whole-prices';

// What the page does otherwise in each of the flows that it serves.

/** Nothing of it is committed: every bag can be given back, and the total is the whole price. */
export const isInTheMaking = (flow: Flows) => flow === Flows.NewBooking || flow === Flows.QuickEdit;

/** The total says what changes, not what the bags cost. */
export const showsDifference = (flow: Flows) => flow === Flows.ModifyBooking || flow === Flows.AdjustJourney;

const exact = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** What the bags cost, or that money comes back. */
export function getTotalText(flow: Flows, cost: number) {
  const amount = Math.abs(cost);
  const price = showsDifference(flow) ? exact.format(amount) : wholeDollars(amount);
  return cost < 0 ? `${price} Credit` : price;
}

/** By the time at which the journey really leaves; one that has left is too late. */
export const canGiveBack = (journey: Journey, status?: KnownStatus, now = Date.now()) =>
  getRemoveFromJourneyInfo(journey, status, now).canRemove && !pastJourneyFilter(journey, status, true, now);

const isOn = ({ journeys }: Booking, { journeyKey }: Journey) => journeys.some((each) => each.journeyKey === journeyKey);

/** The journeys whose bags are edited. There are none when the address names one that the booking doesn't have. */
export function getEditedJourneys(flow: Flows, booking: Booking, committed: Booking, journeyKey?: string): Journey[] {
  const { journeys } = booking;
  if (isInTheMaking(flow)) return hasFirstJourneyFlown(booking) ? journeys.slice(1) : journeys;
  if (flow === Flows.AdjustJourney) {
    const changed = journeys.filter((journey) => !isOn(committed, journey));
    if (changed.length === journeys.length || !journeyKey) return changed;
  }
  return journeys.filter((journey) => journey.journeyKey === journeyKey);
}

/** The journeys as last committed whose bags the edited ones take the place of: the same, and those that were exchanged. */
export const getReplacedJourneys = (edited: readonly Journey[], booking: Booking, committed: Booking) =>
  committed.journeys.filter((journey) => edited.some(({ journeyKey }) => journeyKey === journey.journeyKey) || !isOn(booking, journey));
