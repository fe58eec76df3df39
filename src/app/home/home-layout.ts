import type { FlightStatusResult } from '../core/model/flights/flight-status';
import { FlightStatus } from '../core/model/flights/flight-status';
import { nextTripDepartureIsMoreThan96HoursAway } from '../flight-status/next-trip/departure-windows';

/** What the home page shows in each variant of its experiment, apart from the next trip. */
export interface HomeLayout {
  /** The newer design of the heading and the trip card. */
  isActive: boolean;
  /** The search that replaces a missing next trip: over a film, or under a heading. */
  search: 'media' | 'heading' | null;
  /** Whether the greeting has a card of its own. */
  hasWelcome: boolean;
}

export function homeLayout(variant: unknown): HomeLayout {
  const search = variant === 1 ? 'media' : variant === 2 ? 'heading' : null;
  return { isActive: !!variant, search, hasWelcome: !search };
}

/** The flights to show at the top of the page: only within four days of the departure, and without those that are over. */
export function segmentsToShow(result: FlightStatusResult | undefined, now: number) {
  if (!result || nextTripDepartureIsMoreThan96HoursAway(result, now)) return [];
  return result.journey.segments.filter(({ segmentKey }) => result.statusPacks[segmentKey]?.status !== FlightStatus.Past);
}
