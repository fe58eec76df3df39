import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concat, defer, EMPTY, forkJoin, ignoreElements, map, of, switchMap, tap } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { SsrService } from '../../core/requests/ssr-service';
import { ExtrasCars } from './extras-cars';
import type { PendingSsrs } from './guest-extras';

/** Takes the extras to the airline. */
@Injectable()
export class ExtrasSaving {
  private readonly session = inject(BookingInitService);
  private readonly ssrs = inject(SsrService);
  private readonly bookings = inject(BookingDataService);
  private readonly cars = inject(ExtrasCars);

  /** How much of a failed save has arrived is known only to the airline. */
  private isUnsettled = false;

  /**
   * Writes, and delivers the booking as the airline holds it afterwards. `getPending` is asked once the booking in the store is the
   * airline's: whatever arrived of a failed try isn't written again.
   */
  save(getPending: () => PendingSsrs, committed: Booking | null): Observable<Booking> {
    return defer(() => (this.isUnsettled ? this.readBooking() : of(null))).pipe(
      switchMap(() => this.cars.settle()),
      switchMap(() => {
        this.isUnsettled = true;
        // Each to its own end: what is cut off by another's failure may still be carried out, and would be sold twice.
        return forkJoin([this.saveSsrs(getPending()), this.cars.cancelMarked(committed), this.cars.sync()].map(settled));
      }),
      switchMap((outcomes) =>
        this.readBooking().pipe(
          map((booking) => {
            const failed = outcomes.find((outcome) => outcome !== null);
            if (failed) throw failed.failure;
            return booking;
          }),
        ),
      ),
    );
  }

  /** What goes makes room for what comes. */
  private saveSsrs({ removeSsrs, addSsrs }: PendingSsrs): Observable<unknown> {
    if (!removeSsrs.length && !addSsrs.length) return of(null);
    return this.session
      .waitForToken()
      .pipe(
        switchMap((dotrezToken) =>
          concat(
            removeSsrs.length ? this.ssrs.vexaRemoveSsrsGraph({ dotrezToken, ssrKeys: removeSsrs }) : EMPTY,
            addSsrs.length ? this.ssrs.vexaAddSsrsGraph({ dotrezToken, ssrKeys: { keys: addSsrs } }) : EMPTY,
          ),
        ),
      );
  }

  private readBooking(): Observable<Booking> {
    return this.bookings.getBookingFromState().pipe(
      map(wholeBookingOf),
      tap(() => (this.isUnsettled = false)),
    );
  }
}

/** Ends with null, or with the failure. */
const settled = (work: Observable<unknown>) =>
  concat(work.pipe(ignoreElements()), of(null)).pipe(catchError((failure: unknown) => of({ failure })));
