import type { AvailabilityRequest } from '../../model/availability-request';
import { ADULT_PAX_TYPES, PAXTypes } from '../../model/booking-codes';

/** For how many guests flights are searched. */
export function countSearchedGuests({ passengers: { types }, infantCount = 0 }: Pick<AvailabilityRequest, 'passengers' | 'infantCount'>) {
  const countOf = (...codes: readonly string[]) => types.reduce((sum, { type, count }) => sum + (codes.includes(type) ? count : 0), 0);
  return { adult_passengers: countOf(...ADULT_PAX_TYPES), child_passengers: countOf(PAXTypes.CHD), infant_passengers: infantCount };
}
