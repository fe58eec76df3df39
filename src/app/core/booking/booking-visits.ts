import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, filter, finalize, firstValueFrom, from, map, of, switchMap } from 'rxjs';
import { BookingInitService } from '../api/booking-init-service';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';
import type { BookingRequest } from './booking-data-service';
import { BookingDataService, wholeBookingOf } from './booking-data-service';
import { BookingResetService } from './booking-reset-service';

/**
 * Loads a committed booking into the session for one task, and always releases it afterwards. Otherwise it would count as an open cart, and
 * time out on a page that has nothing to do with it.
 */
@Injectable({ providedIn: 'root' })
export class BookingVisits {
  private readonly token = inject(BookingInitService);
  private readonly bookings = inject(BookingDataService);
  private readonly resets = inject(BookingResetService);
  private readonly store = inject(StoreService);
  private last = Promise.resolve();

  /**
   * Runs one visit after another, and none during a commit. A flow that continues with the booking calls `keep` before the work ends; so
   * does work whose outcome is unknown. With `takesOver`, a booking that a flow has just kept isn't read again.
   */
  during<T>(
    request: BookingRequest,
    work: (booking: Booking, keep: () => void) => Observable<T>,
    { takesOver = false } = {},
  ): Observable<T> {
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
          const { value: inHand } = this.store.bookingSubject;
          if (takesOver && inHand && inHand.recordLocator === request.recordLocator) return of(inHand);
          return this.bookings.retrieveBooking(request).pipe(map(wholeBookingOf));
        }),
        switchMap((booking) => work(booking, () => (isInSession = false))),
        finalize(() => void (isInSession ? this.resets.letGo() : Promise.resolve()).then(leave)),
      );
    });
  }

  /** Releases a booking that a flow has kept but not paid for, before the next visit begins. */
  letGo() {
    const before = this.last;
    this.last = before.then(() => this.noCommit()).then(() => this.resets.letGo());
  }

  private noCommit() {
    return firstValueFrom(this.store.commitUnderWay.pipe(filter((isUnderWay) => !isUnderWay)));
  }
}
