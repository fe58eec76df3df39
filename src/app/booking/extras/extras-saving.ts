import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concat, defer, EMPTY, forkJoin, ignoreElements, map, of, switchMap, tap } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import type { Booking } from '../../core/model/booking/booking';
import { SsrService } from '../../core/requests/ssr-service';
import { ExtrasCars } from './extras-cars';
import type { PendingSsrs } from './guest-extras';

/** Saves the extras with the airline. */
@Injectable()
export class ExtrasSaving {
  private readonly session = inject(BookingInitService);
  private readonly ssrs = inject(SsrService);
  private readonly bookings = inject(BookingDataService);
  private readonly cars = inject(ExtrasCars);

  /** After a failed save, only the airline knows which of the changes arrived. */
  private isUnsettled = false;

  /**
   * Saves the extras and returns the airline's updated booking. Calls `getPending` only after the store has the airline's booking, so that
   * changes which arrived in a failed attempt aren't written again.
   */
  save(getPending: () => PendingSsrs, committed: Booking | null): Observable<Booking> {
    return defer(() => (this.isUnsettled ? this.readBooking() : of(null))).pipe(
      switchMap(() => this.cars.settle()),
      switchMap(() => {
        this.isUnsettled = true;
        // One failure must not cancel the other requests: the airline might carry them out anyway, and the next try would sell them twice.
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

  /** Removes first, to make room for what is added. */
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

/** Emits null, or the failure. */
const settled = (work: Observable<unknown>) =>
  concat(work.pipe(ignoreElements()), of(null)).pipe(catchError((failure: unknown) => of({ failure })));
