import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { DATE_TIME_DISPLAY_FORMAT, TIME_DISPLAY_FORMAT } from '../config/date-formats';
import type { Journey, Leg, Segment } from '../model/booking/booking';
import { isNormalSegment } from '../model/booking/booking-predicates';
import { formatFlightDesignator } from '../model/flights/flight-number';
import type { DelayNotice, FlightStatusResult, LegStatuses, ScheduleChange, StatusPack, TripStatus } from '../model/flights/flight-status';
import { FlightStatus } from '../model/flights/flight-status';
import { getTimeVariant } from '../model/flights/journey-times';
import { airlineNow } from '../model/time/airline-now';
import { dateOf } from '../model/time/calendar-day';
import { localTimeToUtc } from '../model/time/local-time-to-utc';
import { DAY } from '../model/time/time-lengths';
import { LegStatus } from '../model/wire-enums';
import { getFlightStatusDescription, getMinuteDifference } from './display-times';
import { readLiveJourney } from './live-journey';
import { getStopsAndZuvedIdovsFromJourney } from './stop-count';

dayjs.extend(utc);

export type InitialStatusResult = Pick<FlightStatusResult, 'journey'>;

/** Copies the journeys, so that their flights' status doesn't change the booking. */
export const initFlightStatusResults = (journeys: readonly Journey[]): InitialStatusResult[] =>
  journeys.map((journey) => {
    const { stops, zuvedIdovs } = getStopsAndZuvedIdovsFromJourney(journey);
    return { journey: { ...structuredClone(journey), stops: stops + zuvedIdovs } };
  });

/** Determines the status of journeys, their segments and their legs at a given time. */
export const buildFlightStatusResults = (
  initialResults: readonly InitialStatusResult[],
  statuses: LegStatuses,
  scheduleChanges: readonly ScheduleChange[] = [],
  now = airlineNow(),
): FlightStatusResult[] =>
  initialResults.map(({ journey }) => {
    const result = readLiveJourney(journey, statuses);
    judge(result, statuses, scheduleChanges, now);
    return result;
  });

/** The results while the flight status can't be read. Nobody knows whether these flights are on time. */
export const resultsFromTimetable = (initialResults: readonly InitialStatusResult[], scheduleChanges: readonly ScheduleChange[] = []) => {
  const results = buildFlightStatusResults(initialResults, {}, scheduleChanges);
  for (const pack of results.flatMap(({ statusPacks }) => Object.values(statusPacks))) {
    if (pack?.status === FlightStatus.OnTime) pack.status = FlightStatus.Unknown;
  }
  return results;
};

const isHeld = ({ status }: StatusPack) => status === FlightStatus.Change || status === FlightStatus.Cancelled;

/** Everything that has a status of its own, with the legs that it consists of. */
const stretchesOf = ({ journeyKey, segments }: Journey) => [
  { key: journeyKey, legs: segments.flatMap(({ legs }) => legs) },
  ...segments.flatMap(({ segmentKey, legs }) => [{ key: segmentKey, legs }, ...legs.map((leg) => ({ key: leg.legKey, legs: [leg] }))]),
];

/** Fills the status packs flight by flight. Later entries overwrite earlier ones. */
function judge(result: FlightStatusResult, statuses: LegStatuses, scheduleChanges: readonly ScheduleChange[], now: number) {
  const { journey, statusPacks } = result;
  const stretches = stretchesOf(journey);
  // A journey with one segment may share its key, and so its pack, with that segment.
  for (const { key } of stretches) statusPacks[key] ??= { status: FlightStatus.OnTime, description: '', statuses: [] };
  for (const segment of journey.segments) {
    const keys = [journey.journeyKey, segment.segmentKey];
    const packsOf = (...more: string[]) => [...new Set([...keys, ...more])].map((key) => statusPacks[key]!);
    const { flightReference } = segment;
    const change = scheduleChanges.find((each) => !!flightReference && each.flightReference === flightReference);
    if (change) addScheduleChange(segment, change, packsOf());
    for (const leg of segment.legs) {
      const packs = packsOf(leg.legKey);
      if (leg.legInfo?.status === LegStatus.Canceled) for (const pack of packs) pack.status = FlightStatus.Cancelled;
      else addDifferences(result, leg, packs, now);
      describeProgress(result, segment, leg, statuses[leg.legKey]);
    }
  }
  const ownLegs = journey.segments.filter(isNormalSegment).flatMap(({ legs }) => legs);
  const unreported = new Set(ownLegs.filter(({ legKey }) => !statuses[legKey]?.operationDetails));
  for (const { key, legs } of stretches) settleByTime(result, statusPacks[key]!, legs, unreported, now);
}

const isSameDay = (time: string, other: string) => dateOf(time) === dateOf(other);

