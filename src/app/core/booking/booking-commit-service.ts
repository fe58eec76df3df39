import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  catchError,
  connect,
  defer,
  delay,
  ignoreElements,
  map,
  merge,
  of,
  race,
  retry,
  switchMap,
  take,
  tap,
  throwError,
  timeout,
  timer,
  zip,
} from 'rxjs';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { BookingInitService } from '../api/booking-init-service';
import { errorCodeOf, errorEntryOf, failureOf, parseRecord } from '../api/failure';
import { ApiErrorCode } from '../model/api-errors';
import type { Booking } from '../model/booking/booking';
import { getJourneyKeysFromBooking } from '../model/booking/booking-keys';
import type { CommitStatus } from '../model/booking/purchase';
import type { ExternalReferralType } from '../model/booking/request-codes';
import { BookingStatus } from '../model/wire-enums';
import { TokenRefreshService } from '../session/token-refresh-service';
import { StoreService } from '../state/store-service';
import { BookingBalanceService, isWorthPaying } from './booking-balance-service';
import { BookingDataService } from './booking-data-service';
import { COMMIT_BOOKING } from './booking-documents';
import { BookingGateway, BY_SESSION_ON_GRAPH_PATH } from './booking-gateway';
import { commitFailureOf } from './commit-failure';
import { commitKey } from './commit-key';
import { BookingCommitStatus, CommitStatusService } from './commit-status-service';
import { OwnName } from './own-name';
import type { PaymentInput } from './payment-documents';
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
  /** Called just before the commit is sent. From then on, only its key can be used to find out the outcome. */
  sending?: () => void;
}

/** The result of a successful commit. */
export interface CommitResult {
  recordLocator?: string;
  /** Missing if it couldn't be read in time. The record locator can still open it later. */
  booking?: Booking;
}

/** If a commit has no answer after this many milliseconds, the app starts checking its status. */
const ANSWER_EXPECTED = 15_000;
/** How long the traveller waits for a committed booking to be read, in milliseconds. */
const READING_LIMIT = 30_000;

const journeyKeysOf = (booking: Booking) => getJourneyKeysFromBooking(booking).join();

/** The airline sometimes sends a plain code instead of a JSON record. */
const PLAIN_CODE = /^[A-Z]{1,2}\d{1,3}$/;

