import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { displayCardName } from './card-name';

/** Shows the name of a stored card's holder. */
@Pipe({ name: 'cardNameMask' })
export class CardNameMaskPipe implements PipeTransform {
  readonly transform = displayCardName;
}
