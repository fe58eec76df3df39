import { inject, Injectable } from '@angular/core';
import { merge, of, retry, Subject, switchMap, takeUntil, throwError, timer } from 'rxjs';
import { BookingVisits } from '../../core/booking/booking-visits';
import { commitFailureOf } from '../../core/booking/commit-failure';
import { CommitStatusService } from '../../core/booking/commit-status-service';
import { PendingCommit } from '../../core/booking/pending-commit';
import { StoreService } from '../../core/state/store-service';

/** Between two rounds of questions. */
const PAUSE_MILLIS = 10_000;

/**
 * Holds a trip whose payment nobody could tell about: without it, it would be paid twice. Once the airline knows, the trip is let go of. In
 * hand it would be an open cart for the rest of the flight.
 */
@Injectable({ providedIn: 'root' })
export class UnsettledPayment {
  private readonly status = inject(CommitStatusService);
  private readonly pending = inject(PendingCommit);
  private readonly sessions = inject(BookingVisits);
  private readonly store = inject(StoreService);
  private readonly takenUp$ = new Subject<void>();

  /** For when the payment page is left. */
  follow() {
    const { sent } = this.pending;
    const delay = (failure: unknown) => (commitFailureOf(failure) === 'unknown' ? timer(PAUSE_MILLIS) : throwError(() => failure));
    const letGo = () => {
      this.pending.forget();
      this.sessions.letGo();
    };
    of(sent)
      .pipe(
        switchMap((commit) => (commit ? this.status.waitUntilBookingProcessed(commit.redisKey).pipe(retry({ delay })) : of(null))),
        takeUntil(merge(this.takenUp$, this.store.bookingReset$)),
      )
      .subscribe({ next: letGo, error: letGo });
  }

  /** The payment page asks by itself. */
  takeUp() {
    this.takenUp$.next();
  }
}
