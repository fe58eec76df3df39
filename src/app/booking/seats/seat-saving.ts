import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concat, defer, firstValueFrom, lastValueFrom, of, switchMap, tap } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { errorCodeOf, isOutcomeUnknown } from '../../core/api/failure';
import { wasTold } from '../../core/api/refusal';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { OptimisticNavService } from '../../core/booking/optimistic-nav-service';
import type { SeatPlan } from '../../core/seats/seat-changes';
import { SeatService } from '../../core/seats/seat-service';
import { StoreService } from '../../core/state/store-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';

export type SeatOutcome = 'saved' | 'failed' | 'taken';

/** Somebody else was quicker. */
const isSeatTaken = (failure: unknown) => errorCodeOf(failure) === 'NV8';
const isWithoutService = (failure: unknown) => failure instanceof Error && failure.message === 'Seat ssr unavailable.';

/** Takes the chosen seats to the airline, one call after the other. */
@Injectable({ providedIn: 'root' })
export class SeatSaving {
  private readonly session = inject(BookingInitService);
  private readonly seats = inject(SeatService);
  private readonly bookings = inject(BookingDataService);
  private readonly navigation = inject(OptimisticNavService);
  private readonly notifications = inject(NotificationService);
  private _pendingSeatTakenWarning = false;

  constructor() {
    // The next booking has nothing to do with it.
    inject(StoreService).bookingReset$.subscribe(() => (this._pendingSeatTakenWarning = false));
  }

  /** Whether a seat was taken while the page after this one was shown already. It is told once. */
  takePendingWarning() {
    const isPending = this._pendingSeatTakenWarning;
    this._pendingSeatTakenWarning = false;
    return isPending;
  }

  /** For a traveller who looks at something else when a seat is lost. */
  warnLater() {
    this._pendingSeatTakenWarning = true;
  }

  /**
   * Saves while the traveller waits. Afterwards the store's booking tells what is held, whatever the outcome; of a seat taken by somebody
   * else the caller tells.
   */
  async save(plan: SeatPlan): Promise<SeatOutcome> {
    try {
      await lastValueFrom(this.send(plan), { defaultValue: null });
      return 'saved';
    } catch (failure) {
      if (isSeatTaken(failure)) return 'taken';
      if (isWithoutService(failure)) this.tell("This seat can't be added right now. Please choose another one.");
      else {
        if (!wasTold(failure)) this.tell('An error occurred while saving your changes. Please try again.');
        // The airline may have seated the guests all the same.
        if (isOutcomeUnknown(failure)) await firstValueFrom(this.bookings.getBookingFromState().pipe(catchError(() => of(null))));
      }
      return 'failed';
    }
  }

  /** Saves while the next page shows, and leads back here when that fails. */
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
    this.navigation.navigateOptimistically(save$, route, 'seats-save', {
      // Read after the failure: the page says by itself that a seat was taken.
      get errorMessage() {
        return isTaken ? null : undefined;
      },
    });
  }

  /** Every answer is handed on, since the time to wait counts from one to the next. */
  private send(plan: SeatPlan): Observable<unknown> {
    return defer(() => this.session.waitForToken()).pipe(switchMap((token) => concat(...this.seats.buildReserveSeatCalls(plan, token))));
  }

  private tell(text: string) {
    void this.notifications.showNotification(text, { type: NotificationType.Error, timeout: 5000 });
  }
}
