import type { Booking, Journey, Segment } from '../../core/model/booking/booking';

/** What guests of an oversold flight would give up: a journey, or one flight of it. */
export type GivenUpFlight = Journey | Segment;

/** As the addresses of the bid's pages name it. */
export interface FlightKeys {
  journeyKey?: string;
  /** Where one flight of the journey is meant. */
  segmentKey?: string;
}

export const isJourney = (flight: GivenUpFlight | undefined): flight is Journey => !!flight && 'segments' in flight;

export const keyOf = (flight: GivenUpFlight) => (isJourney(flight) ? flight.journeyKey : flight.segmentKey);

export const legKeysOf = (flight: GivenUpFlight) =>
  (isJourney(flight) ? flight.segments : [flight]).flatMap(({ legs }) => legs.map(({ legKey }) => legKey ?? ''));

/** Without such a segment the whole journey is meant. */
export function findFlight({ journeys }: Booking, { journeyKey, segmentKey }: FlightKeys): GivenUpFlight | undefined {
  const journey = journeys.find((each) => each.journeyKey === journeyKey);
  return journey?.segments.find((segment) => segment.segmentKey === segmentKey) ?? journey;
}
