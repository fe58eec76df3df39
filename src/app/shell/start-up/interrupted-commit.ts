import type { Type } from '@angular/core';
import { inject, Injectable, Injector } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  catchError,
  combineLatest,
  exhaustMap,
  filter,
  first,
  firstValueFrom,
  interval,
  map,
  merge,
  of,
  take,
  takeWhile,
  timeout,
} from 'rxjs';
import { FreeCommit } from '../../booking/free-commit/free-commit';
import { UnconfirmedChange } from '../../booking/free-commit/unconfirmed-change';
import { CheckInCommit } from '../../check-in/flow/check-in-commit';
import { errorEntryOf, failureOf } from '../../core/api/failure';
import { AfterChange } from '../../core/booking/after-change';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { commitFailureOf, commitRefusalOf, refuseDuplicate } from '../../core/booking/commit-failure';
import { BookingCommitStatus, CommitStatusService } from '../../core/booking/commit-status-service';
import type { ChangeEnding, ChangeMemo, SentCommit } from '../../core/booking/pending-commit';
import { isBookingOf, PendingCommit } from '../../core/booking/pending-commit';
import { ChangeAcceptance } from '../../core/booking/self-service/change-acceptance';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { flowOf } from '../../core/navigation/flow';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { SessionService } from '../../core/session/session-service';
import { duringCommit } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { AfterPurchase } from '../../payment/page/after-purchase';
import { isBusyPhase, PaymentSubmission } from '../../payment/submission/payment-submission';
import { CancellationCommit } from '../../trips/cancel/cancellation-commit';
import { FlightChangeCommit } from '../../trips/change-flights/flight-change-commit';
import type { WayOn } from '../../ui/page/page-writes';

/** What became of a commit after its page was left. Without a failure, the airline has accepted it. */
interface LateOutcome {
  failure?: unknown;
  isLost?: boolean;
}

const ENDINGS: Record<ChangeMemo['kind'], Type<ChangeEnding>> = {
  freeChange: FreeCommit,
  flightChange: FlightChangeCommit,
  cancellation: CancellationCommit,
  checkIn: CheckInCommit,
};

/** How long, in milliseconds, an outcome waits until the app knows who is signed in. */
const LOGIN_LIMIT = 5000;

const isChange = (commit: SentCommit): commit is SentCommit & ChangeMemo => commit.kind !== 'payment';
const stay: WayOn = () => undefined;

/**
 * Finds out about a commit that a reload has cut off, and leads to the page that confirms it. Works without a booking in hand and without a
 * login, because either may have ended in the meantime. Only its sender hears of it.
 */
@Injectable({ providedIn: 'root' })
export class InterruptedCommit {
  private readonly injector = inject(Injector);
  private readonly pending = inject(PendingCommit);
  private readonly commits = inject(BookingCommitService);
  private readonly status = inject(CommitStatusService);
  private readonly bookings = inject(BookingDataService);
  private readonly resets = inject(BookingResetService);
  private readonly sessions = inject(SessionService);
  private readonly store = inject(StoreService);
  /** The keys of the commits that are being asked about in the background. */
  private readonly asked = new Set<string>();

  /** Asks for as long as the commit may take, and resolves with what follows from the answer. */
  async learn(): Promise<WayOn> {
    // A copied tab starts with the other tab's commit, which that tab finds out about itself.
    await this.sessions.leaveCopiedSession();
    const sent = this.pending.last;
    if (!sent) {
      this.pending.forget();
      return stay;
    }
    if (sent.isLeftOpen || (await this.hasGoneOn(sent))) {
      return () => {
        void this.keepAsking();
        // A payment page that is open may be waiting for the outcome.
        if (sent.kind === 'payment') this.injector.get(PaymentSubmission).enter();
      };
    }
    return this.settle(sent);
  }

  /** Asks about commits whose outcome was still unknown when the traveller sent another one or logged out. */
  async askEarlier() {
    await this.sessions.leaveCopiedSession();
    this.pending.earlier.forEach((sent) => void this.follow(sent));
  }

  /**
   * Goes on asking while the traveller does something else, and tells them the outcome. Ends if a page has found out in the meantime.
   */
  async keepAsking(): Promise<void> {
    const { last } = this.pending;
    if (last) await this.follow(last);
  }

