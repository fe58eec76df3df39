import type { DateLike } from '../../core/model/time/calendar-day';
import { dayOf } from '../../core/model/time/calendar-day';
import type { PaxName } from '../travel-info/travel-info';

/** A name as the machine-readable lines print it: without accents and apostrophes, and with a space for a hyphen. */
const plain = (name: string) =>
  name
    .normalize('NFD')
    .replace(/[\p{Diacritic}'’]/gu, '')
    .replaceAll('-', ' ')
    .trim()
    .toLowerCase();

/** Whether the passport's name differs from the booking's. The passport may have more given names, and an empty name never differs. */
export function isOtherName(givenNames: string, surname: string, booked: PaxName): boolean {
  const [given, last, bookedFirst, bookedLast] = [givenNames, surname, booked.first, booked.last].map(plain) as [
    string,
    string,
    string,
    string,
  ];
  const isOtherFirst = !!given && !!bookedFirst && !`${given} `.startsWith(`${bookedFirst} `);
  return isOtherFirst || (!!last && !!bookedLast && last !== bookedLast);
}

/** Whether both are real dates, and different. */
export function isOtherBirthday(typed: string, booked: DateLike): boolean {
  const days = [dayOf(typed), dayOf(booked)];
  return !days.some(isNaN) && days[0] !== days[1];
}

/** The warning for a guest whose passport differs from the booking. */
export function mismatchText(isOther: { name: boolean; birthday: boolean }): string | null {
  if (!isOther.name && !isOther.birthday) return null;
  const begin =
    isOther.name && isOther.birthday
      ? 'The name and date of birth entered'
      : `The ${isOther.name ? 'name' : 'date of birth'} on your passport`;
  const verb = isOther.name && isOther.birthday ? "don't" : "doesn't";
  return `${begin} ${verb} match your booking. Make sure the information below matches your passport exactly.`;
}
