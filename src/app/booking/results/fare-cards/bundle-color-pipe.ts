import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { BundleCode, BUNDLES, soldBundleOf } from '../../../core/model/booking/bundles';

/** The name of a bundle's colour theme, which its icons and prices also use. */
export const bundleTheme = (bundleCode: string | null | undefined) => BUNDLES[soldBundleOf(bundleCode) ?? BundleCode.QIRA].theme;

@Pipe({ name: 'bundleColorPipe' })
export class BundleColorPipe implements PipeTransform {
  readonly transform = bundleTheme;
}
