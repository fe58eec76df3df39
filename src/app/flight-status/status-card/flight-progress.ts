import type { Segment } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { getTimeVariant } from '../../core/model/flights/journey-times';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';

/** How far the plane has come, from 0 to 1. A plane on the ground at a stop counts as not under way. */
export function percentComplete({ segmentKey, legs }: Segment, result: FlightStatusResult, now: number) {
  const status = result.statusPacks[segmentKey]?.status;
  // A cancelled flight still has its times, but nothing flies.
  if (status === FlightStatus.Cancelled) return 0;
  let progress = status === FlightStatus.Past ? 1 : 0;
  legs.forEach((leg, i) => {
    const departure = Date.parse(localTimeToUtc(result.departureDisplayTimes[leg.legKey]?.time, getTimeVariant(leg, true)));
    const arrival = Date.parse(localTimeToUtc(result.arrivalDisplayTimes[leg.legKey]?.time, getTimeVariant(leg, false)));
    if (departure < now && now < arrival) progress = (i + (now - departure) / (arrival - departure)) / legs.length;
  });
  return progress;
}
