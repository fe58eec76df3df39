import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, retry, switchMap, tap } from 'rxjs';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import { isAboutToken } from '../../api/failure';
import { SelfServableChoice } from '../../model/booking/request-codes';
import { StoreService } from '../../state/store-service';
import { NOT_ACCEPTED, SelfServableReason } from './self-servable-info';
import { SelfServeApiService } from './self-serve-api-service';

interface ChangedTrip {
  bookingKey: string;
  recordLocator: string;
}

/** The pause before the second attempt, in milliseconds. */
const PAUSE = 2000;

/** Accepts the airline's changes to a trip and informs the traveller of the result. */
@Injectable({ providedIn: 'root' })
export class ChangeAcceptance {
  private readonly api = inject(SelfServeApiService);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();
  private readonly store = inject(StoreService);

  accept(trip: ChangedTrip, reason: SelfServableReason): Observable<unknown> {
    return this.tellOf(trip, this.resolve(trip, reason));
  }

  /** Accepts whatever change of the trip is still open. If there is none, it was accepted earlier. */
  acceptOpenCase(trip: ChangedTrip): Observable<unknown> {
    const accepted$ = defer(() => this.readReason(trip)).pipe(
      switchMap((reason) => (reason ? this.resolve(trip, reason) : of(null))),
      // The trip has already been changed for this case, so a single lost answer must not leave the case open.
      retry({ count: 1, delay: PAUSE }),
    );
    return this.tellOf(trip, accepted$);
  }

  private resolve(trip: ChangedTrip, reason: SelfServableReason): Observable<SelfServableReason> {
    const { bookingKey } = trip;
    return this.api.resolve(reason, { bookingKey, choice: SelfServableChoice.ACKNOWLEDGE }).pipe(
      catchError((failure: unknown) =>
        // The airline may have accepted the request, and only the answer was lost.
        this.readReason(trip).pipe(
          catchError(() => of(reason)),
          map((open) => {
            if (open === reason) throw failure;
          }),
        ),
      ),
      map(() => reason),
    );
  }

  private readReason({ bookingKey }: ChangedTrip): Observable<SelfServableReason | null> {
    return this.api.getBookingSelfServableInfo([bookingKey]).pipe(map((cases) => cases.get(bookingKey)?.selfServableReason ?? null));
  }

  private tellOf({ recordLocator }: ChangedTrip, accepted$: Observable<SelfServableReason | null>) {
    this.message.close();
    return accepted$.pipe(
      tap({
        next: (reason) => {
          const changes = reason === SelfServableReason.ScheduleChanged ? 'schedule changes' : 'delays';
          const text = `You've accepted ${changes} for your booking #${recordLocator}`;
          if (reason) void this.notifications.showNotification(text, { type: NotificationType.Success });
        },
        error: (failure) => {
          // Rejected tokens aren't reported during a payment, so the traveller hasn't seen a message yet.
          const isQuiet = this.store.commitUnderWay.value && isAboutToken(failure);
          this.message.tell(NOT_ACCEPTED, { failure: isQuiet ? null : failure, outlivesPage: true });
        },
      }),
    );
  }
}
