import type { Journey } from '../booking/booking';

/** The first guest's bundle, else the fare's product class. */
export const getJourneyFareType = ({ segments }: Journey) =>
  segments[0]?.passengerSegment[0]?.value.bundleCode || segments[0]?.fares?.[0]?.productClass;

/** The better of a trip's two fare types. The better the bundle, the earlier its code comes in the alphabet. */
export function calculateGreatestFareType(
  journeys: readonly (Journey | null | undefined)[],
  fareTypes: readonly (string | null | undefined)[],
) {
  const [out, back] = journeys;
  if (out && back) return fareTypes.filter(Boolean).sort()[0];
  return back ? fareTypes[1] : fareTypes[0];
}
