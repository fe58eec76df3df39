/*
 * Turns a flight's status into display texts for the departure, the stops between legs and the
 * arrival. `stopRecords` takes the legs of the first segment and builds each record from
 * `describe` for the place and `times` for clock and calendar, then adds the label and the
 * terminal, gate or waiting time. The scheduled departure day of the first leg is the reference
 * for `redEyeDate` at every station.
 */
import { getThruWaitTimesFromJourney } from '../../core/flight-status/flight-durations';
import type { Leg } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import type { StationInformation, StationInformationMap } from '../../core/model/resources';
import { dateOf } from '../../core/model/time/calendar-day';
import { formatDateTime } from '../../core/model/time/station-time';
import { formatTerminal } from './format-terminal';

/** One station of a flight, as its card shows it. */
export interface StopRecord {
  /** Name and code of the airport. */
  airportText: string;
  cityText: string;
  cancelled: boolean;
  timeLabel: string;
  /** The day of the current time, if it isn't the day on which the flight was scheduled to leave. */
  redEyeDate: string;
  updatedTime: string;
  scheduledTime: string;
  /** The scheduled day, if the current time is on another one. */
  scheduledDate: string;
  terminal?: string;
  gate?: string;
  /** How long the plane stays before it continues with its guests. */
  waitTime?: string;
}

export interface StopRecords {
  departure: StopRecord;
  /** The stops between the legs. */
  stops: StopRecord[];
  arrival: StopRecord;
}

const inBrackets = (time: string | undefined) => `(${formatDateTime(time, 'MMM D')})`;

/**
 * A leg without a status pack counts as not cancelled, since undefined doesn't equal the status.
 */
export const isCancelled = (result: FlightStatusResult, legKey: string) => result.statusPacks[legKey]?.status === FlightStatus.Cancelled;

/** All stations of a flight with one number. */
export function stopRecords(result: FlightStatusResult, stations: StationInformationMap): StopRecords {
  const { journey } = result;
  // The journey must have a segment with at least one leg; without it, the reads below throw.
  const legs = journey.segments[0]!.legs;
  const [first, last] = [legs[0]!, legs.at(-1)!];
  const waits = getThruWaitTimesFromJourney(journey, true, result);
  const firstDay = dateOf(result.scheduledDepartureDateTimes[first.legKey]);
  // Shared by the stops and the final arrival, so both take their times and cancellation from the
  // leg that lands there. An actual arrival time turns the label to "Arrived".
  const arrivalAt = (leg: Leg, station: StationInformation | undefined) => ({
    ...describe(station, isCancelled(result, leg.legKey)),
    ...times(
      result.arrivalDisplayTimes[leg.legKey]?.time,
      result.scheduledArrivalDateTimes[leg.legKey],
      firstDay,
      isCancelled(result, leg.legKey),
    ),
    timeLabel: result.actualArrivalDateTimes[leg.legKey] ? 'Arrived' : 'Arriving',
  });
  // Each leg but the last ends at a stop. For legs DEN-TPA and TPA-MIA, TPA is the stop and MIA
  // the arrival; a nonstop flight has an empty `stops`.
  return {
    departure: {
      ...describe(stations[journey.designator.origin], isCancelled(result, first.legKey)),
      ...times(
        result.departureDisplayTimes[first.legKey]?.time,
        result.scheduledDepartureDateTimes[first.legKey],
        firstDay,
        isCancelled(result, first.legKey),
      ),
      timeLabel: result.actualDepartureDateTimes[first.legKey] ? 'Departed' : 'Departing',
      terminal: formatTerminal(first.legInfo?.departureTerminal),
      gate: result.departureDisplayGates[first.legKey]?.gate,
    },
    stops: legs.slice(0, -1).map((leg) => ({ ...arrivalAt(leg, stations[leg.designator.destination]), waitTime: waits[leg.legKey] })),
    arrival: {
      ...arrivalAt(last, stations[journey.designator.destination]),
      terminal: formatTerminal(last.legInfo?.arrivalTerminal),
      gate: result.arrivalDisplayGates[last.legKey]?.gate,
    },
  };
}

const describe = (station: StationInformation | undefined, cancelled: boolean) => ({
  airportText: station ? `${station.stationName ?? ''} (${station.iataStationCode})` : '',
  cityText: station?.locationName ?? '',
  cancelled,
});

/**
 * A first departure moved from May 1, 10:00 pm to May 2, 1:10 am gets the `redEyeDate` "(May 2)",
 * the `updatedTime` "1:10 am" and the `scheduledDate` "(May 1)". If it is cancelled, the first is
 * empty and the second a dash.
 */
const times = (shown: string | undefined, scheduled: string | undefined, firstDay: string | undefined, cancelled: boolean) => ({
  redEyeDate: dateOf(shown) !== firstDay && !cancelled ? inBrackets(shown) : '',
  updatedTime: cancelled ? '-' : formatDateTime(shown, 'h:mm a'),
  scheduledTime: formatDateTime(scheduled, 'h:mm a'),
  scheduledDate: dateOf(shown) === dateOf(scheduled) ? '' : inBrackets(scheduled),
});
