import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { getUnitSeatSpot, getUnitSeatType } from '../../../core/seats/seat-class';
import type { SeatMapUnit } from '../../../core/seats/seat-map';

/** What a seat is sold as. */
@Pipe({ name: 'seatClass' })
export class SeatClassPipe implements PipeTransform {
  transform(unit: Pick<SeatMapUnit, 'properties'>) {
    return getUnitSeatType(unit);
  }
}

/** Where in its row a seat stands. */
@Pipe({ name: 'seatSpot' })
export class SeatSpotPipe implements PipeTransform {
  readonly transform = getUnitSeatSpot;
}
