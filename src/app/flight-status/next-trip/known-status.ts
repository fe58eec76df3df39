import { isNormalSegment } from '../../core/model/booking/booking-predicates';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';

type ByLeg = Partial<Record<string, string>>;

/** An actual time counts in place of the estimated one, and so does an actual gate. */
const knownOf = (result: FlightStatusResult): (readonly [ByLeg, ByLeg])[] => [
  [result.actualDepartureDateTimes, result.estimatedDepartureDateTimes],
  [result.actualArrivalDateTimes, result.estimatedArrivalDateTimes],
  [result.actualDepartureGates, result.estimatedDepartureGates],
  [result.actualArrivalGates, result.estimatedArrivalGates],
];

/**
 * Whether a newer status lacks a time or gate that was known before. The airline has then said nothing about that leg.
 */
export function forgetsWhatWasKnown(before: FlightStatusResult, after: FlightStatusResult) {
  const legs = after.journey.segments.filter(isNormalSegment).flatMap((segment) => segment.legs);
  const afterwards = knownOf(after);
  return legs.some(({ legKey }) =>
    knownOf(before).some((known, i) => known.some((each) => each[legKey]) && !afterwards[i]!.some((each) => each[legKey])),
  );
}
