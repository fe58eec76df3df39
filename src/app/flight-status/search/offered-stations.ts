import type { PrimaryResources, Station } from '../../core/model/resources';
import { getDestinationsForOrigin, getOriginsForDestination, sortStations } from '../../core/stations/station-helper';

/** The stations to choose from at one end of a route, by city: those with flights to or from the other end, and always the chosen one. */
export function offeredStations(
  resources: PrimaryResources | null | undefined,
  end: 'origin' | 'destination',
  route: { origin: string; destination: string },
) {
  if (!resources) return [];
  const all = resources.stations.values;
  const served = end === 'origin' ? getOriginsForDestination : getDestinationsForOrigin;
  const other = route[end === 'origin' ? 'destination' : 'origin'];
  const offered = other ? served(other, resources) : all;
  const chosen = all.filter(({ stationCode }) => stationCode === route[end]);
  return sortStations([...new Set<Station>([...offered, ...chosen])]);
}
