import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, filter, finalize, firstValueFrom, from, map, of, switchMap, take, timeout } from 'rxjs';
import { ErrorService } from '../../platform/errors/error-service';
import { BookingInitService } from '../api/booking-init-service';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';
import type { BookingRequest } from './booking-data-service';
import { BookingDataService, wholeBookingOf } from './booking-data-service';
import { BookingResetService } from './booking-reset-service';

/** So long, in milliseconds, the next visit waits for the session to be emptied. */
const RESET_LIMIT = 5000;

/**
 * Takes a committed booking into the session for one piece of work, and lets go of it on every way out. Left there, it would count as an
 * open cart, and time out on a page where nothing was open.
 */
@Injectable({ providedIn: 'root' })
export class BookingVisits {
  private readonly token = inject(BookingInitService);
  private readonly bookings = inject(BookingDataService);
  private readonly resets = inject(BookingResetService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);
  private last = Promise.resolve();

  /**
   * Visits follow one another, and none begins during a commit. A flow that goes on with the booking calls `keep` before the work ends;
   * so does work whose outcome nobody knows.
   */
  during<T>(request: BookingRequest, work: (booking: Booking, keep: () => void) => Observable<T>): Observable<T> {
    return defer(() => {
      const before = this.last;
      let isInSession = false;
      let leave!: () => void;
      const isOver = new Promise<void>((resolve) => (leave = resolve));
      this.last = before.then(() => isOver);
      return from(before.then(() => this.noCommit())).pipe(
        switchMap(() => this.token.waitForToken()),
        switchMap(() => {
          isInSession = true;
          return this.bookings.retrieveBooking(request);
        }),
        map(wholeBookingOf),
        switchMap((booking) => work(booking, () => (isInSession = false))),
        finalize(() => void (isInSession ? this.letGo() : Promise.resolve()).then(leave)),
      );
    });
  }

  private noCommit() {
    return firstValueFrom(this.store.commitUnderWay.pipe(filter((isUnderWay) => !isUnderWay)));
  }

  private letGo(): Promise<unknown> {
    this.resets.forget();
    const reset$ = this.resets.resetBooking().pipe(
      timeout(RESET_LIMIT),
      take(1),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        return of(null);
      }),
    );
    return firstValueFrom(reset$, { defaultValue: null });
  }
}
