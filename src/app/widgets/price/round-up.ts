import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

/** The next whole number up. A text gives the number at its start; what holds no number comes back as it is. */
export function roundUpValue(value: unknown): unknown {
  const number = typeof value === 'string' ? parseFloat(value) : value;
  if (Number.isNaN(number)) return value;
  return Math.ceil(Number(number));
}

/** Whole-dollar prices are rounded up, never down. */
@Pipe({ name: 'roundUp' })
export class RoundUpPipe implements PipeTransform {
  readonly transform = roundUpValue;
}
