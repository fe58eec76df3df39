import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { getBundleName } from './booking-predicates';

/** The name of a bundle code in a template. */
@Pipe({ name: 'bundleCodePipe' })
export class BundleCodePipe implements PipeTransform {
  readonly transform = getBundleName;
}
