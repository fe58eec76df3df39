import {
  getFlightDurationsFromJourney,
  getLayoverTimesFromJourney,
  getThruWaitTimesFromSegment,
} from '../../core/flight-status/flight-durations';
import type { Segment } from '../../core/model/booking/booking';
import { formatFlightDesignator } from '../../core/model/flights/flight-number';
import type { FlightStatusResult, StatusPack } from '../../core/model/flights/flight-status';
import type { StationInformationMap } from '../../core/model/resources';
import { dateOf } from '../../core/model/time/calendar-day';
import { formatDateTime } from '../../core/model/time/station-time';
import { CarrierCodesMap } from '../../core/navigation/carrier-codes';
import type { FlightStatusBadgeInfo } from '../../widgets/journey/flight-status-badge';
import { buildFlightStatusBadgeInfo } from './badge-info';
import { percentComplete } from './flight-progress';

/** One flight as its status card shows it. */
export interface FlightStatusSegmentView {
  segmentKey: string;
  flightNumber: string;
  /** The day of the flight, in the format of searches. */
  flightDate: string;
  badgeInfo: FlightStatusBadgeInfo;
  statusPack: StatusPack | undefined;
  /** The operating carrier, if it is another one. */
  operatedBy: string | undefined;
  origin: string;
  destination: string;
  fullDestination: string;
  duration: string;
  /** Whether the plane stops with its guests on board. */
  isTavroThrough: boolean;
  /** The time on the ground after each leg but the last, by leg key. */
  tavroThroughDurations: Partial<Record<string, string>>;
  /** Where each leg ends, by leg key. */
  tavroThroughStops: Partial<Record<string, string>>;
  departureTime: string;
  departureDate: string;
  /** Whether the flight leaves on another day than the journey's scheduled start. */
  showDepartureDate: boolean;
  arrivalTime: string;
  arrivalDate: string;
  showArrivalDate: boolean;
  scheduledDepartureTime: string;
  scheduledDepartureDate: string;
  /** Whether the current time is on another day than the scheduled one. */
  showScheduledDepartureDate: boolean;
  scheduledArrivalTime: string;
  scheduledArrivalDate: string;
  showScheduledArrivalDate: boolean;
  percentComplete: number;
}

export interface FlightStatusView {
  segments: FlightStatusSegmentView[];
  /** The time for changing planes after each segment but the last, by segment key. */
  connectingDurations: Partial<Record<string, string>>;
}

const timeOf = (time: string | undefined) => formatDateTime(time, 'h:mm a');
const dayOf = (time: string | undefined) => formatDateTime(time, 'MMM D');

export function flightStatusView(result: FlightStatusResult, stations: StationInformationMap, now: number): FlightStatusView {
  const { journey } = result;
  const durations = getFlightDurationsFromJourney(journey, true, result);
  const firstDay = dayOf(journey.designator.departure);
  return {
    segments: journey.segments.map((segment) => ({
      ...timesOf(segment, result, firstDay),
      segmentKey: segment.segmentKey,
      flightNumber: formatFlightDesignator(segment.identifier),
      flightDate: dateOf(segment.designator.departure),
      badgeInfo: buildFlightStatusBadgeInfo(result, segment.segmentKey, now),
      statusPack: result.statusPacks[segment.segmentKey],
      operatedBy: CarrierCodesMap[segment.identifier?.carrierCode ?? ''],
      origin: segment.designator.origin,
      destination: segment.designator.destination,
      fullDestination: stations[segment.designator.destination]?.locationName ?? segment.designator.destination,
      duration: durations[segment.segmentKey] ?? '',
      isTavroThrough: segment.legs.length > 1,
      tavroThroughDurations: getThruWaitTimesFromSegment(segment, true, result),
      tavroThroughStops: Object.fromEntries(segment.legs.map(({ legKey, designator }) => [legKey, designator.destination])),
      percentComplete: percentComplete(segment, result, now),
    })),
    connectingDurations: getLayoverTimesFromJourney(journey, true, result),
  };
}

function timesOf({ legs }: Segment, result: FlightStatusResult, firstDay: string) {
  const [first, last] = [legs[0]?.legKey ?? '', legs.at(-1)?.legKey ?? ''];
  const departure = result.departureDisplayTimes[first]?.time;
  const arrival = result.arrivalDisplayTimes[last]?.time;
  const scheduledDeparture = result.scheduledDepartureDateTimes[first];
  const scheduledArrival = result.scheduledArrivalDateTimes[last];
  return {
    departureTime: timeOf(departure),
    departureDate: dayOf(departure),
    showDepartureDate: dayOf(departure) !== firstDay,
    arrivalTime: timeOf(arrival),
    arrivalDate: dayOf(arrival),
    showArrivalDate: dayOf(arrival) !== firstDay,
    scheduledDepartureTime: timeOf(scheduledDeparture),
    scheduledDepartureDate: dayOf(scheduledDeparture),
    showScheduledDepartureDate: dayOf(scheduledDeparture) !== dayOf(departure),
    scheduledArrivalTime: timeOf(scheduledArrival),
    scheduledArrivalDate: dayOf(scheduledArrival),
    showScheduledArrivalDate: dayOf(scheduledArrival) !== dayOf(arrival),
  };
}
