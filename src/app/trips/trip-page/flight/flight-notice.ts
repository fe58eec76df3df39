import { getChangesAndCancelations } from '../../../core/booking/self-service/changed-flight-info';
import type { Journey } from '../../../core/model/booking/booking';
import type { ScheduleChange } from '../../../core/model/flights/flight-status';
import { FlightStatus } from '../../../core/model/flights/flight-status';
import { formatDelayDuration, minutesOffSchedule } from '../../../flight-status/status-card/badge-info';
import type { ChangedFlightResult, ResolutionOption } from '../../changed-flight/resolution-options';
import { getOrderedOptions } from '../../changed-flight/resolution-options';
import type { LoadedTrip } from '../../trip/trip-service';
import { canRefundOrRebook, helpWithLostFlight, lostTextOf } from './flight-card-state';

/** What the trip's page says about a flight that doesn't leave as planned. */
export interface FlightNotice {
  /** By how much it misses its schedule. */
  extent: string;
  /** Why the guests can't travel as booked; empty if they can. */
  meaning: string;
  advice: string;
  help?: ReturnType<typeof helpWithLostFlight>;
}

const DAY = 24 * 60;

const WORDS: Readonly<Record<ResolutionOption['result'], string>> = {
  acknowledgeChanges: 'keep it',
  changeFlight: 'rebook',
  refundOptions: 'get a refund',
  credit: 'get a credit',
  partiallyFlown: 'keep it',
};
const ORDER: readonly (ChangedFlightResult | 'changeFlight')[] = ['acknowledgeChanges', 'changeFlight', 'refundOptions', 'credit'];

const HELP: Readonly<Record<NonNullable<FlightNotice['help']>, string>> = {
  logIn: 'Log in to rebook or get a refund.',
  tryAgain: "We couldn't load your choices.",
  support: 'Guest Support can tell you what your choices are.',
};

export function flightNotice(trip: LoadedTrip, index: number, isMember: boolean): FlightNotice {
  const help = helpWithLostFlight(trip, index, isMember);
  return {
    extent: trip.journeyStatusPacks[index]?.status === FlightStatus.Cancelled ? '' : extentOf(trip, index),
    meaning: lostTextOf(trip, index),
    advice: help ? HELP[help] : canRefundOrRebook(trip, index) ? choicesOf(trip) : '',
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

function extentOf({ booking, flags, flightStatusResults, journeyStatusPacks }: LoadedTrip, index: number) {
  const [journey, status] = [booking.journeys[index]!, flightStatusResults[index]];
  if (journeyStatusPacks[index]?.status === FlightStatus.Change) {
    const minutes = minutesMoved(journey, flags.journeyChanges);
    return minutes ? `${inWords(Math.abs(minutes))} ${minutes > 0 ? 'later' : 'earlier'}` : '';
  }
  const minutes = status ? minutesOffSchedule(status, journey.journeyKey) : 0;
  return minutes ? inWords(minutes) : '';
}

/** By how much the first changed flight leaves later than it was booked. */
function minutesMoved({ segments }: Journey, changes: readonly ScheduleChange[]) {
  const inUtc = (time: string) => Date.parse(`${time.replaceAll('Z', '')}Z`);
  for (const { flightReference, designator } of segments) {
    const before = changes.find((change) => change.flightReference === flightReference)?.oldDepartureDate;
    if (before) return (inUtc(designator.departure) - inUtc(before)) / 60_000;
  }
  return 0;
}

function inWords(minutes: number) {
  const days = Math.round(minutes / DAY);
  if (minutes >= DAY) return `${days} ${days === 1 ? 'day' : 'days'}`;
  return minutes < 60 ? `${minutes} ${minutes === 1 ? 'minute' : 'minutes'}` : formatDelayDuration(minutes);
}
