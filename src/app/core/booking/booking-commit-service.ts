import { inject, Injectable } from '@angular/core';
import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import {
  asapScheduler,
  catchError,
  concat,
  defer,
  delay,
  EMPTY,
  first,
  last,
  map,
  observeOn,
  of,
  retry,
  switchMap,
  tap,
  throwError,
  timeout,
  timer,
  zip,
} from 'rxjs';
import { ErrorService } from '../../platform/errors/error-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { BookingInitService } from '../api/booking-init-service';
import { errorCodeOf, errorEntryOf, failureOf, NO_ANSWER, parseRecord } from '../api/failure';
import { wasTold } from '../api/refusal';
import { VexaErrorService } from '../api/vexa-error-service';
import { ApiErrorCode } from '../model/api-errors';
import type { Booking } from '../model/booking/booking';
import { getJourneyKeysFromBooking, journeyKeysOf } from '../model/booking/booking-keys';
import type { CommitStatus } from '../model/booking/purchase';
import type { ExternalReferralType } from '../model/booking/request-codes';
import { BookingStatus } from '../model/wire-enums';
import { TokenRefreshService } from '../session/token-refresh-service';
import { duringCommit } from '../state/during-commit';
import { StoreService } from '../state/store-service';
import { BookingBalanceService, owesMoneyOrPoints } from './booking-balance-service';
import { BookingDataService } from './booking-data-service';
import { COMMIT_BOOKING } from './booking-documents';
import { BookingGateway, BY_SESSION_ON_GRAPH_PATH } from './booking-gateway';
import { commitFailureOf, commitRefusalOf, isOutdated } from './commit-failure';
import { commitKey, sentAt } from './commit-key';
import { BookingCommitStatus, CommitStatusService } from './commit-status-service';
import { followCommit } from './follow-commit';
import { newsOf } from './news-of';
import type { CommittedPrice } from './older-record';
import { committedPriceOf, isOlderRecord } from './older-record';
import { OwnName } from './own-name';
import type { PaymentInput } from './payment-documents';
import type { CommitMemo, SentCommit } from './pending-commit';
import { PendingCommit } from './pending-commit';
import { TravelProService } from './travel-pro-service';

/** The site that referred the traveller. The device keeps it until a booking is made. */
export interface ExternalReferral {
  /** The site's id for the click. */
  sid: string;
  externalReferralType: ExternalReferralType;
  /** ISO time. */
  expiry?: string;
}

export interface CommitOptions {
  /** Whether to tell the airline which site referred the traveller. */
  sendReferral?: boolean;
  notifyContacts?: boolean;
  manifestComment?: string;
}

export interface PaidCommit extends CommitOptions {
  redisKey?: string;
  /** Remembers the commit just before it is sent, so that its outcome can be found out after a reload. */
  remember?: CommitMemo;
  /** The caller tells the traveller itself if somebody else has changed the trip in the meantime. */
  tellsOfOtherChange?: boolean;
}

/** The result of a successful commit. */
export interface CommitResult {
  recordLocator?: string;
  /** Missing if it couldn't be read in time. The record locator can still open it later. */
  booking?: Booking;
}

/** The pause, in milliseconds, between two rounds of status requests. */
const PAUSE_BETWEEN_ROUNDS = 10_000;
/** The shortest time, in milliseconds, for which the app asks about an earlier commit. It may have to send that commit again. */
const SHORTEST_ROUND = 20_000;
/** How long the traveller waits for a committed booking to be read, in milliseconds. */
const READING_LIMIT = 30_000;

