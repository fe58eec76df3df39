import { getChangesAndCancelations } from '../../../core/booking/self-service/changed-flight-info';
import { flightExtent } from '../../changed-flight/flight-extent';
import type { ChangedFlightResult, ResolutionOption } from '../../changed-flight/resolution-options';
import { getOrderedOptions } from '../../changed-flight/resolution-options';
import { CHOICES_UNKNOWN, lostTextOf } from '../../trip/lost-flights';
import type { LoadedTrip } from '../../trip/trip-service';
import { canRefundOrRebook, helpWithLostFlight } from './flight-card-state';

/** What the trip's page says about a flight that doesn't leave as planned. */
export interface FlightNotice {
  /** By how much it misses its schedule. */
  extent: string;
  /** Why the guests can't travel as booked; empty if they can. */
  meaning: string;
  advice: string;
  help?: ReturnType<typeof helpWithLostFlight>;
}

const WORDS: Readonly<Record<ResolutionOption['result'], string>> = {
  acknowledgeChanges: 'keep it',
  changeFlight: 'rebook',
  refundOptions: 'get a refund',
  credit: 'get a credit',
  partiallyFlown: 'keep it',
};
const ORDER: readonly (ChangedFlightResult | 'changeFlight')[] = ['acknowledgeChanges', 'changeFlight', 'refundOptions', 'credit'];

export function flightNotice(trip: LoadedTrip, index: number): FlightNotice {
  const help = helpWithLostFlight(trip, index);
  return {
    extent: flightExtent(trip.flightStatusResults[index], trip.flags.journeyChanges),
    meaning: lostTextOf(trip, index),
    advice: help ? CHOICES_UNKNOWN[help] : canRefundOrRebook(trip, index) ? choicesOf(trip) : '',
    help,
  };
}

/** Only what the airline offers for this trip. */
function choicesOf(trip: LoadedTrip) {
  const offered = getChangesAndCancelations([trip]).flatMap(getOrderedOptions);
  const words = ORDER.filter((each) => offered.some(({ result }) => result === each)).map((each) => WORDS[each]);
  const text = [words.slice(0, -1).join(', '), words.at(-1)].filter(Boolean).join(' or ');
  return text && `${text.charAt(0).toUpperCase()}${text.slice(1)}.`;
}
