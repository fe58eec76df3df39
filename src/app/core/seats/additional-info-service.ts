import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { forkJoin, map, switchMap } from 'rxjs';
import { errorEntryOf } from '../api/failure';
import type { BookingRequest } from '../booking/booking-data-service';
import { BookingDataService } from '../booking/booking-data-service';
import { LegService } from '../flight-status/leg-service';
import type { Booking } from '../model/booking/booking';
import { SeatService } from './seat-service';

/** Adds details of legs and seats to a booking. */
@Injectable({ providedIn: 'root' })
export class AdditionalInfoService {
  private readonly bookings = inject(BookingDataService);
  private readonly legService = inject(LegService);
  private readonly seatService = inject(SeatService);

  /** Reads a committed booking with the details of its legs and seats. Fails without a booking. */
  getBookingWithAdditionalInfo(request: BookingRequest): Observable<Booking> {
    return this.bookings.getBooking(request).pipe(
      switchMap((reply) => {
        const booking = reply.data?.booking;
        if (!booking) throw new Error(errorEntryOf(reply).message ?? 'Booking not found');
        return forkJoin([this.legService.getLegInformationForBooking(booking), this.addSeatInformation(booking)]).pipe(
          map(([information]) => {
            const legs = booking.journeys.flatMap(({ segments }) => segments.flatMap((segment) => segment.legs));
            // Keep what the booking knows about other airlines' flights, which have no further details. Without their status, a flown one
            // could be refunded.
            for (const leg of legs) leg.legInfo = { ...leg.legInfo, ...information[leg.legKey] };
            return booking;
          }),
        );
      }),
    );
  }

  /** Adds the properties of the booking's seats, which are missing when a committed booking is read. */
  addSeatInformation(booking: Booking): Observable<Booking> {
    return this.seatService.getSeatInformationForBooking(booking).pipe(
      map((information) => {
        const stays = booking.journeys.flatMap(({ segments }) => segments.flatMap(({ passengerSegment }) => passengerSegment));
        for (const seat of stays.flatMap(({ value }) => value.seats ?? [])) seat.seatInformation = information[seat.unitKey];
        return booking;
      }),
    );
  }
}
