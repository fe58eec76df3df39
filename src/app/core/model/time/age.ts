import type { Entry, Journey, Passenger } from '../booking/booking';
import { PAXTypes } from '../booking/booking-codes';
import type { DateLike } from './calendar-day';
import { dayOf, yearsBefore } from './calendar-day';

// The airline prices and seats guests by their age on the day they fly. The comparisons are negated, so that an unreadable date passes: a
// separate rule reports it.

/** The birthday and the day on which the age counts, today by default. `strict` throws if one of them is missing. */
function daysOf(birthdate: DateLike, reference: DateLike, strict: boolean) {
  if (strict && (!birthdate || !reference)) {
    throw new Error(`Age could not be validated with parameters {birthdate: ${String(birthdate)}, latestFlightDate: ${String(reference)}`);
  }
  return { born: dayOf(birthdate), day: dayOf(reference === undefined ? new Date() : reference) };
}

/** From the 13th birthday on. */
export function isAdult(birthdate: DateLike, reference: DateLike, strict = true, minimumYears = 13, maximumYears = 150) {
  const { born, day } = daysOf(birthdate, reference, strict);
  return !(born < yearsBefore(day, maximumYears)) && !(born > yearsBefore(day, minimumYears));
}

/** From the 2nd birthday to the day before the 13th. */
export function isChild(birthdate: DateLike, reference: DateLike, strict = true) {
  const { born, day } = daysOf(birthdate, reference, strict);
  return !(born <= yearsBefore(day, 13)) && !(born > yearsBefore(day, 2));
}

/** Before the 2nd birthday, when a guest may travel on a lap. */
export function isInfant(birthdate: DateLike, reference: DateLike, strict = true) {
  const { born, day } = daysOf(birthdate, reference, strict);
  return !(born <= yearsBefore(day, 2)) && !(born > day);
}

/** Also true for an unreadable birthday. */
export function underEighteen(birthdate: DateLike, reference: DateLike, strict = true) {
  const { born, day } = daysOf(birthdate, reference, strict);
  return isNaN(born) || born > yearsBefore(day, 18);
}

export const is18OrOver = (birthdate: DateLike) => isAdult(birthdate, new Date(), true, 18);

/** The guest types under which somebody of this age can be booked. */
export function getPaxTypes(birthdate: DateLike, reference: DateLike): PAXTypes[] {
  if (isAdult(birthdate, reference)) return [PAXTypes.ADT, PAXTypes.ADC];
  return [isChild(birthdate, reference) ? PAXTypes.CHD : PAXTypes.INFT];
}

/** Whether nobody on the new journey is 18 when it leaves. A guest without a birthday does not count as an adult. */
export function noAdultsOver18(flight: { newJourney: Pick<Journey, 'designator'> | null | undefined; passengers: Entry<Passenger>[] }) {
  const { newJourney, passengers } = flight;
  const departure = newJourney?.designator?.departure;
  return !passengers.some(({ value }) => !!value.info?.dateOfBirth && !!departure && isAdult(value.info.dateOfBirth, departure, true, 18));
}
