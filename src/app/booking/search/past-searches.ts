import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { dayOf } from '../../core/model/time/calendar-day';

/** A recent search that the traveller can repeat. */
export interface PastSearchEntry {
  search: AvailabilityRequest;
  /** Includes lap infants. */
  passengerTotal: number;
}

const PAST_SEARCHES_LIMIT = 3;

/** The day ("YYYY-MM-DD") at a station. */
type TodayAt = (stationCode: string) => string;

/** Adds the search before the past ones, without duplicates. */
export function addPastSearch(past: readonly AvailabilityRequest[], search: AvailabilityRequest, todayAt: TodayAt) {
  const others = past.filter((each) => !isSameSearch(refreshStaleSearchDates(each, todayAt), search));
  return [search, ...others].slice(0, PAST_SEARCHES_LIMIT);
}

export const toPastSearchEntries = (past: readonly AvailabilityRequest[], todayAt: TodayAt): PastSearchEntry[] =>
  past.map((each) => ({ search: refreshStaleSearchDates(each, todayAt), passengerTotal: countGuests(each) }));

/** The number of travellers, including lap infants. */
export const countGuests = ({ passengers, infantCount }: Pick<AvailabilityRequest, 'passengers' | 'infantCount'>) =>
  passengers.types.reduce((sum, { count }) => sum + count, infantCount ?? 0);

/** The search with future dates: a departure in the past moves to two weeks from today. */
export function refreshStaleSearchDates(search: AvailabilityRequest, todayAt: TodayAt): AvailabilityRequest {
  const today = todayAt(search.origin);
  // An invalid date fails this comparison and is replaced too.
  if (dayOf(search.beginDate) >= dayOf(today)) return search;
  const daysAhead = (days: number) => dayjs(today).add(days, 'day').format(ISO_DATE_FORMAT);
  const beginDate = daysAhead(14);
  const { endDate } = search;
  return { ...search, beginDate, endDate: endDate && endDate <= beginDate ? daysAhead(21) : endDate };
}

/** Moves a return before the departure to the day of departure. */
export const withReturnInOrder = (search: AvailabilityRequest): AvailabilityRequest =>
  search.endDate && search.endDate < search.beginDate ? { ...search, endDate: search.beginDate } : search;

/** Whether both searches are for the same flights and guests, in whatever order the guests are listed. */
export function isSameSearch(one: AvailabilityRequest, other: AvailabilityRequest) {
  const trip = ({ origin, destination, beginDate, endDate, infantCount }: AvailabilityRequest) =>
    [origin, destination, beginDate, endDate ?? '', infantCount ?? 0].join();
  const guests = ({ passengers }: AvailabilityRequest) =>
    passengers.types
      .map(({ type, count }) => type + count)
      .sort()
      .join();
  return trip(one) === trip(other) && guests(one) === guests(other);
}
