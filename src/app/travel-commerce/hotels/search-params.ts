import type { Booking, Journey } from '../../core/model/booking/booking';
import type { Day, HotelOccupancy } from '../../core/model/hotels/hotel-record';
import type { PrimaryResources } from '../../core/model/resources';
import { ageOn, dateOf, dayOf } from '../../core/model/time/calendar-day';
import { formatDateTime } from '../../core/model/time/station-time';
import { addDays } from './penalty-windows';

export type SalesChannel = 'mobile_app' | 'mobile_web' | 'website';

/** The parameters of a hotel search: where, when, for whom, and the filters. */
export interface HotelSearchParams {
  stationCode: string;
  stationCity: string;
  dates: { checkIn: Day; checkOut: Day };
  occupancy: HotelOccupancy;
  salesChannel: SalesChannel;
  /** "all", or the id of a region. */
  property?: string;
  amenities?: readonly string[];
  starRatings?: readonly number[];
  /** Up to 10, although a hotel's own rating goes up to 5. */
  minimumGuestRating?: number | null;
  minimumTotalPrice?: number | null;
  maximumTotalPrice?: number | null;
}

/** The most guests that a traveller can choose. A search for the guests of the booking may have more. */
export const MAX_ADULTS = 6;
export const MAX_CHILDREN = 5;

const ADULT = 18;

/** The guests of the trip by their age today. A guest without a birthday counts as an adult. */
export function getAdultsAndChildrenByAgeFromBooking({ passengers }: Booking, today: Day): HotelOccupancy {
  const ageOf = (birthday: string | null | undefined) => (birthday ? ageOn(dayOf(today), dayOf(birthday)) : undefined);
  const guests = passengers.map(({ value }) => ageOf(value.info?.dateOfBirth) ?? ADULT);
  const infants = passengers.flatMap(({ value: { infant } }) => (infant ? [Math.max(0, ageOf(infant.dateOfBirth) ?? 0)] : []));
  const adultCount = guests.filter((age) => age >= ADULT).length;
  return { adultCount: Math.max(1, adultCount), childrenAges: [...guests.filter((age) => age < ADULT), ...infants] };
}

const cityOf = (resources: PrimaryResources | null, station: string) => {
  const { locationDetails } = resources?.stations.values.find(({ stationCode }) => stationCode === station) ?? {};
  // If several airports serve one city, the city has a code of its own.
  const cityCode = locationDetails?.cityCode ?? station;
  return resources?.cities.values.find((city) => city.cityCode === cityCode)?.shortName ?? '';
};

/** Guests who land before this hour need a bed for the night that is ending. */
const MORNING = '05:00';

const landsAtNight = ({ designator: { arrival } }: Journey) => arrival.slice('YYYY-MM-DDT'.length) < MORNING;
const nightBefore = ({ designator: { arrival } }: Journey) => addDays(dateOf(arrival), -1);

/** Explains why a stay begins before the day on which the guests land. An empty text if it doesn't. */
export function nightFlightNote(booking: Booking | null, checkIn: Day): string {
  const out = booking?.journeys[0];
  if (!out || !landsAtNight(out) || checkIn !== nightBefore(out)) return '';
  return `You land at ${formatDateTime(out.designator.arrival, 'h:mm a')}, so your stay begins the night before.`;
}

/**
 * A stay at the trip's destination, from the arrival to the return flight, for at least one night. It never begins on a day that is over,
 * because hotels don't sell it.
 */
export function defaultSearchParams(
  booking: Booking | null,
  resources: PrimaryResources | null,
  salesChannel: SalesChannel,
  todayAt: (stationCode: string) => Day,
): HotelSearchParams {
  const [out, back] = booking?.journeys ?? [];
  const stationCode = out?.designator.destination ?? '';
  const today = todayAt(stationCode);
  const landing = dateOf(out?.designator.arrival) ?? today;
  const checkIn = out && landsAtNight(out) && nightBefore(out) >= today ? nightBefore(out) : landing;
  const nextDay = addDays(checkIn, 1);
  const leaves = dateOf(back?.designator.departure) ?? nextDay;
  return {
    stationCode,
    stationCity: cityOf(resources, stationCode),
    dates: { checkIn, checkOut: leaves > checkIn ? leaves : nextDay },
    occupancy: booking ? getAdultsAndChildrenByAgeFromBooking(booking, today) : { adultCount: 1, childrenAges: [] },
    salesChannel,
  };
}

/** Whether both have the same number of adults, and children of the same ages. */
export const isSameOccupancy = (a: HotelOccupancy, b: HotelOccupancy) =>
  a.adultCount === b.adultCount && String(a.childrenAges) === String(b.childrenAges);

/** Whether both searches are for the same place, nights and guests, so that they differ only in their filters. */
export const isSameStay = (a: HotelSearchParams, b: HotelSearchParams) =>
  a.stationCode === b.stationCode &&
  a.dates.checkIn === b.dates.checkIn &&
  a.dates.checkOut === b.dates.checkOut &&
  isSameOccupancy(a.occupancy, b.occupancy);
