import type { Booking } from '../model/booking/booking';
import { PAXTypes } from '../model/booking/booking-codes';
import { needsAdult } from '../model/booking/booking-predicates';
import { underEighteen } from '../model/time/age';
import type { DateLike } from '../model/time/calendar-day';
import { ageOn, dayOf } from '../model/time/calendar-day';

/** The age on the day before the flight. A guest who turns 18 on the day of departure counts as 17. */
export const getAgeOnFlightDate = (birthdate: DateLike, departure: DateLike) => ageOn(dayOf(departure) - 1, dayOf(birthdate));

/** Refuses children who travel without a guest aged 18 or over. Returns null if the guests may travel. */
export function isRestrictedPassengerConfiguration(
  booking: Booking | null | undefined,
  guests: readonly { dateOfBirth?: DateLike }[],
): { message: string } | null {
  const hasChild = booking?.passengers?.some(({ value }) => value.passengerTypeCode === PAXTypes.CHD);
  const departure = booking?.journeys?.[0]?.designator.departure;
  if (!hasChild || guests.some(({ dateOfBirth }) => getAgeOnFlightDate(dateOfBirth, departure) >= 18)) return null;
  return { message: 'Children under 13 need a traveling companion over 17 to complete the booking.' };
}

/** Why a trip's guests may not fly by themselves, by the rules for a new booking. Empty if they may, or if nobody knows their ages. */
export function refusalOfGuests(booking: Booking): string {
  const guests = booking.passengers.map(({ value }) => ({ dateOfBirth: value.info?.dateOfBirth }));
  if (!guests.every(({ dateOfBirth }) => dateOfBirth)) return '';
  if (isRestrictedPassengerConfiguration(booking, guests)) return 'children under 13 need a companion over 17';
  const departure = booking.journeys[0]?.designator.departure;
  const areMinors = guests.every(({ dateOfBirth }) => underEighteen(dateOfBirth, departure, false));
  return needsAdult(booking) && areMinors ? 'guests under 18 may fly without an adult only on non-stop U.S. domestic flights' : '';
}
