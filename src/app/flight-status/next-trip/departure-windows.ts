/*
 * Compares the hours from `now` to the departure of the journey's first leg with fixed limits.
 */
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { getTimeVariant } from '../../core/model/flights/journey-times';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';
import { HOUR } from '../../core/model/time/time-lengths';

/**
 * A past departure gives negative hours, so it counts as within 24 and 48 hours. An unreadable one
 * gives NaN, which makes all three answers false.
 */
function hoursToDeparture({ journey, departureDisplayTimes }: FlightStatusResult, now: number) {
  const leg = journey.segments[0]?.legs[0];
  const departure = localTimeToUtc(departureDisplayTimes[leg?.legKey ?? '']?.time, getTimeVariant(leg, true));
  return (Date.parse(departure) - now) / HOUR;
}

// These answers change over time without new data, so ask again as time passes.

export const nextTripDepartureIsWithin24Hours = (result: FlightStatusResult, now: number) => hoursToDeparture(result, now) < 24;

export const nextTripDepartureIsWithin48Hours = (result: FlightStatusResult, now: number) => hoursToDeparture(result, now) < 48;

/**
 * At exactly 96 hours this is still false, as the limit itself is excluded.
 */
export const nextTripDepartureIsMoreThan96HoursAway = (result: FlightStatusResult, now: number) => hoursToDeparture(result, now) > 96;
