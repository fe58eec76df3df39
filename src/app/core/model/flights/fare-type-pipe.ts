import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { getFareTypeLabel } from './fare-type-label';

/** Shows a bundle or product class as its name. */
@Pipe({ name: 'fareTypePipe' })
export class FareTypePipe implements PipeTransform {
  readonly transform = getFareTypeLabel;
}
