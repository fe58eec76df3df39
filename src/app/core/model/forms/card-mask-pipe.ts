import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { maskCardNumber } from './card-masks';

/** Shows the end of a stored card's number. */
@Pipe({ name: 'cardMask' })
export class CardMaskPipe implements PipeTransform {
  readonly transform = maskCardNumber;
}
