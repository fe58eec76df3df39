import { ADULT_PAX_TYPES, PAXTypes } from '../../model/booking/booking-codes';
import type { AvailabilityRequest } from '../../model/flights/availability-request';

/** The number of guests of each type in a search. */
export function countSearchedGuests({ passengers: { types }, infantCount = 0 }: Pick<AvailabilityRequest, 'passengers' | 'infantCount'>) {
  const countOf = (...codes: readonly string[]) => types.reduce((sum, { type, count }) => sum + (codes.includes(type) ? count : 0), 0);
  return { adult_passengers: countOf(...ADULT_PAX_TYPES), child_passengers: countOf(PAXTypes.CHD), infant_passengers: infantCount };
}
