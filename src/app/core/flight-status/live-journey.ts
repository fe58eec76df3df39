import type { Journey, Leg, Segment } from '../model/booking/booking';
import type { FlightStatusResult, LegStatuses, TripStatus } from '../model/flights/flight-status';
import { findTimeVariant } from '../model/flights/journey-times';
import { localTimeToUtc } from '../model/time/local-time-to-utc';
import { getDisplayGate, getDisplayTime } from './display-times';

/** How many minutes before departure a flight boards, and how many before it the gate closes. */
const boardingLead = ({ international }: Segment) => (international ? 45 : 30);
const GATE_CLOSED_LEAD = 15;

/** Aircraft report their times to the second. A flight that left in its minute isn't late. */
const toMinute = (time: string | null | undefined) => time?.replace(/:\d\d$/, ':00') || '';

/** The known times and gates at both ends of a leg. Unknown ones are empty. */
function readEnds({ designator }: Leg, status: TripStatus | undefined) {
  const times = status?.operationDetails?.tripOperationTimes;
  const [from, to] = [status?.originDetails?.gate, status?.destinationDetails?.gate];
  return {
    departure: {
      scheduled: times?.departureTimes?.scheduled || designator.departure,
      estimated: toMinute(times?.departureTimes?.estimated),
      actual: toMinute(times?.offBlockTime),
      estimatedGate: from?.estimatedGate || '',
      actualGate: from?.actualGate || '',
    },
    arrival: {
      scheduled: times?.scheduledArrivalTime || designator.arrival,
      estimated: toMinute(times?.onBlockTimes?.estimated),
      actual: toMinute(times?.onBlockTimes?.actual),
      estimatedGate: to?.estimatedGate || '',
      actualGate: to?.actualGate || '',
    },
  };
}

/** The leg with its current UTC times, aircraft and status. */
function liveLeg(leg: Leg, status: TripStatus | undefined): Leg {
  const { departure, arrival } = readEnds(leg, status);
  const [departureTimeVariant, arrivalTimeVariant] = [findTimeVariant(leg, true), findTimeVariant(leg, false)];
  // If a station's time zone isn't known, its UTC times stay empty. Reading its local times as UTC would distort every duration.
  const instantOf = (time: string, variant: number | undefined) => (variant === undefined ? '' : localTimeToUtc(time, variant));
  const details = status?.operationDetails;
  const live = {
    departureTimeUtc: instantOf(departure.scheduled, departureTimeVariant),
    arrivalTimeUtc: instantOf(arrival.scheduled, arrivalTimeVariant),
    departureTimeVariant,
    arrivalTimeVariant,
    equipmentType: details?.equipmentType,
    equipmentTypeSuffix: details?.equipmentTypeSuffix,
    operatingCarrier: details?.equipmentTypeSuffix?.slice(0, 2),
    status: details?.status ?? leg.legInfo?.status,
  };
  // Listing the live fields first keeps their order when a result is built again from its own journey.
  return { ...leg, legInfo: { ...live, ...leg.legInfo, ...live } };
}

/** A journey with all known times and gates of its legs, but no status yet. */
export function readLiveJourney(journey: Journey, statuses: LegStatuses): FlightStatusResult {
  const ends = journey.segments.flatMap((segment) =>
    segment.legs.map((leg) => ({ legKey: leg.legKey, segment, ...readEnds(leg, statuses[leg.legKey]) })),
  );
  const byLeg = <T>(read: (leg: (typeof ends)[number]) => T) => Object.fromEntries(ends.map((leg) => [leg.legKey, read(leg)]));
  const segments = journey.segments.map((segment) => ({
    ...segment,
    legs: segment.legs.map((leg) => liveLeg(leg, statuses[leg.legKey])),
  }));
  return {
    journey: { ...journey, segments },
    scheduledDepartureDateTimes: byLeg(({ departure }) => departure.scheduled),
    scheduledArrivalDateTimes: byLeg(({ arrival }) => arrival.scheduled),
    estimatedDepartureDateTimes: byLeg(({ departure }) => departure.estimated),
    estimatedArrivalDateTimes: byLeg(({ arrival }) => arrival.estimated),
    actualDepartureDateTimes: byLeg(({ departure }) => departure.actual),
    actualArrivalDateTimes: byLeg(({ arrival }) => arrival.actual),
    estimatedDepartureGates: byLeg(({ departure }) => departure.estimatedGate),
    estimatedArrivalGates: byLeg(({ arrival }) => arrival.estimatedGate),
    actualDepartureGates: byLeg(({ departure }) => departure.actualGate),
    actualArrivalGates: byLeg(({ arrival }) => arrival.actualGate),
    // The actual departure doesn't change these two.
    boardingDisplayTimes: byLeg(({ departure, segment }) =>
      getDisplayTime('', departure.estimated, departure.scheduled, -boardingLead(segment)),
    ),
    gateClosedDisplayTimes: byLeg(({ departure }) => getDisplayTime('', departure.estimated, departure.scheduled, -GATE_CLOSED_LEAD)),
    departureDisplayTimes: byLeg(({ departure }) => getDisplayTime(departure.actual, departure.estimated, departure.scheduled)),
    arrivalDisplayTimes: byLeg(({ arrival }) => getDisplayTime(arrival.actual, arrival.estimated, arrival.scheduled)),
    departureDisplayGates: byLeg(({ departure }) => getDisplayGate(departure.actualGate, departure.estimatedGate)),
    arrivalDisplayGates: byLeg(({ arrival }) => getDisplayGate(arrival.actualGate, arrival.estimatedGate)),
    statusPacks: {},
    delays: {},
    early: {},
  };
}
