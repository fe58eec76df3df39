import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { roundAmount } from '../../core/model/money/amounts';

const whole = new Intl.NumberFormat('en-US', { maximumFractionDigits: 0, roundingMode: 'trunc' });

/** Points as "12,500". There are no fractions of a point. */
export const pointsText = (points: number) => whole.format(roundAmount(points));

@Pipe({ name: 'points' })
export class PointsPipe implements PipeTransform {
  readonly transform = pointsText;
}
