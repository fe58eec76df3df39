import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { maskCardNumber } from './card-masks';

/** A stored card's number in a template. */
@Pipe({ name: 'cardMask' })
export class CardMaskPipe implements PipeTransform {
  readonly transform = maskCardNumber;
}
