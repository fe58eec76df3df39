import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

/** Formats a North American phone number. Returns any other text unchanged. */
export function formatPhoneNumber(value: unknown) {
  if (typeof value !== 'string') return value;
  const digits = value.replaceAll(/\D/g, '');
  const [, country, area, exchange, line] = /^(\d?)(\d{3})(\d{3})(\d{4})$/.exec(digits) ?? [];
  return line ? `${country ? `${country} ` : ''}(${area}) ${exchange}-${line}` : value;
}

@Pipe({ name: 'phoneNumber' })
export class PhoneNumberPipe implements PipeTransform {
  readonly transform = formatPhoneNumber;
}
