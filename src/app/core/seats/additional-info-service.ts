import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { forkJoin, map, switchMap } from 'rxjs';
import { errorEntryOf } from '../api/failure';
import type { BookingRequest } from '../booking/booking-data-service';
import { BookingDataService } from '../booking/booking-data-service';
import { LegService } from '../flight-status/leg-service';
import type { Booking } from '../model/booking/booking';
import { SeatService } from './seat-service';

/** Adds to a booking what other answers know of it. */
@Injectable({ providedIn: 'root' })
export class AdditionalInfoService {
  private readonly bookings = inject(BookingDataService);
  private readonly legService = inject(LegService);
  private readonly seatService = inject(SeatService);

  /** Reads a committed booking with what is known of its legs and seats. Fails without a booking. */
  getBookingWithAdditionalInfo(request: BookingRequest): Observable<Booking> {
    return this.bookings.getBooking(request).pipe(
      switchMap((reply) => {
        const booking = reply.data?.booking;
        if (!booking) throw new Error(errorEntryOf(reply).message ?? 'Booking not found');
        return forkJoin([
          this.legService.getLegInformationForBooking(booking),
          this.seatService.getSeatInformationForBooking(booking),
        ]).pipe(
          map(([legs, seats]) => {
            const segments = booking.journeys.flatMap((journey) => journey.segments);
            segments.flatMap((segment) => segment.legs).forEach((leg) => (leg.legInfo = legs[leg.legKey]));
            const booked = segments.flatMap((segment) => segment.passengerSegment.flatMap(({ value }) => value.seats ?? []));
            booked.forEach((seat) => (seat.seatInformation = seats[seat.unitKey]));
            return booking;
          }),
        );
      }),
    );
  }
}
