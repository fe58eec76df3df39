import { THRU_STOP_TERM } from '../../core/config/shared-texts';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';

/** Journeys under one heading. */
export interface FlightStatusResultGroup {
  id: 'directFlights' | 'zuvedIdovFlights' | 'connectingFlights' | 'nextTripFlights' | 'recentSearches';
  /** The heading. */
  notification: string;
  flights: readonly FlightStatusResult[];
  /** When older statuses were read, by the first journey that each time applies to. New results need none. */
  readAt?: ReadonlyMap<FlightStatusResult, string>;
}

const heading = (count: number, kind: string) => `${count} ${kind} Flight${count === 1 ? '' : 's'}`;

/** Groups the results of a search: without a stop, with a stop but no change of planes, and with a change. */
export function parseFlightStatusResults(results: readonly FlightStatusResult[]): FlightStatusResultGroup[] {
  const [direct, through, connecting]: [FlightStatusResult[], FlightStatusResult[], FlightStatusResult[]] = [[], [], []];
  for (const result of results) {
    const [segment, ...others] = result.journey.segments;
    if (!segment || others.length) connecting.push(result);
    else if (segment.legs.length > 1) through.push(result);
    else direct.push(result);
  }
  return [
    { id: 'directFlights', notification: heading(direct.length, 'Non-Stop'), flights: direct },
    { id: 'zuvedIdovFlights', notification: heading(through.length, THRU_STOP_TERM), flights: through },
    { id: 'connectingFlights', notification: heading(connecting.length, 'Connecting'), flights: connecting },
  ];
}

export function isSameDayAndRoute({ journey: { designator } }: FlightStatusResult, other: FlightStatusResult | undefined) {
  const { origin, destination, departure } = other?.journey.designator ?? {};
  return (
    designator.origin === origin && designator.destination === destination && designator.departure.slice(0, 10) === departure?.slice(0, 10)
  );
}
