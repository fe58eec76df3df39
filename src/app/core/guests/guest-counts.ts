import type { Profile } from '../model/account';
import type { Booking } from '../model/booking/booking';
import { ADULT_PAX_TYPES, PAXTypes } from '../model/booking/booking-codes';
import { countPassengerTypes } from '../model/booking/booking-predicates';
import type { AvailabilityRequest, PaxTypeCriteria } from '../model/flights/availability-request';
import type { DateLike } from '../model/time/calendar-day';
import { filterCompanionsByPaxType } from './companions';

/** By guest type; a type without guests has no entry. */
export const getPaxFromBooking = (booking: Booking | null | undefined) => countPassengerTypes(booking?.passengers);

/** How many adults and children a search is for once the chosen companions have the age that they will have on that day. */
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
  // One who has changed groups leaves the other; when both have grown, both stand.
  if (adultCount + childCount !== total) {
    if (childCount === children) childCount = Math.max(children - (adultCount - adults), 0);
    else if (adultCount === adults) adultCount = Math.max(adults - (childCount - children), 0);
  }
  return { adultCount, childCount, infantCount };
}

/** Tells the adults who travel with a child from the others: they are sold under a type of their own. */
export function getConvertedPaxTypeCounts<T extends { adultCount?: number | null; childCount?: number | null }>(counts: T) {
  const adults = counts.adultCount ?? 0;
  const children = counts.childCount ?? 0;
  // An only child may travel with two.
  const adultWithChildCount = Math.min(adults, children === 1 ? 2 : children);
  return { ...counts, adultCount: adults - adultWithChildCount, adultWithChildCount };
}

export const getPassengerSearchCriteria = (adultCount: number, adultWithChildCount: number, childCount: number): PaxTypeCriteria['types'] =>
  [
    { count: adultWithChildCount, type: PAXTypes.ADC },
    { count: adultCount, type: PAXTypes.ADT },
    { count: childCount, type: PAXTypes.CHD },
  ].filter(({ count }) => count > 0);
