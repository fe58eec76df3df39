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

/** A change that costs nothing, saved in the session and not yet committed. */
export interface FreeChange {
  /** The page's words for a refusal. */
  refused: string;
  /** The booking as the airline has it without the change. */
  before: Booking;
  manifestComment?: string;
}

/** For a commit of which nobody could tell how it went. */
export const UNCONFIRMED = "We couldn't confirm your change yet. Please check your trip before you try again.";

/** Ends every change of a booked trip for which nothing is due. */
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
   * Commits the session's change and opens the trip. Resolves with false when the change was refused: the traveller has been told, and
   * the page stays. A second press joins the first.
   */
  finish(change: FreeChange): Promise<boolean> {
    this.running ??= this.run(change).finally(() => (this.running = undefined));
    return this.running;
  }

  /** Opens the trip with nothing left to commit, and empties the session. */
  async leave(booking: Booking): Promise<boolean> {
    const trip = this.tripOf(booking);
    await this.resets.letGo();
    return this.openTrip(trip);
  }

  private async run(change: FreeChange): Promise<boolean> {
    const changed = this.store.snapshot().booking ?? change.before;
    // What a refused commit has left in the session makes the change look free, and would be charged now.
    const { dollars: balanceDue } = amountsDue(changed, change.before);
    const step = balanceDue > 0 && nextStep(this.router.url, { balanceDue });
    if (typeof step === 'object') {
      return this.router.navigate([step.route], { queryParamsHandling: step.keepQuery ? 'preserve' : 'replace' });
    }
    const trip = this.tripOf(changed);
    const { commitUnderWay } = this.store;
    // Until the session is empty too: whoever left before would be led away from somewhere else.
    commitUnderWay.next(true);
    const isOver = await this.commit(change, changed).finally(() => commitUnderWay.next(false));
    if (isOver) await this.openTrip(trip).catch((error: unknown) => this.errors.processError(error));
    return isOver;
  }

  /** Whether nothing is left to do on the page: the change is made, or nobody knows. */
  private async commit({ refused, before, manifestComment }: FreeChange, changed: Booking): Promise<boolean> {
    let committed: CommitResult;
    try {
      const options = { sendReferral: false, manifestComment };
      committed = refuseDuplicate(await firstValueFrom(this.commits.commitBookingAndWaitUntilProcessed([], options)));
    } catch (failure) {
      if (commitFailureOf(failure) === 'unknown') {
        void this.notifications.showSticky(UNCONFIRMED, { type: NotificationType.Warning });
        // The airline may still be at work in the session.
        this.resets.forget();
        return true;
      }
      if (!wasRefusalTold(failure)) this.tell(refused, NotificationType.Error);
      return false;
    }
    // From here on the change is made, whatever fails.
    void this.purchases.sendSuccessfulPostBookingPurchase(committed.booking ?? changed, before);
    this.afterChange.follow(before, committed.booking ?? changed);
    await this.resets.letGo();
    this.tell('Reservation updated.', NotificationType.Success);
    return true;
  }

  /** Read before the reset, which leaves nothing of it. */
  private tripOf(booking: Booking) {
    const { journeyKey } = this.router.parseUrl(this.router.url).queryParams as { journeyKey?: string };
    return { ...requestOf(booking), journeyKey };
  }

  private tell(text: string, type: NotificationType) {
    void this.notifications.showNotification(text, { type });
  }
}
