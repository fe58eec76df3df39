import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, filter, map, of, retry, switchMap, takeUntil } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { ErrorService } from '../../platform/errors/error-service';
import { ExpediaApiService } from '../../travel-commerce/hotels/expedia-api-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { TripService } from '../trip/trip-service';
import type { AffectedExtras, CancellationWords, FlightCancellationModalData } from './flight-cancellation-modal';
import { FlightCancellationModal } from './flight-cancellation-modal';

const MODAL_NAMES: Record<AffectedExtras, string> = {
  CAR_ONLY: 'carCancelModal',
  HOTEL_ONLY: 'hotelCancelModal',
  HOTEL_AND_CAR: 'hotelAndCarCancelModal',
};

/** Warns the traveller before flights are cancelled that the rental car goes with them, but the hotel stays booked. */
@Injectable({ providedIn: 'root' })
export class FlightCancellationModalService {
  private readonly hotels = inject(ExpediaApiService);
  private readonly trips = inject(TripService);
  private readonly dialogs = inject(DialogService);
  private readonly errors = inject(ErrorService);
  private readonly left$ = inject(Router).events.pipe(filter((event) => event instanceof NavigationEnd));

  /**
   * `hasCar` tells whether there is something to say about the booking's car. Emits nothing if the traveller leaves the page before the
   * hotel's partner answers, because the warning would cover another page, or another trip.
   */
  getCancellationModalType(booking: Booking, hasCar: boolean): Observable<AffectedExtras | 'NONE'> {
    return this.hasHotelReservation(booking).pipe(
      map((hasHotel) => {
        if (hasHotel) return hasCar ? 'HOTEL_AND_CAR' : 'HOTEL_ONLY';
        return hasCar ? 'CAR_ONLY' : 'NONE';
      }),
      takeUntil(this.left$),
    );
  }

  /** Opens the warning, and emits once the traveller continues. */
  warn(extras: AffectedExtras, words: CancellationWords = {}): Observable<true> {
    const data: FlightCancellationModalData = { ...words, extras };
    return this.dialogs
      .open<boolean>(FlightCancellationModal, { title: MODAL_NAMES[extras], data })
      .closed.pipe(filter((goesOn) => goesOn === true));
  }

  /** Emits once the traveller continues, or at once if there is nothing to warn about. */
  confirm(booking: Booking, hasCar: boolean, words?: CancellationWords): Observable<true> {
    return this.getCancellationModalType(booking, hasCar).pipe(
      switchMap((extras) => (extras === 'NONE' ? of<true>(true) : this.warn(extras, words))),
    );
  }

  /** If the hotel can't be looked up, it counts as none, so that the traveller can still make the change. */
  hasHotelReservation({ bookingKey }: Pick<Booking, 'bookingKey'>): Observable<boolean> {
    if (!bookingKey) return of(false);
    const shown = this.trips.trip();
    if (shown?.booking.bookingKey === bookingKey && shown.hotelBooking?.itinerary) return of(true);
    return this.hotels.getBookingDetails(bookingKey).pipe(
      retry(1),
      map((hotel) => !!hotel),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        return of(false);
      }),
    );
  }
}
