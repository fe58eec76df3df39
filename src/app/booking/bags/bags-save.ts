import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concat, defer, ignoreElements, map, of, switchMap, tap, throwError } from 'rxjs';
import { failWithoutAnswer } from '../../core/api/answer-limit';
import { BookingInitService } from '../../core/api/booking-init-service';
import { dataOf, failureOf } from '../../core/api/failure';
import { BookingDataService } from '../../core/booking/booking-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { SsrService } from '../../core/requests/ssr-service';
import { BagsService } from './bags-service';

/** Writes the chosen bags into the session's booking. */
@Injectable({ providedIn: 'root' })
export class BagsSave {
  private readonly bags = inject(BagsService);
  private readonly bookings = inject(BookingDataService);
  private readonly ssrService = inject(SsrService);
  private readonly session = inject(BookingInitService);
  /** After a write whose answer was lost only the airline knows which bags are sold. */
  private isUnsettled = false;

  /** Gives the booking with the bags on it. After a failure the choice stays, and the next press writes only what is still missing. */
  save(): Observable<Booking> {
    return defer(() => (this.isUnsettled ? this.readBooking() : of(null))).pipe(switchMap(() => this.write()));
  }

  private write(): Observable<Booking> {
    const [loaded, changes] = [this.bags.loaded(), this.bags.changes()];
    if (!loaded || !changes) return throwError(() => failureOf({ message: 'The bags are not loaded.' }));
    const { keysToRemove, keysToAdd } = changes;
    if (!keysToRemove.length && !keysToAdd.length) return of(loaded.stateBooking);
    this.isUnsettled = true;
    const written = this.session.waitForToken().pipe(
      switchMap((dotrezToken) =>
        // Removed first: a guest has each bag once.
        concat(
          keysToRemove.length
            ? this.ssrService.vexaRemoveSsrsGraph({ dotrezToken, ssrKeys: keysToRemove }).pipe(failWithoutAnswer())
            : of(null),
          keysToAdd.length
            ? this.ssrService.vexaAddSsrsGraph({ dotrezToken, ssrKeys: { keys: keysToAdd } }).pipe(failWithoutAnswer())
            : of(null),
        ),
      ),
      ignoreElements(),
      catchError((failure: unknown) =>
        this.readBooking().pipe(
          catchError(() => of(null)),
          switchMap(() => throwError(() => failure)),
        ),
      ),
    );
    return concat(written, this.readBooking());
  }

  private readBooking(): Observable<Booking> {
    return this.bookings.getBookingFromState().pipe(
      failWithoutAnswer(),
      map((reply) => {
        const { booking } = dataOf(reply);
        if (!booking || reply.errors) throw failureOf(reply.errors?.[0] ?? { message: 'The answer holds no booking.' });
        return booking;
      }),
      tap((booking) => {
        this.isUnsettled = false;
        this.bags.updateStateBooking(booking);
      }),
    );
  }
}
