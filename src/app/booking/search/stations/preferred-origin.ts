import type { User } from '../../../core/model/account';
import type { PrimaryResources, Station } from '../../../core/model/resources';
import { getDestinationsForOrigin, getStationsByStationCodes } from '../../../core/stations/station-helper';

/** The member's preferred airport, unless we don't fly from there to the destination that is already chosen. */
export function preferredOrigin(
  user: User | null | undefined,
  resources: PrimaryResources | null | undefined,
  destination: Station | null | undefined,
): Station | undefined {
  const code = user?.profile.preferredOrigin;
  const [preferred] = code ? getStationsByStationCodes(resources, [code]) : [];
  if (!preferred || !resources || !destination) return preferred;
  return getDestinationsForOrigin(preferred.stationCode, resources).includes(destination) ? preferred : undefined;
}
