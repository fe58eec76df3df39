import type { ValidatorFn } from '@angular/forms';
import type { DateLike } from '../time/calendar-day';
import { readDate } from '../time/calendar-day';

/** A date typed as MM/DD/YYYY. */
export const date: ValidatorFn = ({ value }) => {
  const isDate = typeof value === 'string' && /^\d{2}\/\d{2}\/\d{4}$/.test(value) && !isNaN(+readDate(value));
  return !value || isDate ? null : { date: true };
};

export const minDate =
  (bound: DateLike): ValidatorFn =>
  ({ value }) =>
    readDate(value as DateLike) < readDate(bound) ? { minDate: true } : null;

export const maxDate =
  (bound: DateLike): ValidatorFn =>
  ({ value }) =>
    readDate(value as DateLike) > readDate(bound) ? { maxDate: true } : null;

export const validBirthYear: ValidatorFn = ({ value }) =>
  readDate(value as DateLike).getFullYear() <= 1900 ? { validBirthYear: true } : null;
