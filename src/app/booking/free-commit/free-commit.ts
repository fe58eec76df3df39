import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import type { CommitResult } from '../../core/booking/booking-commit-service';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { requestOf } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { commitFailureOf, refuseDuplicate, wasRefusalTold } from '../../core/booking/commit-failure';
import type { Booking } from '../../core/model/booking/booking';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { nextStep } from '../../core/navigation/flow';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { AfterChange } from '../../core/booking/after-change';
import { OPEN_TRIP } from '../../core/navigation/open-trip';

/** A change that is free of charge, saved in the session but not committed yet. */
export interface FreeChange {
  /** The message if the airline refuses the change. */
  refused: string;
  /** The committed booking without the change. */
  before: Booking;
  manifestComment?: string;
}

/** Shown when the outcome of a commit is unknown. */
export const UNCONFIRMED = "We couldn't confirm your change yet. Please check your trip before you try again.";

/** Commits the changes of a booked trip that are free of charge. */
@Injectable({ providedIn: 'root' })
export class FreeCommit {
  private readonly commits = inject(BookingCommitService);
  private readonly resets = inject(BookingResetService);
  private readonly purchases = inject(PurchaseEvents);
  private readonly notifications = inject(NotificationService);
  private readonly errors = inject(ErrorService);
  private readonly afterChange = inject(AfterChange);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private running?: Promise<boolean>;

  /**
   * Commits the session's change and opens the trip. Resolves with false if the airline refuses: the traveller is told, and the page stays
   * open. A second call joins the first.
   */
  finish(change: FreeChange): Promise<boolean> {
    this.running ??= this.run(change).finally(() => (this.running = undefined));
    return this.running;
  }

  /** Empties the session and opens the trip, when there is nothing to commit. */
  async leave(booking: Booking): Promise<boolean> {
    const trip = this.tripOf(booking);
    await this.resets.letGo();
    return this.openTrip(trip);
  }

  private async run(change: FreeChange): Promise<boolean> {
    const changed = this.store.snapshot().booking ?? change.before;
    // A refused payment that is still in the session makes the change look free, but would be charged by this commit.
    const { dollars: balanceDue } = amountsDue(changed, change.before);
    const step = balanceDue > 0 && nextStep(this.router.url, { balanceDue });
    if (typeof step === 'object') {
      return this.router.navigate([step.route], { queryParamsHandling: step.keepQuery ? 'preserve' : 'replace' });
    }
    const trip = this.tripOf(changed);
    const { commitUnderWay } = this.store;
    // Stays true until the session is empty. Otherwise the traveller could move on and then be taken to the trip from another page.
    commitUnderWay.next(true);
    const isOver = await this.commit(change, changed).finally(() => commitUnderWay.next(false));
    if (isOver) await this.openTrip(trip).catch((error: unknown) => this.errors.processError(error));
    return isOver;
  }

  /** Resolves with true if there is nothing left to do on the page, because the change is made or its outcome is unknown. */
  private async commit({ refused, before, manifestComment }: FreeChange, changed: Booking): Promise<boolean> {
    let committed: CommitResult;
    try {
      const options = { sendReferral: false, manifestComment };
      committed = refuseDuplicate(await firstValueFrom(this.commits.commitBookingAndWaitUntilProcessed([], options)));
    } catch (failure) {
      if (commitFailureOf(failure) === 'unknown') {
        void this.notifications.showSticky(UNCONFIRMED, { type: NotificationType.Warning });
        // The airline may still be working on the session.
        this.resets.forget();
        return true;
      }
      if (!wasRefusalTold(failure)) this.tell(refused, NotificationType.Error);
      return false;
    }
    // The change has been made, so from here on nothing may look like a failure.
    void this.purchases.sendSuccessfulPostBookingPurchase(committed.booking ?? changed, before);
    this.afterChange.follow(before, committed.booking ?? changed);
    await this.resets.letGo();
    this.tell('Reservation updated.', NotificationType.Success);
    return true;
  }

  /** Must be called before the reset, which removes the booking. */
  private tripOf(booking: Booking) {
    const { journeyKey } = this.router.parseUrl(this.router.url).queryParams as { journeyKey?: string };
    return { ...requestOf(booking), journeyKey };
  }

  private tell(text: string, type: NotificationType) {
    void this.notifications.showNotification(text, { type });
  }
}
