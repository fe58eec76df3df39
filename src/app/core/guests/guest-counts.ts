import type { Profile } from '../model/account';
import type { Booking } from '../model/booking/booking';
import { ADULT_PAX_TYPES, PAXTypes } from '../model/booking/booking-codes';
import { countPassengerTypes } from '../model/booking/booking-predicates';
import type { AvailabilityRequest, PaxTypeCriteria } from '../model/flights/availability-request';
import type { DateLike } from '../model/time/calendar-day';
import { filterCompanionsByPaxType } from './companions';

/** Counts guests by type. A type without guests has no entry. */
export const getPaxFromBooking = (booking: Booking | null | undefined) => countPassengerTypes(booking?.passengers);

/** Recounts a search's adults and children by the age that the chosen companions will have on the given day. */
export function getPaxCounts(
  { passengers: { types }, infantCount }: Pick<AvailabilityRequest, 'passengers' | 'infantCount'>,
  companions: readonly Profile[] | null | undefined,
  day: DateLike,
) {
  const countOf = (...codes: readonly string[]) => types.reduce((sum, { type, count }) => sum + (codes.includes(type) ? count : 0), 0);
  const total = types.reduce((sum, { count }) => sum + count, 0);
  const [adults, children] = [countOf(...ADULT_PAX_TYPES), countOf(PAXTypes.CHD)];
  const { adultCompanions, childCompanions, infantCompanions } = filterCompanionsByPaxType(companions, day);
  let adultCount = Math.max(adults, adultCompanions.length);
  let childCount = Math.max(children, childCompanions.length + infantCompanions.length);
  // A companion whose age adds one to a group leaves the other group. If both groups have grown, both counts stay.
  if (adultCount + childCount !== total) {
    if (childCount === children) childCount = Math.max(children - (adultCount - adults), 0);
    else if (adultCount === adults) adultCount = Math.max(adults - (childCount - children), 0);
  }
  return { adultCount, childCount, infantCount };
}

/** Counts the adults who travel with a child separately, because they are sold as a type of their own. */
export function getConvertedPaxTypeCounts<T extends { adultCount?: number | null; childCount?: number | null }>(counts: T) {
  const adults = counts.adultCount ?? 0;
  const children = counts.childCount ?? 0;
  // An only child may travel with two adults.
  const adultWithChildCount = Math.min(adults, children === 1 ? 2 : children);
  return { ...counts, adultCount: adults - adultWithChildCount, adultWithChildCount };
}

export const getPassengerSearchCriteria = (adultCount: number, adultWithChildCount: number, childCount: number): PaxTypeCriteria['types'] =>
  [
    { count: adultWithChildCount, type: PAXTypes.ADC },
    { count: adultCount, type: PAXTypes.ADT },
    { count: childCount, type: PAXTypes.CHD },
  ].filter(({ count }) => count > 0);
