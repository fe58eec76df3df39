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
        return forkJoin([this.legService.getLegInformationForBooking(booking), this.addSeatInformation(booking)]).pipe(
          map(([information]) => {
            const legs = booking.journeys.flatMap(({ segments }) => segments.flatMap((segment) => segment.legs));
            // Of flights of other airlines nothing more is known: without their status, a flown one could be given back.
            for (const leg of legs) leg.legInfo = { ...leg.legInfo, ...information[leg.legKey] };
            return booking;
          }),
        );
      }),
    );
  }

  /** Writes into the booking of what kind its seats are, which the answer to a read of a committed one leaves out. */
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
