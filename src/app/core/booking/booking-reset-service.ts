import { inject, Injectable } from '@angular/core';
import { tap } from 'rxjs';
import { NavApiService } from '../api/nav-api-service';
import { dropBooking } from '../state/booking-in-hand';
import { StoreService } from '../state/store-service';

/** Drops what the session has not committed, at the reservation system and here. */
@Injectable({ providedIn: 'root' })
export class BookingResetService {
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);

  /** An answer without `bookingReset` leaves everything as it was; the caller decides. */
  resetBooking() {
    return this.navApi.graph<{ bookingReset?: boolean }>({ name: 'bookingReset', query: 'mutation { bookingReset }' }).pipe(
      tap(({ data }) => {
        if (data?.bookingReset) this.forget();
      }),
    );
  }

  /** Empties the app's own hands without asking the airline: for a booking that is finished, or whose session is gone. */
  forget() {
    dropBooking(this.store);
  }
}
