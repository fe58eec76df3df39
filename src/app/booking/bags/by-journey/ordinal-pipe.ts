import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

const ENDINGS: Readonly<Partial<Record<number, string>>> = { 1: 'st', 2: 'nd', 3: 'rd' };

/** "1st", "2nd", "11th"; anything but a whole number is returned as it is. */
export function ordinal(value: unknown): string {
  if (!Number.isInteger(value)) return String(value);
  const number = value as number;
  const isTeen = number % 100 >= 11 && number % 100 <= 13;
  return `${number}${(!isTeen && ENDINGS[number % 10]) || 'th'}`;
}

@Pipe({ name: 'ordinal' })
export class OrdinalPipe implements PipeTransform {
  readonly transform = ordinal;
}
