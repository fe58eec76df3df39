import type { Booking, Journey, Segment } from '../../core/model/booking/booking';

/** The flight that guests would give up: a whole journey, or one segment of it. */
export type GivenUpFlight = Journey | Segment;

/** The keys that identify the flight in the addresses of the bid's pages. */
export interface FlightKeys {
  journeyKey?: string;
  /** Only for a single segment of the journey. */
  segmentKey?: string;
}

export const isJourney = (flight: GivenUpFlight | undefined): flight is Journey => !!flight && 'segments' in flight;

export const flightKeyOf = (flight: GivenUpFlight) => (isJourney(flight) ? flight.journeyKey : flight.segmentKey);

export const legKeysOf = (flight: GivenUpFlight) =>
  (isJourney(flight) ? flight.segments : [flight]).flatMap(({ legs }) => legs.map(({ legKey }) => legKey ?? ''));

/** Returns the whole journey if it has no such segment. */
export function findFlight({ journeys }: Booking, { journeyKey, segmentKey }: FlightKeys): GivenUpFlight | undefined {
  const journey = journeys.find((each) => each.journeyKey === journeyKey);
  return journey?.segments.find((segment) => segment.segmentKey === segmentKey) ?? journey;
}
