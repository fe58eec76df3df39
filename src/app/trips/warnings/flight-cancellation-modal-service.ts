import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, filter, map, of, switchMap } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import { ErrorService } from '../../platform/errors/error-service';
import { CarCancelService } from '../../travel-commerce/cars/car-cancel-service';
import { ExpediaApiService } from '../../travel-commerce/hotels/expedia-api-service';
import { DialogService } from '../../ui/modal/dialog-service';
import type { AffectedExtras, CarWarning, FlightCancellationModalData } from './flight-cancellation-modal';
import { FlightCancellationModal } from './flight-cancellation-modal';
import { shouldRefundPartially } from './refunds-partially';

const MODAL_NAMES: Record<AffectedExtras, string> = {
  CAR_ONLY: 'carCancelModal',
  HOTEL_ONLY: 'hotelCancelModal',
  HOTEL_AND_CAR: 'hotelAndCarCancelModal',
};

/** Warns before flights go that have a rental car or a hotel with them: the car goes too, the hotel stays. */
@Injectable({ providedIn: 'root' })
export class FlightCancellationModalService {
  private readonly cars = inject(CarCancelService);
  private readonly hotels = inject(ExpediaApiService);
  private readonly dialogs = inject(DialogService);
  private readonly errors = inject(ErrorService);

  getCancellationModalType(booking: Booking): Observable<AffectedExtras | 'NONE'> {
    const hasCar = !!this.cars.findCancelEligibleCar(booking);
    return this.hasHotelReservation(booking).pipe(
      map((hasHotel) => {
        if (hasHotel) return hasCar ? 'HOTEL_AND_CAR' : 'HOTEL_ONLY';
        return hasCar ? 'CAR_ONLY' : 'NONE';
      }),
    );
  }

  /** Opens the warning, and delivers once the traveller goes on. */
  warn(booking: Booking, extras: AffectedExtras, words: CarWarning = {}): Observable<true> {
    const data: FlightCancellationModalData = { ...words, extras, shouldRefundPartially: shouldRefundPartially(booking) };
    return this.dialogs
      .open<boolean>(FlightCancellationModal, { title: MODAL_NAMES[extras], data })
      .closed.pipe(filter((goesOn) => goesOn === true));
  }

  /** Delivers once the traveller goes on: at once where there is nothing to warn of. It tells whether the booking's car goes too. */
  confirm(booking: Booking, words?: CarWarning): Observable<{ cancelsCar: boolean }> {
    return this.getCancellationModalType(booking).pipe(
      switchMap((extras) => {
        const cancelsCar = extras === 'CAR_ONLY' || extras === 'HOTEL_AND_CAR';
        return (extras === 'NONE' ? of(true) : this.warn(booking, extras, words)).pipe(map(() => ({ cancelsCar })));
      }),
    );
  }

  /** A hotel that can't be looked up counts as none: nobody is kept from a change by it. */
  private hasHotelReservation({ bookingKey }: Booking): Observable<boolean> {
    if (!bookingKey) return of(false);
    return this.hotels.getBookingDetails(bookingKey).pipe(
      map((hotel) => !!hotel),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        return of(false);
      }),
    );
  }
}
