import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { getBundleName } from './booking-predicates';

/** Shows a bundle code as the bundle's name. */
@Pipe({ name: 'bundleCodePipe' })
export class BundleCodePipe implements PipeTransform {
  readonly transform = getBundleName;
}