/** Commits the session's booking or the changes to it. */
@Injectable({ providedIn: 'root' })
export class BookingCommitService {
  private readonly gateway = inject(BookingGateway);
  private readonly ownName = inject(OwnName);
  private readonly balance = inject(BookingBalanceService);
  private readonly status = inject(CommitStatusService);
  private readonly bookings = inject(BookingDataService);
  private readonly session = inject(BookingInitService);
  private readonly newSession = inject(TokenRefreshService);
  private readonly storage = inject(StorageService);
  private readonly store = inject(StoreService);
  private readonly travelPro = inject(TravelProService);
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
    { redisKey, sending, ...options }: PaidCommit = {},
  ): Observable<CommitResult> {
    return defer(() => {
      const key = redisKey ?? this.generateCommitRedisKey(Date.now());
      const end = this.begin();
      return this.settleBalance(payments, key).pipe(
        tap(() => sending?.()),
        switchMap(() => this.commit(key, options)),
        switchMap((status) => this.readOutcome(status)),
        tap({ next: end, error: end, finalize: end }),
      );
    });
  }

  /** Finds out how an earlier commit went, and returns or fails as that commit would have. */
  learnOutcome(redisKey: string): Observable<CommitResult> {
    return defer(() => {
      const end = this.begin();
      return this.status.waitUntilBookingProcessed(redisKey).pipe(
        switchMap((status) => this.readOutcome(status)),
        tap({ next: end, error: end, finalize: end }),
      );
    });
  }

  commitBookingGraphV2(redisKey: string, { sendReferral = true, notifyContacts = true, manifestComment }: CommitOptions = {}) {
    return zip(this.ownName.isUsable(), sendReferral ? this.readReferral() : of(null)).pipe(
      switchMap(([inOwnName, externalReferral]) => {
        const input = { redisKey, externalReferral, notifyContacts, ...(manifestComment && { manifestComment }) };
        return this.gateway.mutate(COMMIT_BOOKING, input, inOwnName ? { graphPath: true } : BY_SESSION_ON_GRAPH_PATH);
      }),
    );
  }

  /**
   * Marks a commit as under way and returns a function that clears the mark. If it was already set when the traveller pressed Pay, the code
   * that set it clears it.
   */
  private begin() {
    const { commitUnderWay } = this.store;
    let isOurs = !commitUnderWay.value;
    if (isOurs) commitUnderWay.next(true);
    return () => {
      if (isOurs) commitUnderWay.next((isOurs = false));
    };
  }

  /**
   * Settles the balance in dollars. Settles the points balance if only that differs, as after a change to another award flight with the
   * same taxes.
   */
  private settleBalance(given: readonly PaymentInput[] | (() => readonly PaymentInput[]), redisKey: string): Observable<unknown> {
    if (this.travelPro.isTravelPro && this.travelPro.travelProPayLater) return of(null);
    return this.readBreakdown().pipe(
      catchError(refuseUnpaid),
      switchMap((breakdown) => {
        const payments = typeof given === 'function' ? given() : given;
        const money = breakdown?.balanceDue ?? 0;
        const due = money || (breakdown?.pointsBalanceDue ?? 0);
        if (!payments.length && isWorthPaying(money))
          throw failureOf({ code: ApiErrorCode.NotPaid, message: 'Nothing pays the balance due.' });
        if (!due || (due > 0 && !payments.length)) return of(null);
        this.balanceIsUncertain = true;
        const settled$: Observable<unknown> = due > 0 ? this.pay(payments, redisKey) : this.balance.addRefunds();
        return settled$.pipe(catchError(refuseUnpaid));
      }),
    );
  }

  /**
   * Fails if the session contains other flights than the page shows: another tab may share the session and have sold another trip into it.
   */
  private pay(payments: readonly PaymentInput[], redisKey: string): Observable<unknown> {
    return this.balance.addPayments(payments, redisKey).pipe(
      tap(({ data }) => {
        const [paid, shown] = [data?.addPayments?.booking?.fullBooking, this.store.snapshot().booking];
        if (!paid || !shown || journeyKeysOf(paid) === journeyKeysOf(shown)) return;
        throw failureOf({ code: ApiErrorCode.BookingChanged, message: 'The session holds another trip than the page.' });
      }),
    );
  }

  /** After a failed attempt, only the session's booking shows what has been paid. */
  private readBreakdown(): Observable<Booking['breakdown']> {
    if (!this.balanceIsUncertain) return of(this.store.snapshot().booking?.breakdown);
    return this.bookings.getBookingFromState().pipe(
      timeout(this.status.patience),
      map((reply) => {
        if (!reply.data?.booking) throw failureOf(errorEntryOf(reply));
        return reply.data.booking.breakdown;
      }),
    );
  }

  /**
   * Checks the status if the commit has no answer, because the airline may have accepted it anyway. Keeps waiting for the answer too, since
   * it may be a refusal.
   */
  private commit(redisKey: string, options: CommitOptions): Observable<CommitStatus> {
    return this.commitBookingGraphV2(redisKey, options).pipe(
      catchError((failure: unknown) => (commitFailureOf(failure) === 'unknown' ? of(null) : throwError(() => failure))),
      connect((answer$) => {
        const begun$ = race(answer$, timer(Math.min(ANSWER_EXPECTED, this.status.patience))).pipe(take(1));
        return merge(answer$.pipe(ignoreElements()), begun$.pipe(switchMap(() => this.status.waitUntilBookingProcessed(redisKey))));
      }),
      take(1),
    );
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

  private readOutcome({ status, details }: CommitStatus): Observable<CommitResult> {
    const isDuplicate = !!details?.includes('nsk-server:DuplicateBooking');
    if (status !== (BookingCommitStatus.Success as string) && !isDuplicate) return throwError(() => refusalOf(details));
    const { booking: inHand } = this.store.snapshot();
    const recordLocator = parseRecord(details)?.['recordLocator'] as string | undefined;
    if (!isDuplicate) this.store.bookingCommittedSubject.next(true);
    return this.readBooking(recordLocator).pipe(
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

  /** Keeps trying to read the booking until the time limit for all attempts. */
  private readBooking(recordLocator?: string): Observable<Booking> {
    const lastName = this.store.snapshot().booking?.passengers[0]?.value.name?.last ?? '';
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
      map((reply) => {
        // After an answer with errors, the store still has the booking from before the commit.
        if (reply.errors || !reply.data?.booking) throw failureOf(errorEntryOf(reply));
        return reply.data.booking;
      }),
      retry({ delay: nextChance }),
      timeout(limit),
    );
  }
}

/** Turns an unknown outcome into a refusal: the traveller isn't charged before the commit, so they can safely try again. */
const refuseUnpaid = (failure: unknown) =>
  throwError(() => (commitFailureOf(failure) === 'unknown' ? failureOf({ code: ApiErrorCode.NotPaid, message: 'No answer.' }) : failure));

function refusalOf(details: string | null | undefined) {
  const plain = details?.trim() ?? '';
  const { code, message } = PLAIN_CODE.test(plain) ? { code: plain, message: undefined } : errorEntryOf({ message: details });
  return failureOf({ code: String(code ?? ApiErrorCode.BookingFailed), message });
}
