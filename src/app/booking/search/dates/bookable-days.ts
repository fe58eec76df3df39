import type { LowFare, LowFareDateMarket } from '../../../core/model/flights/low-fares';
import type { DateLike } from '../../../core/model/time/calendar-day';
import { dateOf, readDate } from '../../../core/model/time/calendar-day';

export interface FareTerms {
  /** The number of guests who need a seat at the same price. */
  paxNeedingSeatsCount: number;
  /** The flight being changed, which isn't on offer. */
  previousDeparture?: DateLike;
  previousArrival?: DateLike;
}

/** The days ("YYYY-MM-DD") with a flight on sale, earliest first. Flights that have left by `now`, the time at the origin, don't count. */
export function bookableDays(markets: readonly LowFareDateMarket[], origin: string, terms: FareTerms, now = ''): string[] {
  const days = markets
    .filter((market) => market.origin === origin)
    .flatMap(({ lowFares }) => (lowFares ?? []).filter((fare) => isOnOffer(fare, terms) && fare.departureTime > now))
    .map(({ departureTime }) => dateOf(departureTime));
  return [...new Set(days)].sort();
}

function isOnOffer({ departureTime, arrivalTime, availableCount, passengers }: LowFare, terms: FareTerms) {
  const isSameTime = (one: DateLike, other: DateLike) => readDate(one).getTime() === readDate(other).getTime();
  const isPrevious = isSameTime(departureTime, terms.previousDeparture) && isSameTime(arrivalTime, terms.previousArrival);
  const hasPrice = !!(passengers.ADT ?? passengers.ADC);
  return hasPrice && !isPrevious && (availableCount ?? 0) >= terms.paxNeedingSeatsCount;
}
