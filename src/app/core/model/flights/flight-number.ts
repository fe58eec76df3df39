import type { AbstractControl, ValidationErrors } from '@angular/forms';
import type { Observable } from 'rxjs';
import { map, timer } from 'rxjs';
import type { SegmentIdentifier } from '../booking/booking';

/** Carrier, number and suffix, as on the departures board. */
export const formatFlightDesignator = (identifier: SegmentIdentifier | null | undefined) =>
  `${identifier?.carrierCode ?? ''}${identifier?.identifier ?? ''}${identifier?.opSuffix ?? ''}`;

/** Whether the text is a flight number of the airline, with or without its carrier code. */
export const isValidFlightNumber = (text: string) => /^(Q3)?\d{1,4}[A-Z]?$/.test(text);

/** The number alone, as in the timetable: "Q3601", "q3601a" and "601" are all "601". */
export const bareFlightNumber = (text: string | null | undefined) =>
  (text ?? '')
    .trim()
    // The carrier code goes first, because its digit would be read as part of the number.
    .replace(/^Q3/i, '')
    .replace(/\D/g, '');

/** Validates a flight number, in upper or lower case, once the traveller stops typing. An empty field is valid. */
export function flightNumberValidator(control: AbstractControl<string | null>): Observable<ValidationErrors | null> {
  const value = control.value;
  const number = value?.trim().toUpperCase();
  return timer(500).pipe(map(() => (!number || isValidFlightNumber(number) ? null : { flightNumber: { value } })));
}
