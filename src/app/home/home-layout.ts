import type { FlightStatusResult } from '../core/model/flights/flight-status';
import { FlightStatus } from '../core/model/flights/flight-status';
import { nextTripDepartureIsMoreThan96HoursAway } from '../flight-status/next-trip/departure-windows';

/** What the home page's experiment leaves of the page for whom it isn't their next trip that counts. */
export interface HomeLayout {
  /** Newer looks of card and bands. */
  isActive: boolean;
  /** The search that takes the place of a next trip: over a picture that moves, or under a heading. */
  search: 'media' | 'heading' | null;
  /** The greeting as a card of its own. */
  hasWelcome: boolean;
}

export function homeLayout(variant: unknown): HomeLayout {
  const search = variant === 1 ? 'media' : variant === 2 ? 'heading' : null;
  return { isActive: !!variant, search, hasWelcome: !search };
}

/** The flights to show at the top of the page: none before the last four days, and none that is over. */
export function segmentsToShow(result: FlightStatusResult | undefined, now: number) {
  if (!result || nextTripDepartureIsMoreThan96HoursAway(result, now)) return [];
  return result.journey.segments.filter(({ segmentKey }) => result.statusPacks[segmentKey]?.status !== FlightStatus.Past);
}
