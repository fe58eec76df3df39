import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { getFareTypeLabel } from './fare-type-label';

/** The name of a fare in a template. */
@Pipe({ name: 'fareTypePipe' })
export class FareTypePipe implements PipeTransform {
  readonly transform = getFareTypeLabel;
}
