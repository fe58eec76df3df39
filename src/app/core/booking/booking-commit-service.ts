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

/** The site that sent the traveller, as the device keeps it until a booking is made. */
export interface ExternalReferral {
  /** The site's name for the click. */
  sid: string;
  externalReferralType: ExternalReferralType;
  /** ISO time. */
  expiry?: string;
}

export interface CommitOptions {
  /** Whether the site that sent the traveller is told. */
  sendReferral?: boolean;
  notifyContacts?: boolean;
  manifestComment?: string;
}

export interface PaidCommit extends CommitOptions {
  redisKey?: string;
  /** Called just before the commit goes out: from then on only its key tells what became of it. */
  sending?: () => void;
}

/** What the airline has booked. */
export interface CommitResult {
  recordLocator?: string;
  /** Left out when it couldn't be read in time: the record locator will open it later. */
  booking?: Booking;
}

/** After this time without an answer to a commit, in milliseconds, its status is asked for. */
const ANSWER_EXPECTED = 15_000;
/** So long, in milliseconds, a traveller waits for the sight of a booking that is made. */
const READING_LIMIT = 30_000;

const journeyKeysOf = (booking: Booking) => getJourneyKeysFromBooking(booking).join();

/** The airline may write a plain code where it writes a record otherwise. */
const PLAIN_CODE = /^[A-Z]{1,2}\d{1,3}$/;

/** Makes the session's booking, or its changes, final. */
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
  /** Set while money may have moved that the store's booking doesn't show. */
  private balanceIsUncertain = false;

  generateCommitRedisKey(time: number) {
    return commitKey(this.session.navToken, time);
  }

  /**
   * Pays or refunds the balance, commits, waits for the outcome and delivers what is booked. Everything else fails, and `commitFailureOf`
   * tells whether the commit was refused or nobody knows. A duplicate of another booking is delivered with the status `DuplicateBooking`.
   * Payments given as a function are built once the store has the booking as the session holds it.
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

  /** Asks how a commit went that somebody has sent before, and delivers or fails as that would have. */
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

  /** Tells the app that a commit is under way, and gives what takes that back; whoever told it at the press of Pay takes it back there. */
  private begin() {
    const { commitUnderWay } = this.store;
    let isOurs = !commitUnderWay.value;
    if (isOurs) commitUnderWay.next(true);
    return () => {
      if (isOurs) commitUnderWay.next((isOurs = false));
    };
  }

  /** Money decides. Where only the points have changed, as with another award flight at the same taxes, they are evened out too. */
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

  /** Another tab may share the session and have sold another trip into it: nobody pays for flights that the page doesn't show. */
  private pay(payments: readonly PaymentInput[], redisKey: string): Observable<unknown> {
    return this.balance.addPayments(payments, redisKey).pipe(
      tap(({ data }) => {
        const [paid, shown] = [data?.addPayments?.booking?.fullBooking, this.store.snapshot().booking];
        if (!paid || !shown || journeyKeysOf(paid) === journeyKeysOf(shown)) return;
        throw failureOf({ code: ApiErrorCode.BookingChanged, message: 'The session holds another trip than the page.' });
      }),
    );
  }

  /** After an attempt that led to no booking, only the session knows what has been paid. */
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
   * Without an answer the commit may have been taken all the same: its status will tell. The answer is waited for beside that, since
   * there may be a refusal in it.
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
      // The airline has the booking: whatever keeps it from being read must not make it look refused.
      catchError(() => of(isDuplicate ? (inHand ?? undefined) : undefined)),
      map((booking) => {
        // The store holds this same booking.
        if (isDuplicate && booking?.info) booking.info.status = BookingStatus.DuplicateBooking;
        return { recordLocator: recordLocator ?? booking?.recordLocator ?? inHand?.recordLocator ?? undefined, booking };
      }),
    );
  }

  /** Asks again until there is the booking, in the time that there is for all attempts. */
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
        // An answer with errors has left the store with the booking as it was before the commit.
        if (reply.errors || !reply.data?.booking) throw failureOf(errorEntryOf(reply));
        return reply.data.booking;
      }),
      retry({ delay: nextChance }),
      timeout(limit),
    );
  }
}

/** Nobody is charged before the commit: whatever the answer would have been, the traveller may try again. */
const refuseUnpaid = (failure: unknown) =>
  throwError(() => (commitFailureOf(failure) === 'unknown' ? failureOf({ code: ApiErrorCode.NotPaid, message: 'No answer.' }) : failure));

function refusalOf(details: string | null | undefined) {
  const plain = details?.trim() ?? '';
  const { code, message } = PLAIN_CODE.test(plain) ? { code: plain, message: undefined } : errorEntryOf({ message: details });
  return failureOf({ code: String(code ?? ApiErrorCode.BookingFailed), message });
}
