/*
 * Classifies an itinerary by its number of journeys first, and compares airports only if there are
 * exactly two.
 */
import type { Designator } from '../booking/booking';

/** The shape of an itinerary, as receipts print it. */
export enum TripType {
  RoundTrip = 'Round Trip',
  OneWay = 'One Way',
  MultiCity = 'Multi-City',
  OpenJaw = 'Open-Jaw',
  Unknown = 'Unknown',
}

export function getTripType({ journeys }: { journeys: readonly { designator: Pick<Designator, 'origin' | 'destination'> }[] }) {
  const [out, back] = journeys;
  if (!out) return TripType.Unknown;
  if (!back) return TripType.OneWay;
  if (journeys.length > 2) return TripType.MultiCity;
  // Two journeys must end where they began: DEN-TPA with MCO-DEN is an open jaw, DEN-TPA with
  // TPA-MCO is unknown.
  if (out.designator.origin !== back.designator.destination) return TripType.Unknown;
  return out.designator.destination === back.designator.origin ? TripType.RoundTrip : TripType.OpenJaw;
}
