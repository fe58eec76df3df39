import type { Availability } from './availability';

/** All journeys that a search found, outbound first. A day without flights may come without a list. */
export const journeysOf = (availability: Pick<Availability, 'results'> | null | undefined) =>
  (availability?.results ?? []).flatMap(({ trips }) =>
    trips.flatMap(({ journeysAvailableByMarket }) => journeysAvailableByMarket.journey ?? []),
  );
