import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { AsyncSubject, catchError, EMPTY, switchMap, tap } from 'rxjs';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { StoreService } from '../../core/state/store-service';
import { AppReviewService, BookingSuccess } from './review/app-review-service';

/** Cleans up after a purchase, once the trip is paid. */
@Injectable({ providedIn: 'root' })
export class PurchaseEnd {
  private readonly committed = inject(CommittedBooking);
  private readonly reviews = inject(AppReviewService);
  private readonly store = inject(StoreService);

  /** Completes when the paid trip has been released. Continues after the page is left, because a paid trip must not stay open as a cart. */
  windUp(asksForReview = true): Observable<void> {
    const released = new AsyncSubject<void>();
    this.committed
      .release()
      .pipe(
        tap(() => {
          this.store.bundleDataSubject.next(null);
          released.next();
          released.complete();
        }),
        switchMap(() => (asksForReview ? this.reviews.showPrompt(BookingSuccess) : EMPTY)),
        // A review prompt that fails doesn't matter.
        catchError(() => EMPTY),
      )
      .subscribe();
    return released;
  }
}
