import type { ValidatorFn } from '@angular/forms';
import { Validators } from '@angular/forms';
import { airlineNow } from '../time/airline-now';
import type { DateLike } from '../time/calendar-day';
import { dayOf } from '../time/calendar-day';
import { expirationDate } from './card-rules';

/** Created on every call, since a page may stay open past midnight. */
export const cardExpirationValidators = (): ValidatorFn[] => [Validators.required, expirationDate(new Date(airlineNow()))];

/** The last day of a typed month ("08/27" is "2027-08-31"), as payments need it. A stored card's full date is returned unchanged. */
export function getExpirationDate(expiration: string): string {
  const [, month, year] = /^(\d{1,2})\/(\d{2})$/.exec(expiration.trim()) ?? [];
  if (!month || !year) return expiration;
  const lastDay = new Date(2000 + Number(year), Number(month), 0).getDate();
  return `20${year}-${month.padStart(2, '0')}-${lastDay}`;
}

/** A card is valid until the end of its last day. A card without a date never expires. */
export const isExpired = (expiration: string | null | undefined, today: DateLike = new Date(airlineNow())) =>
  dayOf(expiration) < dayOf(today);