/** Commits the session's booking or the changes to it. */
@Injectable({ providedIn: 'root' })
export class BookingCommitService {
  private readonly gateway = inject(BookingGateway);
  private readonly ownName = inject(OwnName);
  private readonly balance = inject(BookingBalanceService);
  private readonly status = inject(CommitStatusService);
  private readonly pending = inject(PendingCommit);
  private readonly bookings = inject(BookingDataService);
  private readonly session = inject(BookingInitService);
  private readonly newSession = inject(TokenRefreshService);
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);
  private readonly travelPro = inject(TravelProService);
  private readonly errors = inject(ErrorService);
  private readonly tokenErrors = inject(VexaErrorService);
  /** True while the store's booking may not show the latest payments or refunds. */
  private balanceIsUncertain = false;

  generateCommitRedisKey(time: number) {
    return commitKey(this.session.navToken, time);
  }

  /**
   * Pays or refunds the balance, commits, waits for the outcome and returns the booking. Any other outcome is an error, and
   * `commitFailureOf` says whether the commit was refused or its outcome is unknown. A duplicate of another booking is returned with the
   * status `DuplicateBooking`. If `payments` is a function, it is called once the store's booking matches the session's.
   */
  commitBookingAndWaitUntilProcessed(
    payments: readonly PaymentInput[] | (() => readonly PaymentInput[]),
    { redisKey, remember, tellsOfOtherChange, ...options }: PaidCommit = {},
  ): Observable<CommitResult> {
    return duringCommit(this.store, () => {
      const key = redisKey ?? this.generateCommitRedisKey(Date.now());
      const send$ = defer(() => this.commitBookingGraphV2(key, options));
      return this.settleBalance(payments, key, remember?.isPaidLater).pipe(
        map(committedPriceOf),
        tap((price) => remember && this.pending.keep(key, options, { ...remember, price })),
        switchMap((price) =>
          this.follow(key, isAccepted(send$), send$).pipe(
            this.tellOfRefusal(tellsOfOtherChange),
            switchMap((status) => this.readOutcome(status, { price })),
          ),
        ),
      );
    }).pipe(tap({ error: (failure: unknown) => this.reportRefusedLogin(failure) }));
  }

  /** Finds out how an earlier commit went, and returns or fails as that commit would have. */
  learnOutcome(sent: SentCommit): Observable<CommitResult> {
    return duringCommit(this.store, () =>
      this.followAgain(sent).pipe(
        this.tellOfRefusal(),
        switchMap((status) => this.readOutcome(status, sent)),
      ),
    );
  }

  /**
   * Waits until the airline has processed or refused an earlier commit. Ends without a value if the app no longer remembers that commit.
   */
  waitForStatus(sent: SentCommit): Observable<CommitStatus> {
    const nextRound = (failure: unknown) => {
      if (commitFailureOf(failure) !== 'unknown') return throwError(() => failure);
      return this.pending.find(sent) ? timer(PAUSE_BETWEEN_ROUNDS) : EMPTY;
    };
    return defer(() => this.followAgain(sent)).pipe(
      retry({ delay: nextRound }),
      // By then a repeated commit has ended, too, so the next step doesn't find one under way.
      observeOn(asapScheduler),
    );
  }

  /**
   * Asks about an earlier commit until its time is over. While the session still has the booking, this also sends the commit again, because
   * it may never have arrived.
   */
  private followAgain(sent: SentCommit): Observable<CommitStatus> {
    const { patience } = this.status;
    const rest = Math.max(sentAt(sent.redisKey) + patience - Date.now(), Math.min(SHORTEST_ROUND, patience));
    const repeat = () =>
      this.session.waitForToken().pipe(
        switchMap(() => this.bookings.peek()),
        // If the airline refuses to show the booking, that says nothing about the commit.
        catchError(() => throwError(() => failureOf({ code: NO_ANSWER }))),
        switchMap(({ data }) => {
          const isRepeatable = this.pending.isRepeatable(sent, data?.booking);
          return isRepeatable ? this.commitBookingGraphV2(sent.redisKey, sent.options) : of(null);
        }),
      );
    // Nothing else has to wait for a commit that isn't sent again.
    const repeat$ = defer(() => {
      const known = this.pending.find(sent);
      return known?.isLetGo || known?.isAccepted ? of(null) : duringCommit(this.store, repeat);
    });
    return this.follow(sent.redisKey, of(false), repeat$, rest);
  }

  /** A refusal isn't shown to the traveller yet, because the airline may accept the same commit when it is sent again. */
  commitBookingGraphV2(redisKey: string, { sendReferral = true, notifyContacts = true, manifestComment }: CommitOptions = {}) {
    return zip(this.ownName.isUsable(), sendReferral ? this.readReferral() : of(null)).pipe(
      switchMap(([inOwnName, externalReferral]) => {
        const input = { redisKey, externalReferral, notifyContacts, ...(manifestComment && { manifestComment }) };
        const access = inOwnName ? { graphPath: true } : BY_SESSION_ON_GRAPH_PATH;
        return this.gateway.mutate(COMMIT_BOOKING, input, { ...access, hasOwnWords: true });
      }),
      tap(() => this.pending.accept(redisKey)),
    );
  }

  /**
   * Dollars and points are settled separately: first everything that is due is paid, because a payment can be refused, and then everything
   * that was overpaid is refunded. Returns the booking with these payments and refunds.
   */
  private settleBalance(
    given: readonly PaymentInput[] | (() => readonly PaymentInput[]),
    redisKey: string,
    mayStayUnpaid = false,
  ): Observable<Booking | null | undefined> {
    if (this.travelPro.isTravelPro && this.travelPro.travelProPayLater) return of(null);
    return this.readUnsettled().pipe(
      catchError(refuseUnpaid),
      switchMap((booking) => {
        const breakdown = booking?.breakdown;
        const payments = typeof given === 'function' ? given() : given;
        const balances = [breakdown?.balanceDue ?? 0, breakdown?.pointsBalanceDue ?? 0];
        if (!payments.length && !mayStayUnpaid && owesMoneyOrPoints(breakdown))
          throw failureOf({ code: ApiErrorCode.NotPaid, message: 'Nothing pays the balance due.' });
        const steps = [
          ...(payments.length && balances.some((due) => due > 0) ? [this.pay(payments, redisKey)] : []),
          ...(balances.some((due) => due < 0)
            ? [this.balance.addRefunds().pipe(map(({ data }) => data?.addRefunds?.booking?.fullBooking))]
            : []),
        ];
        if (steps.length) this.balanceIsUncertain = true;
        return concat(...steps).pipe(last(null, booking), catchError(refuseUnpaid));
      }),
    );
  }

  /**
   * Fails if the session contains other flights than the page shows: another tab may share the session and have sold another trip into it.
   * Also fails if a flight has been cancelled since the traveller began to change the trip. Nothing is charged before the commit.
   */
  private pay(payments: readonly PaymentInput[], redisKey: string): Observable<Booking | null | undefined> {
    return this.balance.addPayments(payments, redisKey).pipe(
      map(({ data }) => data?.addPayments?.booking?.fullBooking),
      tap((paid) => {
        const shown = this.store.snapshot().booking;
        if (!paid || !shown) return;
        const isOther = journeyKeysOf(paid) !== journeyKeysOf(shown);
        if (isOther || this.hasLostFlight(paid))
          throw failureOf({ code: ApiErrorCode.BookingChanged, message: 'The trip is not what the page shows.' });
      }),
    );
  }

  /** The flights that the traveller is replacing are no longer in the session, and don't count. */
  private hasLostFlight(paid: Booking) {
    const keys = getJourneyKeysFromBooking(paid);
    const kept = this.bookings.startOf(paid)?.journeys.filter(({ journeyKey }) => keys.includes(journeyKey));
    return !!kept && !!newsOf({ journeys: kept }, paid);
  }

  /** After a failed attempt, only the session's booking shows what has been paid. */
  private readUnsettled(): Observable<Booking | null> {
    if (!this.balanceIsUncertain) return of(this.store.snapshot().booking);
    return this.bookings.getBookingFromState().pipe(
      timeout(this.status.patience),
      map((reply) => {
        if (!reply.data?.booking) throw failureOf(errorEntryOf(reply));
        return reply.data.booking;
      }),
    );
  }

  private follow(
    redisKey: string,
    isFirstAccepted$: Observable<boolean>,
    repeat$: Observable<unknown>,
    limit?: number,
  ): Observable<CommitStatus> {
    return followCommit({
      isFirstAccepted$,
      repeat$,
      isRefusal: (failure) => this.isRefusal(failure, redisKey),
      status$: this.status.waitUntilBookingProcessed(redisKey, limit),
      patience: this.status.patience,
    });
  }

  /** A refusal in a new session isn't about this commit, because that session has nothing to commit. */
  private isRefusal(failure: unknown, redisKey: string) {
    return commitFailureOf(failure) === 'refused' && this.generateCommitRedisKey(sentAt(redisKey)) === redisKey;
  }

  /**
   * During a commit, the app doesn't end a login that was refused, because the next request reports it again. But after a commit that
   * failed for this reason, the next request may be another attempt to pay. So this reports it as soon as the commit is over.
   */
  private reportRefusedLogin(failure: unknown) {
    if (errorCodeOf(failure) !== ApiErrorCode.IdentityTokenRefused) return;
    const isOver$ = this.store.commitUnderWay.pipe(
      first((isUnderWay) => !isUnderWay),
      observeOn(asapScheduler),
    );
    isOver$.subscribe(() => this.tokenErrors.handleVexaError(ApiErrorCode.IdentityTokenRefused));
  }

  /** Commits fail silently, because the airline may still accept a repeated one. This shows the message once the refusal is final. */
  private tellOfRefusal<T>(tellsOfOtherChange = false): MonoTypeOperatorFunction<T> {
    return tap({
      error: (failure: unknown) => {
        if (this.store.tellsPaymentItself.value || (tellsOfOtherChange && isOutdated(failure))) return;
        if (commitFailureOf(failure) === 'refused' && wasTold(failure)) this.errors.tell(errorCodeOf(failure));
      },
    });
  }

  private readReferral(): Observable<Pick<ExternalReferral, 'sid' | 'externalReferralType'> | null> {
    return this.storage.getItem<ExternalReferral>(AppStorageKey.ExternalReferral).pipe(
      map((referral) => {
        if (!referral?.expiry || new Date(referral.expiry) < new Date()) return null;
        return { sid: referral.sid, externalReferralType: referral.externalReferralType };
      }),
      catchError(() => of(null)),
    );
  }

  private readOutcome(
    { status, details }: CommitStatus,
    { lastName: rememberedName = '', price }: Pick<CommitMemo, 'lastName' | 'price'>,
  ): Observable<CommitResult> {
    const isDuplicate = !!details?.includes('nsk-server:DuplicateBooking');
    if (status !== (BookingCommitStatus.Success as string) && !isDuplicate) return throwError(() => commitRefusalOf(details));
    const { booking: inHand } = this.store.snapshot();
    const lastName = inHand?.passengers[0]?.value.name?.last ?? rememberedName;
    const recordLocator = parseRecord(details)?.['recordLocator'] as string | undefined;
    if (!isDuplicate) this.store.bookingCommittedSubject.next(true);
    return this.readBooking(recordLocator, lastName, isDuplicate ? undefined : price).pipe(
      tap(() => (this.balanceIsUncertain = false)),
      // The airline has the booking, so a failure to read it must not look like a refusal.
      catchError(() => of(isDuplicate ? (inHand ?? undefined) : undefined)),
      map((booking) => {
        // Also changes the store's booking, which is the same object.
        if (isDuplicate && booking?.info) booking.info.status = BookingStatus.DuplicateBooking;
        return { recordLocator: recordLocator ?? booking?.recordLocator ?? inHand?.recordLocator ?? undefined, booking };
      }),
    );
  }

  /**
   * Keeps trying to read the booking until the time limit for all attempts. If the airline still answers with an older record by then, that
   * one only counts if it is unpaid: the bank may have declined the payment after the commit.
   */
  private readBooking(recordLocator: string | undefined, lastName: string, price?: CommittedPrice): Observable<Booking> {
    let unpaid: Booking | undefined;
    const limit = Math.min(READING_LIMIT, this.status.patience);
    const { interval } = this.status.pace;
    const nextChance = (failure: unknown): Observable<unknown> => {
      if (errorCodeOf(failure) !== ApiErrorCode.SessionExpired) return timer(interval);
      if (!recordLocator) return throwError(() => failure as Error);
      return this.newSession.refresh().pipe(
        catchError(() => of(null)),
        delay(interval),
      );
    };
    return (recordLocator ? this.bookings.retrieveBooking({ recordLocator, lastName }) : this.bookings.getBookingFromState()).pipe(
      timeout(limit / 3),
      // Without a connection, the older record says nothing about the trip any more.
      tap({ error: () => (unpaid = undefined) }),
      map((reply) => {
        // After an answer with errors, the store still has the booking from before the commit.
        if (reply.errors || !reply.data?.booking) throw failureOf(errorEntryOf(reply));
        const { booking } = reply.data;
        if (price && isOlderRecord(booking, price)) {
          unpaid = owesMoneyOrPoints(booking.breakdown) ? booking : undefined;
          // The next change must not be compared with the old trip.
          this.bookings.beginAnew();
          throw failureOf({ message: 'The record is older than the commit.' });
        }
        return booking;
      }),
      retry({ delay: nextChance }),
      timeout({ each: limit, with: () => (unpaid ? of(unpaid) : throwError(() => failureOf({ code: NO_ANSWER }))) }),
    );
  }
}

/** False if there is no answer, so that the commit may or may not have arrived. */
const isAccepted = (commit$: Observable<unknown>): Observable<boolean> =>
  commit$.pipe(
    map(() => true),
    catchError((failure: unknown) => (commitFailureOf(failure) === 'unknown' ? of(false) : throwError(() => failure))),
  );

/** Turns an unknown outcome into a refusal: the traveller isn't charged before the commit, so they can safely try again. */
const refuseUnpaid = (failure: unknown) =>
  throwError(() => (commitFailureOf(failure) === 'unknown' ? failureOf({ code: ApiErrorCode.NotPaid, message: 'No answer.' }) : failure));
