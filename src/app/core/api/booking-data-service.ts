import { inject, Injectable } from '@angular/core';
import { tap } from 'rxjs';
import type { Booking } from '../model/booking';
import { StoreService } from '../state/store-service';
import { GENERIC_BOOKING_FRAGMENT } from './booking-fragments';
import { NavApiService } from './nav-api-service';
import { buildBookingFromStateQuery } from './reservation-documents';

/** Reads bookings from the reservation system. */
@Injectable({ providedIn: 'root' })
export class BookingDataService {
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);

  /** The session's booking, into the store as well. An answer without a booking, or with errors, leaves the store as it was. */
  getBookingFromState() {
    const request = { name: 'bookingFromState', query: buildBookingFromStateQuery(GENERIC_BOOKING_FRAGMENT) };
    return this.navApi.graph<{ booking?: Booking | null }>(request).pipe(
      tap(({ data, errors }) => {
        if (data?.booking && !errors) this.store.bookingSubject.next(data.booking);
      }),
    );
  }
}