/** Names the new day too if the flight moves to another one. */
function addScheduleChange(segment: Segment, change: ScheduleChange, packs: readonly StatusPack[]) {
  const { origin, departure, destination, arrival } = segment.designator;
  const formatNew = (time: string, before: string | null | undefined) =>
    formatTime(time, before && !isSameDay(time, before) ? 'MMM D, h:mm A' : 'h:mm A');
  const leaves = formatNew(departure, change.oldDepartureDate);
  const lands = formatNew(arrival, isSameDay(arrival, departure) ? null : change.oldArrivalDate);
  const statusDescription = `${origin} (${leaves}) to ${destination} (${lands})`;
  for (const pack of packs) {
    pack.statuses.push({ statusLabel: 'Schedule Change:', statusDescription });
    if (pack.status !== FlightStatus.Cancelled) pack.status = FlightStatus.Change;
  }
}

/** If a status covers several flights or legs, its description names the one that it is about. */
function describeProgress({ journey, statusPacks }: FlightStatusResult, segment: Segment, leg: Leg, status: TripStatus | undefined) {
  const description = getFlightStatusDescription(status?.operationDetails);
  if (!description) return;
  const named = `${formatFlightDesignator(segment.identifier)} to ${leg.designator.destination} - ${description}`;
  const hasStops = segment.legs.length > 1;
  statusPacks[leg.legKey]!.description = description;
  statusPacks[segment.segmentKey]!.description = hasStops ? named : description;
  statusPacks[journey.journeyKey]!.description = hasStops || journey.segments.length > 1 ? named : description;
}

const formatTime = (time: string, format: string) => dayjs.utc(time).format(format);

/**
 * Adds notices for a departure or arrival that is still ahead and differs from the schedule. The arrival overwrites the status set for the
 * departure.
 */
function addDifferences(result: FlightStatusResult, leg: Leg, packs: readonly StatusPack[], now: number) {
  const free = packs.filter((pack) => !isHeld(pack));
  for (const isDeparture of [true, false]) {
    const difference = findDifference(result, leg, isDeparture);
    if (!difference || !(Date.parse(difference.displayTimeUTC) >= now)) continue;
    const { minutes, message, displayTimeUTC, isAnotherDay } = difference;
    const isLate = minutes > 0;
    const notice: DelayNotice = { message, minutes: Math.abs(minutes), displayTimeUTC };
    const key = `${leg.legKey}${isDeparture ? 'departure' : 'arrival'}`;
    if (isLate) result.delays[key] = { ...notice, nextDay: isAnotherDay };
    else result.early[key] = { ...notice, previousDay: isAnotherDay };
    for (const pack of packs) pack.statuses.push({ statusLabel: isLate ? 'Delayed:' : 'Early:', statusDescription: message });
    for (const pack of free) pack.status = isLate ? FlightStatus.Delayed : FlightStatus.Early;
  }
}

function findDifference(result: FlightStatusResult, leg: Leg, isDeparture: boolean) {
  const end = isDeparture ? 'Departure' : 'Arrival';
  const scheduled = result[`scheduled${end}DateTimes`][leg.legKey]!;
  const minutes = getMinuteDifference(
    result[`actual${end}DateTimes`][leg.legKey],
    result[`estimated${end}DateTimes`][leg.legKey],
    scheduled,
  );
  if (!minutes) return undefined;
  const { time } = result[isDeparture ? 'departureDisplayTimes' : 'arrivalDisplayTimes'][leg.legKey]!;
  const isAnotherDay = dateOf(time) !== dateOf(scheduled);
  const shown = formatTime(time, isAnotherDay ? DATE_TIME_DISPLAY_FORMAT : TIME_DISPLAY_FORMAT);
  const { origin, destination } = leg.designator;
  // Otherwise guests could take a later flight's delay for the start of their trip.
  const from = isDeparture && leg !== result.journey.segments[0]!.legs[0] ? `from ${origin} ` : '';
  return {
    minutes,
    isAnotherDay,
    message: `Flight ${from}to ${destination} ${isDeparture ? 'departs' : 'arrives'} at ${shown}`,
    displayTimeUTC: localTimeToUtc(time, getTimeVariant(leg, isDeparture)),
  };
}

/**
 * Sets the status that depends only on the time, from the departure of the first leg to the arrival of the last. If the airline has told
 * nothing about one of its own legs, nobody knows whether they are on time.
 */
function settleByTime(result: FlightStatusResult, pack: StatusPack, legs: readonly Leg[], unreported: ReadonlySet<Leg>, now: number) {
  const [first, last] = [legs[0], legs.at(-1)];
  if (!first || !last) return;
  const left = result.departureDisplayTimes[first.legKey]!;
  const departure = Date.parse(localTimeToUtc(left.time, getTimeVariant(first, true)));
  const arrival = Date.parse(localTimeToUtc(result.arrivalDisplayTimes[last.legKey]!.time, getTimeVariant(last, false)));
  if (pack.status === FlightStatus.OnTime) {
    if (left.type === 'Actual' && departure < now && arrival > now) pack.status = FlightStatus.InProgress;
    else if (legs.some((leg) => unreported.has(leg)) || departure > now + DAY) pack.status = FlightStatus.Unknown;
  }
  if (pack.status !== FlightStatus.Cancelled && arrival <= now) {
    pack.status = FlightStatus.Past;
    pack.statuses = [];
  }
}