  private async follow(sent: SentCommit): Promise<void> {
    if (this.asked.has(sent.redisKey)) return;
    this.asked.add(sent.redisKey);
    const outcome = await firstValueFrom(this.outcomeOf(sent), { defaultValue: undefined });
    const isOwn = await this.isOwn(sent);
    this.asked.delete(sent.redisKey);
    const known = this.pending.find(sent);
    if (!outcome || !known || !isOwn) return;
    if (!this.pending.isLast(known) || (await this.hasGoneOn(known))) return this.tellLater(known, outcome);
    // A payment page may be finding out or leading on by itself.
    const isTakenUp = known.kind === 'payment' && isBusyPhase(this.injector.get(PaymentSubmission).phase());
    if (isTakenUp || this.store.commitUnderWay.value) return;
    if (outcome.isLost) return this.tellLater(known, outcome);
    const leadOn = await this.settle(known);
    void leadOn();
  }

  private async settle(sent: SentCommit): Promise<WayOn> {
    const leadOn = await (isChange(sent) ? this.learnChange(sent) : this.learnPayment(sent));
    return async () => {
      if (await this.isOwn(sent)) await leadOn();
    };
  }

  /** Waits until the app knows who is here. Never wait for this during a commit, because the end of a login waits for the commit. */
  private async isOwn(sent: SentCommit): Promise<boolean> {
    const who$ = combineLatest([this.store.authenticated$, this.store.customerNumberNullable$]);
    const isKnown$ = who$.pipe(first(([isSignedIn, member]) => isSignedIn === false || !!member));
    await firstValueFrom(isKnown$.pipe(timeout({ first: LOGIN_LIMIT, with: () => of(null) })));
    return this.pending.isOwn(sent);
  }

  /**
   * Whether the traveller may be busy with another trip by now, which must not be replaced. True for a change that they have left without
   * knowing its outcome, and for a payment for wifi, after which only its own page can go on.
   */
  private hasGoneOn(sent: SentCommit): Promise<boolean> {
    if (isChange(sent) ? sent.isLeftOpen : sent.url.startsWith(MobileOnboardExperienceRoutes.Base)) return Promise.resolve(true);
    const { booking } = this.store.snapshot();
    if (booking) return Promise.resolve(!isBookingOf(sent, booking));
    // They may be looking at flights for the next trip, which has no booking yet.
    if (sent.isEnded) return Promise.resolve(true);
    if (!this.sessions.hasBookingInState) return Promise.resolve(false);
    const held$ = this.bookings.peek().pipe(
      map(({ data }) => !!data?.booking && !isBookingOf(sent, data.booking)),
      catchError(() => of(false)),
    );
    return firstValueFrom(held$, { defaultValue: false });
  }

  private outcomeOf(sent: SentCommit): Observable<LateOutcome> {
    const known$ = this.commits.waitForStatus(sent).pipe(
      map(({ status, details }) => (status === (BookingCommitStatus.Success as string) ? {} : { failure: commitRefusalOf(details) })),
      // A new failure, because the original may count as told although nobody has seen a message yet.
      catchError((failure: unknown) => of({ failure: failureOf(errorEntryOf(failure)) })),
    );
    const lost$ = interval(this.status.patience).pipe(
      takeWhile(() => !!this.pending.find(sent)),
      exhaustMap(() => this.isLost(sent)),
      filter(Boolean),
      map((isLost) => ({ isLost, failure: new Error('The airline has never received the commit.') })),
    );
    return merge(known$, lost$).pipe(take(1));
  }

  /**
   * Whether the commit is lost: the airline still hasn't received it after the longest time that it may take, and the app can't send it
   * again, because its booking is no longer in the session.
   */
  private async isLost(sent: SentCommit): Promise<boolean> {
    const known = this.pending.find(sent);
    if (known?.isAccepted || (!known?.isLetGo && (await this.isInSession(sent)))) return false;
    return firstValueFrom(this.status.pollBookingStatus(sent.redisKey)).then(
      ({ data }) => data?.bookingStatus?.status === (BookingCommitStatus.Processing as string),
      () => false,
    );
  }

