import { inject, Injectable } from '@angular/core';
import { tap } from 'rxjs';
import { failWithoutAnswer } from '../api/answer-limit';
import { NavApiService } from '../api/nav-api-service';
import { StoreService } from '../state/store-service';

/** Drops what the session has not committed, at the reservation system and here. */
@Injectable({ providedIn: 'root' })
export class BookingResetService {
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);

  /** An answer without `bookingReset` leaves everything as it was; the caller decides. */
  resetBooking() {
    return this.navApi.graph<{ bookingReset?: boolean }>({ name: 'bookingReset', query: 'mutation { bookingReset }' }).pipe(
      failWithoutAnswer(),
      tap(({ data }) => {
        if (!data?.bookingReset) return;
        this.store.bookingSubject.next(null);
        this.store.bookingResetSubject.next();
      }),
    );
  }
}
