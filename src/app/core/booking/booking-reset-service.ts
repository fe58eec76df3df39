import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, tap, timeout } from 'rxjs';
import { ErrorService } from '../../platform/errors/error-service';
import { NavApiService } from '../api/nav-api-service';
import { dropBooking } from '../state/booking-in-hand';
import { StoreService } from '../state/store-service';

/** How long to wait for the session to be emptied, in milliseconds. */
const LETTING_GO_LIMIT = 5000;

/** Discards the session's uncommitted booking, at the reservation system and in the app. */
@Injectable({ providedIn: 'root' })
export class BookingResetService {
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  /** An answer without `bookingReset` changes nothing here, and the caller decides what to do. */
  resetBooking() {
    return this.emptySession().pipe(
      tap(({ data }) => {
        if (data?.bookingReset) this.forget();
      }),
    );
  }

  /** Drops the booking from the app without asking the airline, because the booking is finished or its session is gone. */
  forget() {
    dropBooking(this.store);
  }

  /**
   * Releases a booking that is no longer needed. Drops it from the app first, because otherwise the next navigation would ask whether to
   * discard it. Keeps whatever the traveller begins before the answer arrives. Never fails: without a connection, the session ends by
   * itself.
   */
  async letGo(): Promise<void> {
    this.forget();
    const reset$ = this.emptySession().pipe(
      timeout(LETTING_GO_LIMIT),
      map(({ data }) => {
        if (!data?.bookingReset) throw new Error('The session of a finished booking was not reset.');
      }),
    );
    await firstValueFrom(reset$).catch((error: unknown) => this.errors.processError(error));
  }

  private emptySession() {
    return this.navApi.graph<{ bookingReset?: boolean }>({ name: 'bookingReset', query: 'mutation { bookingReset }' });
  }
}
