import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, of, switchMap } from 'rxjs';
import type { Journey } from '../../../core/model/booking/booking';
import { includedSeatOf } from '../../../core/seats/seat-class';
import type { SeatProperties } from '../../../core/seats/seat-service';
import { SeatService } from '../../../core/seats/seat-service';
import { eachLoad } from '../../trip/each-load';
import type { LoadedTrip } from '../../trip/trip-service';
import { ManageTripService } from '../manage-trip-service';

const includesSeat = ({ segments }: Journey) =>
  segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => includedSeatOf(value.bundleCode)));

/**
 * Reads the properties of the trip's seats on journeys where a guest's bundle includes a better one. There, only the seat maps tell what the
 * guests sit in.
 */
@Injectable()
export class SeatsOnMap {
  private readonly seats = inject(SeatService);

  /** By unit key. Nothing is known without a network, or if the seat maps can't be read. */
  readonly properties = toSignal(eachLoad(inject(ManageTripService).trip).pipe(switchMap((trip) => this.read(trip))), {
    initialValue: {},
  });

  private read(trip: LoadedTrip | null) {
    const journeys = trip && !trip.offlineView ? trip.booking.journeys.filter(includesSeat) : [];
    const unread: SeatProperties = {};
    if (!journeys.length) return of(unread);
    return this.seats.getSeatInformationForBooking({ ...trip!.booking, journeys }).pipe(catchError(() => of(unread)));
  }
}
