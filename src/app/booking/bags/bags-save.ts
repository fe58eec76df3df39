/*
 * Writes the difference between the chosen bags and the session's booking, then reads that booking
 * back and hands it to BagsService. Removals go before additions, and the caller gets just the
 * booking read at the end. If a write fails, the booking is read again before the error is passed
 * on; if that read fails too, the next save starts with one.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BehaviorSubject, catchError, concat, defer, EMPTY, finalize, first, ignoreElements, map, of, switchMap, throwError } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { SsrService } from '../../core/requests/ssr-service';
import { BagsService } from './bags-service';

/** Saves the chosen bags. */
@Injectable()
export class BagsSave {
  private readonly bags = inject(BagsService);
  private readonly ssrs = inject(SsrService);
  private readonly session = inject(BookingInitService);
  private readonly bookings = inject(BookingDataService);

  private readonly isWriting = new BehaviorSubject(false);
  /** Emits once no write is in progress. A booking read earlier would be half changed. */
  readonly settled$ = this.isWriting.pipe(first((isWriting) => !isWriting));
  /** After a failed save, only the airline knows which of the changes arrived. */
  private isUnsettled = false;

  /** Returns the booking with the chosen bags. Changes that arrived in a failed attempt aren't written again. */
  save(): Observable<Booking> {
    // Deferred so that each subscription looks at the flag and the choice of that moment. After
    // the repeated read, write() compares against the fresh booking.
    return defer(() => {
      this.isWriting.next(true);
      return this.isUnsettled ? this.readBooking().pipe(switchMap(() => this.write())) : this.write();
    }).pipe(finalize(() => this.isWriting.next(false)));
  }

  private write(): Observable<Booking> {
    const [loaded, changes] = [this.bags.loaded(), this.bags.changes()];
    // Completes without a value, because before a load there is nothing to compare with.
    if (!loaded || !changes) return EMPTY;
    const { keysToRemove, keysToAdd } = changes;
    if (!keysToRemove.length && !keysToAdd.length) return of(loaded.stateBooking);
    // Set before the first request, because a request that fails may still have taken effect.
    this.isUnsettled = true;
    return this.session.waitForToken().pipe(
      switchMap((dotrezToken) =>
        concat(
          keysToRemove.length ? this.ssrs.vexaRemoveSsrsGraph({ dotrezToken, ssrKeys: keysToRemove }) : EMPTY,
          keysToAdd.length ? this.ssrs.vexaAddSsrsGraph({ dotrezToken, ssrKeys: { keys: keysToAdd } }) : EMPTY,
        ).pipe(ignoreElements()),
      ),
      catchError((failure: unknown) =>
        concat(
          this.readBooking().pipe(
            catchError(() => EMPTY),
            ignoreElements(),
          ),
          throwError(() => failure),
        ),
      ),
      (written$) => concat(written$, this.readBooking()),
    );
  }

  private readBooking(): Observable<Booking> {
    return this.bookings.getBookingFromState().pipe(
      map((reply) => {
        const booking = wholeBookingOf(reply);
        // Cleared after the reply has been unpacked, so a failed or unusable read leaves it set.
        this.isUnsettled = false;
        this.bags.updateStateBooking(booking);
        return booking;
      }),
    );
  }
}
