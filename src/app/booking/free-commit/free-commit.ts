import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { AfterChange } from '../../core/booking/after-change';
import type { CommitResult } from '../../core/booking/booking-commit-service';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { requestOf } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { commitFailureOf, isOutdated, refuseDuplicate, wasRefusalTold } from '../../core/booking/commit-failure';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import type { ChangeEnding, ChangeMemo } from '../../core/booking/pending-commit';
import { changeMemo, PendingCommit } from '../../core/booking/pending-commit';
import type { Booking } from '../../core/model/booking/booking';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import type { NamedTrip } from '../../core/navigation/flow';
import { nextStep } from '../../core/navigation/flow';
import { openOutcome } from '../../core/navigation/open-outcome';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { duringCommit, onceNoCommitRuns } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { reportUnsettled } from './report-unsettled';
import { UnconfirmedChange } from './unconfirmed-change';

/** A change that is free of charge, saved in the session but not committed yet. */
export interface FreeChange {
  /** The message if the airline refuses the change. */
  refused: string;
  /** The committed booking without the change. */
  before: Booking;
  manifestComment?: string;
  /** The price of the trip itself is still due, but is paid elsewhere, so the change doesn't wait for it. */
  isPaidLater?: boolean;
}

/** Commits the changes of a booked trip that are free of charge. */
@Injectable({ providedIn: 'root' })
export class FreeCommit implements ChangeEnding {
  private readonly commits = inject(BookingCommitService);
  private readonly pending = inject(PendingCommit);
  private readonly resets = inject(BookingResetService);
  private readonly outdated = inject(OutdatedTrip);
  private readonly unconfirmed = inject(UnconfirmedChange);
  private readonly purchases = inject(PurchaseEvents);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly afterChange = inject(AfterChange);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private running?: Promise<boolean>;

  /**
   * Commits the session's change and opens the trip. Resolves with false if the airline refuses: the traveller is told, and the page stays
   * open, unless somebody else has changed the trip. A second call joins the first.
   */
  finish(change: FreeChange): Promise<boolean> {
    this.running ??= this.run(change).finally(() => (this.running = undefined));
    return this.running;
  }

  /** Empties the session and opens the trip, when there is nothing to commit. Opens nothing if the traveller has moved on by then. */
  async leave(booking: Booking): Promise<boolean> {
    const [trip, { url }] = [this.tripOf(booking), this.router];
    await this.resets.letGo();
    return this.router.url === url && this.openTrip(trip);
  }

  /** The change has been made, so from here on nothing may look like a failure. */
  async conclude({ recordLocator, lastName, journeysBefore, isPaidLater }: ChangeMemo, after: Booking | null) {
    if (after && !isPaidLater) reportUnsettled(this.errors, after);
    const { url } = this.pending.last ?? this.router;
    const { journeyKey } = this.router.parseUrl(url).queryParams as { journeyKey?: string };
    this.afterChange.follow({ recordLocator, journeys: journeysBefore }, after);
    this.pending.forget();
    await this.resets.letGo();
    this.tellOfSuccess();
    return () => this.open({ recordLocator, lastName, journeyKey });
  }

  tellOfSuccess() {
    void this.notifications.showNotification('Reservation updated.', { type: NotificationType.Success });
  }

  tellOfRefusal(failure: unknown, { refused }: ChangeMemo) {
    this.message.tell(refused, { failure: wasRefusalTold(failure) && failure, outlivesPage: true });
  }

  private async run({ refused, before, manifestComment, isPaidLater }: FreeChange): Promise<boolean> {
    if (this.store.commitUnderWay.value) return firstValueFrom(onceNoCommitRuns(this.store));
    this.message.close();
    const changed = this.store.snapshot().booking ?? before;
    // A refused payment that is still in the session makes the change look free, but would be charged by this commit.
    const { dollars: balanceDue, points: pointsBalanceDue } = amountsDue(changed, before);
    const step = !isPaidLater && (balanceDue > 0 || pointsBalanceDue > 0) && nextStep(this.router.url, { balanceDue, pointsBalanceDue });
    if (typeof step === 'object') {
      return this.router.navigate([step.route], { queryParamsHandling: step.keepQuery ? 'preserve' : 'replace' });
    }
    // The change may have corrected the name that opens the trip.
    const change = { ...changeMemo('freeChange', before, refused), ...requestOf(changed), isPaidLater };
    // Lasts until the session is empty. Otherwise the traveller could move on and then be taken to the trip from another page.
    const leadOn = await firstValueFrom(duringCommit(this.store, () => this.commit(change, { before, changed, manifestComment })));
    return leadOn ? leadOn() : false;
  }

  /**
   * Resolves with the way to the trip if there is nothing left to do on the page: the change is made, its outcome is unknown, or every
   * other try would be refused, too.
   */
  private async commit(change: ChangeMemo, { before, changed, manifestComment }: Omit<FreeChange, 'refused'> & { changed: Booking }) {
    const trip = this.tripOf(changed);
    let committed: CommitResult;
    try {
      const options = { sendReferral: false, manifestComment, remember: change };
      committed = refuseDuplicate(await firstValueFrom(this.commits.commitBookingAndWaitUntilProcessed([], options)));
    } catch (failure) {
      if (commitFailureOf(failure) === 'unknown') {
        this.unconfirmed.leaveOpen();
        return () => this.open(trip);
      }
      this.pending.forget();
      this.tellOfRefusal(failure, change);
      return isOutdated(failure) ? () => this.outdated.openAnew(trip) : null;
    }
    const { booking = changed } = committed;
    void this.purchases.sendSuccessfulPostBookingPurchase(booking, before);
    return this.conclude(change, booking);
  }

  /** Must be called before the reset, which removes the booking. */
  private tripOf(booking: Booking) {
    const { journeyKey } = this.router.parseUrl(this.router.url).queryParams as { journeyKey?: string };
    return { ...requestOf(booking), journeyKey };
  }

  /** The change is over even if the trip doesn't open. */
  private open(trip: NamedTrip): Promise<boolean> {
    return openOutcome(this.router, () => this.openTrip(trip))
      .catch((error: unknown) => this.errors.processError(error))
      .then(() => true);
  }
}
