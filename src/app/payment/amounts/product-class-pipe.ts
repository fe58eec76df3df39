import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { BundleCode, BUNDLES, ProductClass } from '../../core/model/booking/bundles';

const names: Readonly<Record<ProductClass, string>> = {
  [ProductClass.NO]: BUNDLES[BundleCode.NO].name,
  [ProductClass.G]: BUNDLES[BundleCode.QIRA].name,
  [ProductClass.BT]: BUNDLES[BundleCode.QIRER].name,
  [ProductClass.BS]: BUNDLES[BundleCode.QIREST].name,
  [ProductClass.NR]: 'Nonrevenue',
  [ProductClass.SA]: 'Space Available',
  [ProductClass.PS]: 'Positive Space',
  [ProductClass.MR]: 'Must Ride',
  [ProductClass.BY]: 'TavroCorp',
  [ProductClass.FG]: 'Federal Government',
};

/** The name by which travellers know a fare's class; empty if it has none. */
@Pipe({ name: 'productClassPipe' })
export class ProductClassPipe implements PipeTransform {
  transform(productClass: string | null | undefined) {
    return names[productClass as ProductClass] ?? '';
  }
}
