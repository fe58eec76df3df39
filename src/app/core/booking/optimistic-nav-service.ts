import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { BehaviorSubject, catchError, concat, EMPTY, filter, first, map, Subscription, timeout } from 'rxjs';
import { failureMessage } from '../../platform/notifications/failure-message';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StoreService } from '../state/store-service';
import { BookingDataService } from './booking-data-service';

/** Read only after the save has failed, so that the values can depend on the failure. */
export interface OptimisticNavOptions {
  onError?: () => void;
  /** Null for no message, because the previous page informs the traveller itself. */
  errorMessage?: string | null;
}

const STALLED_AFTER = 10_000;
const FAILED = 'An error occurred while saving your changes. Please try again.';
/** The page whose save is running. The tab still knows it after a reload, which cuts the save off. */
const UNFINISHED = 'unfinishedSave';

/** Shows the next page while the previous one is still being saved, and takes the traveller back if that fails. */
@Injectable({ providedIn: 'root' })
export class OptimisticNavService {
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);
  private readonly bookings = inject(BookingDataService);
  private readonly message = failureMessage();

  private readonly saves = new Map<string, Subscription>();
  private readonly pendingCount = new BehaviorSubject(0);
  private recovery?: Subscription;

  /** Emits once, as soon as no save is pending. Pages wait for it before they read the booking. */
  readonly pendingComplete$ = this.pendingCount.pipe(
    first((count) => !count),
    map(() => undefined),
  );

  constructor() {
    this.repeatUnfinishedStep();
    // Don't take travellers back to a step of a booking that they have discarded.
    inject(StoreService)
      .bookingNullable$.pipe(filter((booking) => !booking))
      .subscribe(() => this.cancelAll());
  }

  /**
   * Shows the next page at once, and resolves with whether the traveller has got there. A new save replaces an earlier one with the same
   * key.
   */
  navigateOptimistically(save: Observable<unknown>, route: string | unknown[], key: string, options: OptimisticNavOptions = {}) {
    this.message.close();
    const returnUrl = this.router.url;
    this.saves.get(key)?.unsubscribe();
    const pending = new Subscription();
    this.saves.set(key, pending);
    this.pendingCount.next(this.saves.size);
    writeSession(UNFINISHED, returnUrl);
    const arrival = this.navigation.navigateForward(route);
    pending.add(
      save.pipe(timeout({ each: STALLED_AFTER })).subscribe({
        complete: () => this.forget(key),
        error: () => {
          this.forget(key);
          this.recover(returnUrl, arrival, options);
        },
      }),
    );
    return arrival;
  }

  cancelAll() {
    this.cancelSaves();
    this.recovery?.unsubscribe();
    this.recovery = undefined;
  }

  /** Reads the booking again, because it is unknown what was saved, and takes the traveller back to repeat the step. */
  private recover(returnUrl: string, arrival: Promise<unknown>, options: OptimisticNavOptions) {
    if (this.recovery) return;
    const recovery = (this.recovery = new Subscription());
    this.cancelSaves();
    options.onError?.();
    const { errorMessage = FAILED } = options;
    this.message.tell(errorMessage, { outlivesPage: true });
    const reload$ = this.bookings.getBookingFromState().pipe(
      timeout(STALLED_AFTER),
      catchError(() => EMPTY),
    );
    // Going back while the next page is still loading would only cancel that, and the previous page would never be entered again.
    const arrived = arrival.catch(() => false);
    recovery.add(
      concat(reload$, arrived).subscribe({
        complete: () => {
          this.recovery = undefined;
          void this.navigation.navigateBack(returnUrl, { onSameUrlNavigation: 'reload' });
        },
      }),
    );
  }

  /** After a reload on the next page, nobody knows how much was saved. */
  private repeatUnfinishedStep() {
    const returnUrl = readSession<string>(UNFINISHED);
    removeSession(UNFINISHED);
    // Travellers who begin on another page may have a different trip by now.
    if (!returnUrl || this.router.navigated) return;
    this.message.tell(FAILED, { outlivesPage: true });
    this.router.events
      .pipe(first((event) => event instanceof NavigationEnd))
      .subscribe(() => void this.navigation.navigateBack(returnUrl, { onSameUrlNavigation: 'reload' }));
  }

  private forget(key: string) {
    this.saves.delete(key);
    if (!this.saves.size) removeSession(UNFINISHED);
    this.pendingCount.next(this.saves.size);
  }

  private cancelSaves() {
    this.saves.forEach((save) => save.unsubscribe());
    this.saves.clear();
    removeSession(UNFINISHED);
    this.pendingCount.next(0);
  }
}
