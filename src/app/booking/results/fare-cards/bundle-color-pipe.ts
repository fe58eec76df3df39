import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { BundleCode } from '../../../core/model/booking/booking-codes';

const themes: Readonly<Partial<Record<string, string>>> = {
  [BundleCode.NO]: 'no-flex',
  [BundleCode.QIRER]: 'qirer',
  [BundleCode.QIRER_UPGRADE]: 'qirer',
  [BundleCode.QIREST]: 'qirest',
  [BundleCode.QIREST_UPGRADE]: 'qirest',
};

/** The name of a bundle's colour theme, which its icons and prices also use. */
export const bundleTheme = (bundleCode: string | null | undefined) => themes[bundleCode ?? ''] ?? 'qira';

@Pipe({ name: 'bundleColorPipe' })
export class BundleColorPipe implements PipeTransform {
  readonly transform = bundleTheme;
}
