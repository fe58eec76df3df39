import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, tap, timeout } from 'rxjs';
import { ErrorService } from '../../platform/errors/error-service';
import { NavApiService } from '../api/nav-api-service';
import { dropBooking } from '../state/booking-in-hand';
import { StoreService } from '../state/store-service';

/** So long, in milliseconds, whoever goes on waits for the session to be emptied. */
const LETTING_GO_LIMIT = 5000;

/** Drops what the session has not committed, at the reservation system and here. */
@Injectable({ providedIn: 'root' })
export class BookingResetService {
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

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

  /**
   * Lets go of a booking that nobody works on any more. The app's own hands come first: with a booking in them, the way on would ask
   * whether to discard it. It never fails: without a signal the session ends by itself.
   */
  async letGo(): Promise<void> {
    this.forget();
    const reset$ = this.resetBooking().pipe(
      timeout(LETTING_GO_LIMIT),
      map(({ data }) => {
        if (!data?.bookingReset) throw new Error('The session of a finished booking was not reset.');
      }),
    );
    await firstValueFrom(reset$).catch((error: unknown) => this.errors.processError(error));
  }
}
