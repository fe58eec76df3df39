import type { Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { clock } from '../world/clock';
import { isNear, operationOf } from '../world/operations';
import type { Journey, Segment } from '../world/schedule';
import { findLeg, flightOn, journeysOn } from '../world/schedule';
import { chance } from '../world/seed';
import { stationOf } from '../world/stations';
import { addDays, daysFrom, localTime, MINUTE } from '../world/time';
import type { Leg } from '../world/timetable';
import { designator, identifier, legDetails } from './flight-forms';

const LONGEST_SEARCH = 7;

const segmentForm = (segment: Segment) => ({
  segmentKey: segment.key,
  segmentType: 'Normal',
  isSeatmapViewable: true,
  identifier: identifier(segment),
  externalIdentifier: null,
  designator: designator(segment),
  legs: segment.legs.map((leg) => ({ legKey: leg.key, designator: designator(leg) })),
});

const journeyForm = (journey: Journey) => ({
  designator: designator(journey),
  tripKey: journey.key,
  segments: journey.segments.map(segmentForm),
});

/** The flights on a range of days, by route or number. Any time of day in the dates is ignored. */
function tripInformationSimplev2({ request }: Wire) {
  const { origin, destination, identifier: number, beginDate, endDate, numberOfJourneys = 100 } = request;
  const days = daysFrom(beginDate, endDate ?? beginDate).slice(0, LONGEST_SEARCH);
  return days.map((date) => {
    const journeys =
      origin && destination ? journeysOn(origin, destination, date) : [flightOn(String(number), date)].filter((each) => !!each);
    const fitting = number ? journeys.filter(({ segments }) => segments.some(({ flight }) => flight.number === String(number))) : journeys;
    return { date: `${date}T00:00:00`, journeys: fitting.slice(0, numberOfJourneys).map(journeyForm) };
  });
}

const gateOf = (leg: Leg, station: string, isKnown: boolean) => {
  const gate = isKnown
    ? `${'ABC'[Math.floor(3 * chance('pier', leg.key, station))]}${1 + Math.floor(30 * chance('gate', leg.key, station))}`
    : null;
  return { estimatedGate: gate, actualGate: null };
};

function tripInformationStatusv2({ legKey }: Wire) {
  const leg = findLeg(legKey);
  if (!leg) throw new Refusal('', 'No such flight.');
  return liveStatus(leg);
}

/** The live status of a leg, with estimates from a day before departure. */
export function liveStatus(leg: Leg) {
  const now = clock.now();
  const { cancelled, departureDelay, arrivalDelay, ...steps } = operationOf(leg, now);
  const [from, to] = [stationOf(leg.from).zone, stationOf(leg.to).zone];
  // Aircraft report to the second what they have done.
  const at = (moment: number | undefined, zone: string) => (moment === undefined ? null : localTime(moment + 20_000, zone));
  const isKnown = isNear(leg, now);
  const expected = (moment: number, delay: number, zone: string) =>
    isKnown && !cancelled ? localTime(moment + delay * MINUTE, zone) : null;
  const { carrierCode, identifier: number } = identifier(leg);
  const { type, suffix } = leg.flight.aircraft;
  const delay = Math.max(departureDelay, arrivalDelay, 0);
  return {
    tripStatusKey: leg.key,
    operationDetails: {
      tailNumber: isKnown ? `N${200 + Math.floor(80 * chance('tail', leg.flight.number, leg.date))}TV` : null,
      status: cancelled ? 'Canceled' : steps.offBlock ? 'Closed' : 'Normal',
      equipmentType: type,
      equipmentTypeSuffix: suffix,
      identifier: { identifier: number, carrierCode },
      tripOperationTimes: {
        scheduledArrivalTime: localTime(leg.arrival, to),
        lastModifiedDate: new Date(now).toISOString().slice(0, 19),
        touchDownTimes: { actual: at(steps.touchDown, to), estimated: expected(leg.arrival - 7 * MINUTE, arrivalDelay, to) },
        onBlockTimes: { actual: at(steps.onBlock, to), estimated: expected(leg.arrival, arrivalDelay, to) },
        departureTimes: { estimated: expected(leg.departure, departureDelay, from), scheduled: localTime(leg.departure, from) },
        offBlockTime: at(steps.offBlock, from),
        airborneTime: at(steps.airborne, from),
      },
      delays: delay ? [{ delayCode: '93', delayMinutes: delay }] : [],
    },
    originDetails: { station: leg.from, status: 'Default', gate: gateOf(leg, leg.from, isKnown) },
    destinationDetails: { station: leg.to, status: 'Default', gate: gateOf(leg, leg.to, isKnown) },
  };
}

/** Terminals and time zones of the legs between two stations on a day. */
function tripInformationByLegSimplev2({ request }: Wire) {
  const { origin, destination, identifier: number, beginDate } = request;
  const date = String(beginDate).slice(0, 10);
  // A leg after a stop may leave on the day after its flight began.
  const legs = [addDays(date, -1), date].flatMap((day) => flightOn(String(number), day)?.segments[0]!.legs ?? []);
  return legs
    .filter((leg) => leg.from === origin && leg.to === destination && designator(leg).departure.startsWith(date))
    .map((leg) => ({ legKey: leg.key, legDetails: legDetails(leg) }));
}

/** Flights by route or number, and the live status of each leg. */
export const tripInformation: Service = {
  path: 'gateway/digital-api/external/api',
  listsErrors: true,
  operations: {
    tripInformationSimplev2: { tripInformationSimplev2 },
    tripInformationStatusv2Batch: { tripInformationStatusv2 },
    tripInformationByLegSimplev2Batch: { tripInformationByLegSimplev2 },
  },
};
