import { isNormalSegment } from '../../core/model/booking/booking-predicates';
import type { FlightStatusResult, LegStatuses } from '../../core/model/flights/flight-status';

const timesAndGates = (result: FlightStatusResult) => [
  result.actualDepartureDateTimes,
  result.estimatedDepartureDateTimes,
  result.actualArrivalDateTimes,
  result.estimatedArrivalDateTimes,
  result.actualDepartureGates,
  result.estimatedDepartureGates,
  result.actualArrivalGates,
  result.estimatedArrivalGates,
];

/**
 * Whether an answer says nothing about a leg whose times or gates were known. An answer without times is complete: a cancelled flight has
 * none, and a late one may lose its gate.
 */
export function lacksKnownLeg(known: FlightStatusResult, answer: LegStatuses) {
  const legs = known.journey.segments.filter(isNormalSegment).flatMap((segment) => segment.legs);
  return legs.some(({ legKey }) => !answer[legKey]?.operationDetails && timesAndGates(known).some((byLeg) => byLeg[legKey]));
}
