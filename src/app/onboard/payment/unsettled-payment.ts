import { inject, Injectable } from '@angular/core';
import { merge, of, Subject, switchMap, takeUntil } from 'rxjs';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingVisits } from '../../core/booking/booking-visits';
import { PendingCommit } from '../../core/booking/pending-commit';
import { StoreService } from '../../core/state/store-service';

/**
 * Keeps a trip in hand while the outcome of its payment is unknown, because the traveller could otherwise pay twice. Lets go of the trip
 * once the airline knows, or it would stay an open cart for the rest of the flight.
 */
@Injectable({ providedIn: 'root' })
export class UnsettledPayment {
  private readonly commits = inject(BookingCommitService);
  private readonly pending = inject(PendingCommit);
  private readonly sessions = inject(BookingVisits);
  private readonly store = inject(StoreService);
  private readonly takenUp$ = new Subject<void>();

  /** Call this when the traveller leaves the payment page. */
  follow() {
    const { sent } = this.pending;
    const letGo = () => {
      // The traveller may have paid for another trip since then, which stays in hand.
      const isInHand = !sent || this.pending.isLast(sent);
      this.pending.forget(sent);
      if (isInHand) this.sessions.letGo();
    };
    of(sent)
      .pipe(
        switchMap((commit) => (commit ? this.commits.waitForStatus(commit) : of(null))),
        takeUntil(merge(this.takenUp$, this.store.bookingReset$)),
      )
      .subscribe({ next: letGo, error: letGo });
  }

  /** Stops asking, because the payment page does that itself. */
  takeUp() {
    this.takenUp$.next();
  }
}
