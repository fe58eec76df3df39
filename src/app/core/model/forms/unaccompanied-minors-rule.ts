import type { AbstractControl, FormArray, FormGroup, ValidatorFn } from '@angular/forms';
import type { Booking } from '../booking/booking';
import { needsAdult } from '../booking/booking-predicates';
import { underEighteen } from '../time/age';
import type { DateLike } from '../time/calendar-day';
import { markError } from './field-rule';

/** The guests' forms: a list, or the page's form, which also contains the contact. */
type GuestForms = FormArray | FormGroup;

const guestsOf = (forms: GuestForms): AbstractControl[] =>
  Object.entries(forms.controls as Record<string, AbstractControl>)
    .filter(([name]) => Array.isArray(forms.controls) || name.includes('passenger'))
    .map(([, guest]) => guest);

export const allPaxUnderEighteen = (forms: GuestForms, reference: DateLike, strict = true) =>
  guestsOf(forms).every((guest) => underEighteen(guest.get('dateOfBirth')?.value as DateLike, reference, strict));

/**
 * Refuses guests under 18 on a trip that needs an adult. The rule always checks the whole party, whichever field it belongs to, and marks
 * every guest's birthday.
 */
export const noUnaccompaniedMinors =
  (startDate: DateLike, forms: GuestForms, booking: Booking | null | undefined): ValidatorFn =>
  () => {
    const isRefused = needsAdult(booking) && allPaxUnderEighteen(forms, startDate, false);
    for (const guest of guestsOf(forms)) {
      const info = guest.get('passengerInfo');
      const birthdays = [guest.get('dateOfBirth'), info?.get('dateOfBirth')].filter((field) => !!field);
      const wasMarked = birthdays.some((field) => field.hasError('unaccompaniedMinor'));
      birthdays.forEach((field) => markError(field, 'unaccompaniedMinor', isRefused));
      if (!wasMarked || isRefused) continue;
      // The guest's own form may have the error too, which goes away only when the form is validated again.
      info?.updateValueAndValidity();
      guest.updateValueAndValidity();
    }
    return isRefused ? { unaccompaniedMinor: true } : null;
  };
