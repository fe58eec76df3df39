import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { AsyncSubject, catchError, EMPTY, switchMap, tap } from 'rxjs';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { StoreService } from '../../core/state/store-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { AppReviewService, BookingSuccess } from './review/app-review-service';

/** What the guests of the paid trip have left on the device. */
const LEFT_BEHIND = [
  AppStorageKey.SelectedCompanions,
  AppStorageKey.PassengerForms,
  AppStorageKey.ContactForm,
  AppStorageKey.PrimaryContact,
];

/** Winds a purchase up once the trip is paid. */
@Injectable({ providedIn: 'root' })
export class PurchaseEnd {
  private readonly committed = inject(CommittedBooking);
  private readonly reviews = inject(AppReviewService);
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);

  /** Ends when nobody holds the trip any more. It goes on when the page that asked is left: a paid trip must not stay an open cart. */
  windUp(asksForReview = true): Observable<void> {
    const released = new AsyncSubject<void>();
    this.committed
      .release()
      .pipe(
        tap(() => {
          this.store.bundleDataSubject.next(null);
          for (const key of LEFT_BEHIND) this.storage.removeItem(key);
          released.next();
          released.complete();
        }),
        switchMap(() => (asksForReview ? this.reviews.showPrompt(BookingSuccess) : EMPTY)),
        // Nobody misses a review that wasn't asked for.
        catchError(() => EMPTY),
      )
      .subscribe();
    return released;
  }
}
