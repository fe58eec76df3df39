import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concat, defer, firstValueFrom, lastValueFrom, of, switchMap, tap } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { errorCodeOf, isOutcomeUnknown } from '../../core/api/failure';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { OptimisticNavService } from '../../core/booking/optimistic-nav-service';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { SeatPlan } from '../../core/seats/seat-changes';
import { SeatServiceUnavailable } from '../../core/seats/seat-changes';
import { SeatService } from '../../core/seats/seat-service';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';

export type SeatOutcome = 'saved' | 'failed' | 'taken';

/** The page then shows the airline's record, so the seats that weren't saved are no longer selected. */
const NOT_ALL_SAVED = "We couldn't save all your seats. Please check them and choose the missing ones again.";

const isSeatTaken = (failure: unknown) => errorCodeOf(failure) === ApiErrorCode.SeatTaken;

/** Saves the chosen seats with the airline, one call after the other. */
@Injectable({ providedIn: 'root' })
export class SeatSaving {
  private readonly session = inject(BookingInitService);
  private readonly seats = inject(SeatService);
  private readonly bookings = inject(BookingDataService);
  private readonly navigation = inject(OptimisticNavService);
  private readonly message = failureMessage();
  private _pendingSeatTakenWarning = false;

  constructor() {
    // The warning doesn't apply to the next booking.
    inject(StoreService).bookingReset$.subscribe(() => (this._pendingSeatTakenWarning = false));
  }

  /** Whether a seat turned out to be taken after the next page was already shown. Returns true only once. */
  takePendingWarning() {
    const isPending = this._pendingSeatTakenWarning;
    this._pendingSeatTakenWarning = false;
    return isPending;
  }

  /** Keeps the warning for later, because the traveller is looking at another page. */
  warnLater() {
    this._pendingSeatTakenWarning = true;
  }

  /**
   * Saves while the traveller waits. Afterwards the booking in the store has the guests' actual seats, whatever the outcome. If a seat was
   * taken by somebody else, the caller must say so.
   */
  async save(plan: SeatPlan): Promise<SeatOutcome> {
    this.message.close();
    try {
      await lastValueFrom(this.send(plan), { defaultValue: null });
      return 'saved';
    } catch (failure) {
      if (isSeatTaken(failure)) return 'taken';
      if (failure instanceof SeatServiceUnavailable)
        this.message.tell("This seat can't be added right now. Please choose another one.", { timeout: 5000 });
      else {
        this.message.tell(NOT_ALL_SAVED, { failure, timeout: 5000 });
        // The airline may have assigned the seats anyway.
        if (isOutcomeUnknown(failure)) await firstValueFrom(this.bookings.getBookingFromState().pipe(catchError(() => of(null))));
      }
      return 'failed';
    }
  }

  /** Saves while the next page is shown, and returns to this page if that fails. Resolves with whether the app has left this page. */
  saveInBackground(plan: SeatPlan, route: string, done: () => void) {
    let isTaken = false;
    const save$ = this.send(plan).pipe(
      tap({
        complete: done,
        error: (failure: unknown) => {
          isTaken = isSeatTaken(failure);
          this._pendingSeatTakenWarning ||= isTaken;
        },
      }),
    );
    return this.navigation.navigateOptimistically(save$, route, 'seats-save', {
      // A getter, because it is read after the failure. If a seat was taken, the page shows its own message.
      get errorMessage() {
        return isTaken ? null : NOT_ALL_SAVED;
      },
    });
  }

  /** Emits every answer, because the timeout applies to each call separately. */
  private send(plan: SeatPlan): Observable<unknown> {
    return defer(() => this.session.waitForToken()).pipe(switchMap((token) => concat(...this.seats.buildReserveSeatCalls(plan, token))));
  }
}
