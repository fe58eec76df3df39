import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

/** Rounds up to a whole number. Reads the number at the start of a text, and returns a text without a number unchanged. */
export function roundUpValue(value: unknown): unknown {
  const number = typeof value === 'string' ? parseFloat(value) : value;
  if (Number.isNaN(number)) return value;
  return Math.ceil(Number(number));
}

/** Rounds up, so that a price in whole dollars is never too low. */
@Pipe({ name: 'roundUp' })
export class RoundUpPipe implements PipeTransform {
  readonly transform = roundUpValue;
}
