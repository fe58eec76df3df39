import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, finalize, of, shareReplay, Subject, tap, timeout } from 'rxjs';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { StoreService } from '../../core/state/store-service';

/** How long to wait at most, because a member may have no person record, and then the balances never arrive. */
const PATIENCE_MILLIS = 5000;

/** Reads the member's points and flight credits, and knows whether any of them could not be read. */
@Injectable({ providedIn: 'root' })
export class Balances {
  private readonly loyalty = inject(LoyaltyService);
  private readonly store = inject(StoreService);

  private readonly missingCell = signal(false);
  /** Points or credits are unknown, and count as zero. */
  readonly areMissing = this.missingCell.asReadonly();
  readonly missing$ = new Subject<void>();
  private readonly readingCell = signal(false);
  readonly isReading = this.readingCell.asReadonly();

  /** Loads points and credits into the store. Emits once, and never fails. */
  read(): Observable<unknown> {
    return defer(() => {
      if (!this.store.snapshot().authenticated) return of(this.missingCell.set(false));
      this.readingCell.set(true);
      return this.loyalty.getPointsAndCredits().pipe(
        tap(({ isWhole }) => this.tell(isWhole)),
        // Balances that arrive late still reach the store, and the member can pay with them.
        shareReplay(1),
        timeout(PATIENCE_MILLIS),
        catchError(() => of(this.tell(false))),
        finalize(() => this.readingCell.set(false)),
      );
    });
  }

  private tell(isWhole: boolean) {
    const wasMissing = this.missingCell();
    this.missingCell.set(!isWhole);
    if (!isWhole && !wasMissing) this.missing$.next();
  }
}
