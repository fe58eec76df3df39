import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { getUnitSeatSpot, getUnitSeatType } from '../../../core/seats/seat-class';
import type { SeatMapUnit } from '../../../core/seats/seat-map';

/** The type a seat is sold as. */
@Pipe({ name: 'seatClass' })
export class SeatClassPipe implements PipeTransform {
  transform(unit: Pick<SeatMapUnit, 'properties'>) {
    return getUnitSeatType(unit);
  }
}

/** The position of a seat in its row. */
@Pipe({ name: 'seatSpot' })
export class SeatSpotPipe implements PipeTransform {
  readonly transform = getUnitSeatSpot;
}
