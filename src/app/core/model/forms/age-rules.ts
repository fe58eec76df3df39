import type { ValidatorFn } from '@angular/forms';
import { ADULT_PAX_TYPES } from '../booking/booking-codes';
import { isAdult, isChild, isInfant } from '../time/age';
import type { DateLike } from '../time/calendar-day';
import { ageOn, dayOf } from '../time/calendar-day';

const ageRule =
  (key: string, isValid: (birthdate: DateLike) => boolean): ValidatorFn =>
  ({ value }) =>
    !value || isValid(value as DateLike) ? null : { [key]: true };

export const infantAge = (reference: DateLike) => ageRule('infantAge', (born) => isInfant(born, reference, false));
export const childAge = (reference: DateLike) => ageRule('childAge', (born) => isChild(born, reference, false));
export const adultAge = (reference: DateLike) => ageRule('adultAge', (born) => isAdult(born, reference, false));

export const childOrAdultAge = (reference: DateLike) =>
  ageRule('notChildOrAdultAge', (born) => isChild(born, reference, false) || isAdult(born, reference, false));

export const validAge = (reference: DateLike) =>
  ageRule('notValidAge', (born) => [isChild, isAdult, isInfant].some((isOfAge) => isOfAge(born, reference, false)));

/** For a guest with their own seat who is a child, or younger, when the trip starts. */
export const infantOrChildAge = (infantReference: DateLike, childReference: DateLike) =>
  ageRule(
    'notInfantOrChildAge',
    (born) =>
      isChild(born, childReference, false) ||
      isInfant(born, infantReference, false) ||
      // A guest who turns 2 during the trip is neither of the above, and can't travel on a lap either.
      isInfant(born, childReference, false),
  );

/** The rule for a guest's birthday: `startDate` is the first departure, `endDate` the return, if there is one. */
export function dateOfBirth(guestType: string, childOnly: boolean, startDate: DateLike, endDate: DateLike) {
  if (ADULT_PAX_TYPES.includes(guestType)) return adultAge(startDate);
  return childOnly ? childAge(startDate) : infantOrChildAge(endDate ?? startDate, startDate);
}

const minimumAge = (years: number, key: string) => ageRule(key, (born) => !(ageOn(dayOf(new Date()), dayOf(born)) < years));
export const minimum21Years = minimumAge(21, 'minimum21YearsInvalid');
export const minimum25Years = minimumAge(25, 'minimum25YearsInvalid');
