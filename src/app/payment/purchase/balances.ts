import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, finalize, of, shareReplay, Subject, tap, timeout } from 'rxjs';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { StoreService } from '../../core/state/store-service';

/** Nobody waits longer than this: a member may have no person, and the balances never come. */
const PATIENCE_MILLIS = 5000;

/** Reads what a member can pay with beside money, and knows when a part of it could not be read. */
@Injectable({ providedIn: 'root' })
export class Balances {
  private readonly loyalty = inject(LoyaltyService);
  private readonly store = inject(StoreService);

  private readonly missingCell = signal(false);
  /** Points or credits are not known, and count as nothing. */
  readonly areMissing = this.missingCell.asReadonly();
  readonly missing$ = new Subject<void>();
  private readonly readingCell = signal(false);
  readonly isReading = this.readingCell.asReadonly();

  /** Brings points and credits into the store. Delivers once, and doesn't fail. */
  read(): Observable<unknown> {
    return defer(() => {
      if (!this.store.snapshot().authenticated) return of(this.missingCell.set(false));
      this.readingCell.set(true);
      return this.loyalty.getPointsAndCredits().pipe(
        tap(({ isWhole }) => this.tell(isWhole)),
        // What comes later still reaches the store, and can be paid with.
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
