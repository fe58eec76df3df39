import type { Type } from '@angular/core';
import { inject, Injectable, Injector } from '@angular/core';
import { catchError, firstValueFrom, map, of, takeUntil } from 'rxjs';
import { FreeCommit, UNCONFIRMED } from '../../booking/free-commit/free-commit';
import { AfterChange } from '../../core/booking/after-change';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { commitFailureOf, refuseDuplicate } from '../../core/booking/commit-failure';
import { sentAt } from '../../core/booking/commit-key';
import { BookingCommitStatus, CommitStatusService } from '../../core/booking/commit-status-service';
import type { ChangeEnding, ChangeMemo, SentCommit } from '../../core/booking/pending-commit';
import { isBookingOf, PendingCommit } from '../../core/booking/pending-commit';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { AfterPurchase } from '../../payment/page/after-purchase';
import { PaymentSubmission } from '../../payment/submission/payment-submission';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { CancellationCommit } from '../../trips/cancel/cancellation-commit';
import { FlightChangeCommit } from '../../trips/change-flights/flight-change-commit';

/** Leads the traveller on, once nothing keeps them on their page any more. */
export type WayOn = () => unknown;

const ENDINGS: Record<ChangeMemo['kind'], Type<ChangeEnding>> = {
  freeChange: FreeCommit,
  flightChange: FlightChangeCommit,
  cancellation: CancellationCommit,
};

const isChange = (commit: SentCommit): commit is SentCommit & ChangeMemo => commit.kind !== 'payment';
const stay: WayOn = () => undefined;

/**
 * Finds out about a commit that a reload has cut off, and leads to the page that confirms it. Works without a booking in hand and without a
 * login, because either may have ended in the meantime.
 */
@Injectable({ providedIn: 'root' })
export class InterruptedCommit {
  private readonly injector = inject(Injector);
  private readonly pending = inject(PendingCommit);
  private readonly commits = inject(BookingCommitService);
  private readonly status = inject(CommitStatusService);
  private readonly bookings = inject(BookingDataService);
  private readonly sessions = inject(SessionService);
  private readonly store = inject(StoreService);

  /** Asks for as long as the commit may take, and resolves with what follows from the answer. */
  async learn(): Promise<WayOn> {
    // A copied tab starts with the other tab's commit, which that tab finds out about itself.
    await this.sessions.leaveCopiedSession();
    const sent = this.pending.last;
    if (!sent || (await this.hasGoneOn(sent)) || (await this.isLost(sent))) {
      this.pending.forget();
      // A payment page that is open may be waiting for the outcome.
      return sent?.kind === 'payment' ? () => this.injector.get(PaymentSubmission).enter() : stay;
    }
    return isChange(sent) ? this.learnChange(sent) : this.learnPayment(sent);
  }

  /** A traveller who was told that the outcome is unknown may have another trip in hand by now, which must not be replaced. */
  private hasGoneOn(sent: SentCommit): Promise<boolean> {
    const { booking } = this.store.snapshot();
    if (booking) return Promise.resolve(!isBookingOf(sent, booking));
    if (!this.sessions.hasBookingInState) return Promise.resolve(false);
    const held$ = this.bookings.peek().pipe(
      map(({ data }) => !!data?.booking && !isBookingOf(sent, data.booking)),
      catchError(() => of(false)),
    );
    return firstValueFrom(held$, { defaultValue: false });
  }

  private async learnPayment(sent: SentCommit): Promise<WayOn> {
    const submission = this.injector.get(PaymentSubmission);
    const outcome = await firstValueFrom(submission.learn(sent));
    if (outcome.is === 'unknown') return () => this.keepAsking(sent);
    if (outcome.is === 'refused') return () => submission.tell(outcome);
    const { recordLocator, booking = null } = outcome;
    // The airline no longer has the trip as it was before the change. Compared with itself, nothing is reported twice.
    const before = sent.recordLocator ? booking : null;
    if (sent.recordLocator) this.injector.get(AfterChange).follow({ recordLocator, journeys: sent.journeysBefore ?? [] }, booking);
    return async () => {
      const paid = { recordLocator, lastName: sent.lastName, booking, before, payment: {} };
      const hasLeft = await this.injector.get(AfterPurchase).goOn(sent.url, paid, { recordLocator });
      if (!hasLeft) submission.resetProcessing();
    };
  }

  private async learnChange(sent: SentCommit & ChangeMemo): Promise<WayOn> {
    const ending = this.injector.get(ENDINGS[sent.kind]);
    try {
      const { booking = null } = await firstValueFrom(this.commits.learnOutcome(sent).pipe(map(refuseDuplicate)));
      return await ending.conclude(sent, booking);
    } catch (failure) {
      if (commitFailureOf(failure) === 'unknown') {
        void this.injector.get(NotificationService).showSticky(UNCONFIRMED, { type: NotificationType.Warning });
        return () => this.keepAsking(sent);
      }
      this.pending.forget();
      ending.tellOfRefusal(failure, sent);
      return stay;
    }
  }

  /**
   * Whether the airline hasn't received the commit in all the time that it may take, and the app has let go of its booking since then. The
   * commit can't be sent again, and the traveller has been told to look at their trips.
   */
  private async isLost({ redisKey, isLetGo }: SentCommit): Promise<boolean> {
    if (!isLetGo || Date.now() - sentAt(redisKey) < this.status.patience) return false;
    return firstValueFrom(this.status.pollBookingStatus(redisKey)).then(
      ({ data }) => data?.bookingStatus?.status === (BookingCommitStatus.Processing as string),
      () => false,
    );
  }

  /** Nobody has to wait for this. It ends if the traveller discards the trip, or if a page has found out in the meantime. */
  private keepAsking(sent: SentCommit) {
    const learn = async () => {
      if (this.pending.last?.redisKey !== sent.redisKey || this.store.commitUnderWay.value) return;
      const leadOn = await this.learn();
      leadOn();
    };
    const known$ = this.commits.waitForStatus(sent).pipe(takeUntil(this.store.bookingReset$));
    known$.subscribe({ next: () => void learn(), error: () => void learn() });
  }
}
