import { getConvertedPaxTypeCounts, getPassengerSearchCriteria, getPaxCounts } from '../../../core/guests/guest-counts';
import { tickedCompanions, tickedInfants } from '../../../core/guests/ticked-companions';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import type { GuestCounts, TripDays } from './guest-selection';
import { fitCompanions, moveToDays } from './guest-selection';

type Days = Pick<AvailabilityRequest, 'beginDate' | 'endDate'>;

export const tripDaysOf = ({ beginDate, endDate }: Days): TripDays => ({ first: beginDate, last: endDate || beginDate });

function guestCountsOf(search: AvailabilityRequest): GuestCounts {
  const { infantCount = 0, ...seated } = getPaxCounts(search, null, null);
  return { ...seated, infantCount };
}

/** Everybody whom the member has ticked for the trip, including lap infants. */
export function allTicked() {
  const companions = tickedCompanions() ?? [];
  return [...companions, ...tickedInfants().filter((infant) => !companions.some(({ id }) => id === infant.id))];
}

/** The search's guests, with the ticked companions among them. A link may have led to a search for other guests than those ticked. */
export const guestsOfSearch = (search: AvailabilityRequest) =>
  fitCompanions({ guestCounts: guestCountsOf(search), selectedCompanions: allTicked() }, tripDaysOf(search));

/**
 * The search on other days, with the ticked companions counted by their ages on them. Null if a lap infant would be left without an adult.
 */
export function moveSearch(search: AvailabilityRequest, { beginDate, endDate }: Days): AvailabilityRequest | null {
  const [from, to] = [tripDaysOf(search), tripDaysOf({ beginDate, endDate })];
  const moved = moveToDays(guestsOfSearch(search), from, to);
  if (moved.isShortOfAdults) return null;
  const { infantCount } = moved.selection.guestCounts;
  const { adultCount, adultWithChildCount, childCount } = getConvertedPaxTypeCounts(moved.selection.guestCounts);
  const types = getPassengerSearchCriteria(adultCount, adultWithChildCount, childCount);
  return { ...search, beginDate, endDate, infantCount, passengers: { ...search.passengers, types } };
}