  /** True if the airline doesn't answer, because the session may still have the booking. */
  private isInSession(sent: SentCommit): Promise<boolean> {
    const isHeld$ = this.bookings.peek().pipe(map(({ data }) => !data || isBookingOf(sent, data.booking ?? null)));
    return firstValueFrom(isHeld$).catch(() => true);
  }

  /** Only tells the outcome, and changes neither the traveller's page nor the trip in hand. */
  private async tellLater(sent: SentCommit, { failure }: LateOutcome) {
    this.pending.forget(sent);
    const { recordLocator, lastName, journeysBefore = [] } = sent;
    let after: Booking | null = null;
    if (recordLocator && !failure) {
      // A log-out removes the name, without which nobody can read the trip.
      const after$ = lastName ? this.bookings.readCommitted({ recordLocator, lastName }).pipe(catchError(() => of(null))) : of(null);
      after = await firstValueFrom(after$);
      this.injector.get(AfterChange).follow({ recordLocator, journeys: journeysBefore }, after);
    }
    if (!isChange(sent)) {
      if (!failure) this.finishPaid(sent, after);
      return this.injector.get(PaymentSubmission).tellLater(!failure, sent);
    }
    await this.injector.get(UnconfirmedChange).takeBack();
    const ending = this.injector.get(ENDINGS[sent.kind]);
    if (failure) ending.tellOfRefusal(failure, sent);
    else ending.tellOfSuccess(sent);
  }

  /** Does what belongs to a paid change, because the page that would have done it doesn't open. */
  private finishPaid(sent: SentCommit, after: Booking | null) {
    const flow = flowOf(sent.url);
    if (flow === Flows.AdjustJourney) this.injector.get(FlightChangeCommit).settlePaid(sent);
    if (flow === Flows.CheckIn) this.injector.get(CheckInCommit).tellOfSuccess();
    if (flow !== Flows.AcknowledgeChange || !after) return;
    const { bookingKey, recordLocator } = after;
    const accepted$ = this.injector
      .get(ChangeAcceptance)
      .acceptOpenCase({ bookingKey: bookingKey ?? '', recordLocator: recordLocator ?? '' });
    // A failure has been told, and the trip's page still asks for the answer.
    accepted$.subscribe({ error: () => undefined });
  }

  private async learnPayment(sent: SentCommit): Promise<WayOn> {
    const submission = this.injector.get(PaymentSubmission);
    const outcome = await firstValueFrom(submission.learn(sent));
    if (outcome.is === 'unknown') return () => this.keepAsking();
    if (outcome.is === 'refused') return () => submission.tell(outcome, sent);
    const { recordLocator, booking = null } = outcome;
    // The airline no longer has the booking from before the change. Comparing the new one with itself reports nothing twice.
    const before = sent.recordLocator ? booking : null;
    if (sent.recordLocator) this.injector.get(AfterChange).follow({ recordLocator, journeys: sent.journeysBefore ?? [] }, booking);
    return async () => {
      // The traveller may have begun the next trip while the app was finding out.
      const known = this.pending.find(sent);
      if (known?.isEnded && !sent.isEnded) {
        if (isBookingOf(known, this.store.snapshot().booking)) await this.resets.letGo();
        return this.tellLater(known, {});
      }
      const { lastName, earlierPayments, isPaidLater } = sent;
      const paid = { recordLocator, lastName, booking, before, earlierPayments, isPaidLater };
      const hasLeft = await this.injector.get(AfterPurchase).goOn(sent.url, paid, { recordLocator });
      if (!hasLeft) submission.resetProcessing();
    };
  }

  private async learnChange(sent: SentCommit & ChangeMemo): Promise<WayOn> {
    const ending = this.injector.get(ENDINGS[sent.kind]);
    try {
      const { booking = null } = await firstValueFrom(this.commits.learnOutcome(sent).pipe(map(refuseDuplicate)));
      return async () => {
        const leadOn = await firstValueFrom(duringCommit(this.store, () => ending.conclude(sent, booking)));
        return leadOn();
      };
    } catch (failure) {
      if (!this.pending.isOwn(sent)) return stay;
      if (commitFailureOf(failure) === 'unknown') {
        this.injector.get(UnconfirmedChange).tell();
        return () => this.keepAsking();
      }
      this.pending.forget();
      ending.tellOfRefusal(failure, sent);
      return stay;
    }
  }
}
