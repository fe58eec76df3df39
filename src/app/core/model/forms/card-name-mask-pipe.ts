import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { displayCardName } from './card-name';

/** The holder of a stored card in a template. */
@Pipe({ name: 'cardNameMask' })
export class CardNameMaskPipe implements PipeTransform {
  readonly transform = displayCardName;
}
