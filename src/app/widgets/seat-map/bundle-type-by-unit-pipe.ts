import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { getSeatClassProperties } from '../../core/seats/seat-class';
import type { SeatMapUnit } from '../../core/seats/seat-map';

/** The style class of the bundle whose seats a unit belongs to. */
@Pipe({ name: 'bundleTypeByUnit' })
export class BundleTypeByUnitPipe implements PipeTransform {
  transform(unit: Pick<SeatMapUnit, 'properties'>): 'qira' | 'qirer' | 'qirest' {
    const { business, premium } = getSeatClassProperties(unit);
    if (business) return 'qirest';
    return premium ? 'qirer' : 'qira';
  }
}
