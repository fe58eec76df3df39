import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, delay, map, of, retry, switchMap, tap, throwError, timeout, timer } from 'rxjs';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { BookingInitService } from '../api/booking-init-service';
import { errorCodeOf, errorEntryOf, failureOf, isOutcomeUnknown, parseRecord } from '../api/failure';
import type { Booking } from '../model/booking/booking';
import type { CommitStatus } from '../model/booking/purchase';
import type { ExternalReferralType } from '../model/booking/request-codes';
import { BookingStatus } from '../model/wire-enums';
import { TokenRefreshService } from '../session/token-refresh-service';
import { StoreService } from '../state/store-service';
import { BookingBalanceService } from './booking-balance-service';
import type { BookingReply } from './booking-data-service';
import { BookingDataService } from './booking-data-service';
import { COMMIT_BOOKING } from './booking-documents';
import { BookingGateway, BY_SESSION_ON_GRAPH_PATH } from './booking-gateway';
import { commitKey } from './commit-key';
import { BookingCommitStatus, CommitStatusService } from './commit-status-service';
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

/** Makes the session's booking, or its changes, final. */
@Injectable({ providedIn: 'root' })
export class BookingCommitService {
  private readonly gateway = inject(BookingGateway);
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
   * Pays or refunds the balance, commits, waits for the outcome and delivers the booking read anew. Whatever is refused fails; a
   * duplicate of another booking is delivered with the status `DuplicateBooking`.
   */
  commitBookingAndWaitUntilProcessed(
    payments: readonly PaymentInput[],
    { redisKey, ...options }: CommitOptions & { redisKey?: string } = {},
  ): Observable<BookingReply> {
    return defer(() => {
      const key = redisKey ?? this.generateCommitRedisKey(Date.now());
      const end = this.begin();
      return this.settleBalance(payments, key).pipe(
        switchMap(() => this.commit(key, options)),
        switchMap(() => this.status.waitUntilBookingProcessed(key)),
        switchMap((status) => this.readOutcome(status)),
        tap({ next: end, error: end, finalize: end }),
      );
    });
  }

  commitBookingGraphV2(redisKey: string, { sendReferral = true, notifyContacts = true, manifestComment }: CommitOptions = {}) {
    const options = this.store.snapshot().authenticated ? { graphPath: true } : BY_SESSION_ON_GRAPH_PATH;
    return (sendReferral ? this.readReferral() : of(null)).pipe(
      switchMap((externalReferral) => {
        const input = { redisKey, externalReferral, notifyContacts, ...(manifestComment && { manifestComment }) };
        return this.gateway.mutate(COMMIT_BOOKING, input, options);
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
  private settleBalance(payments: readonly PaymentInput[], redisKey: string): Observable<unknown> {
    if (this.travelPro.isTravelPro && this.travelPro.travelProPayLater) return of(null);
    return this.readBreakdown().pipe(
      switchMap((breakdown) => {
        const money = breakdown?.balanceDue ?? 0;
        const due = money || (breakdown?.pointsBalanceDue ?? 0);
        if (!due || (!money && due > 0 && !payments.length)) return of(null);
        this.balanceIsUncertain = true;
        return due > 0 ? this.balance.addPayments(payments, redisKey) : this.balance.addRefunds();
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
   * Without an answer the commit may have been taken all the same: its status will tell. On a line that has died no answer ever comes,
   * and whoever gave up waiting would book again.
   */
  private commit(redisKey: string, options: CommitOptions): Observable<unknown> {
    return this.commitBookingGraphV2(redisKey, options).pipe(
      timeout(this.status.patience),
      catchError((failure: unknown) => (isOutcomeUnknown(failure) ? of(null) : throwError(() => failure))),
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

  private readOutcome({ status, details }: CommitStatus): Observable<BookingReply> {
    const isDuplicate = !!details?.includes('nsk-server:DuplicateBooking');
    if (status !== (BookingCommitStatus.Success as string) && !isDuplicate) {
      const { code, message } = errorEntryOf({ message: details });
      return throwError(() => failureOf({ code: String(code ?? 'B2'), message }));
    }
    if (!isDuplicate) this.store.bookingCommittedSubject.next(true);
    return this.readBooking(parseRecord(details)?.['recordLocator'] as string | undefined).pipe(
      tap(({ data }) => {
        if (!data?.booking) return;
        this.balanceIsUncertain = false;
        // The store holds this same booking.
        if (isDuplicate && data.booking.info) data.booking.info.status = BookingStatus.DuplicateBooking;
      }),
    );
  }

  /** The airline has the booking: whatever keeps it from being read at once must not make it look refused. */
  private readBooking(recordLocator?: string): Observable<BookingReply> {
    const lastName = this.store.snapshot().booking?.passengers[0]?.value.name?.last ?? '';
    const { interval, times } = this.status.pace;
    const nextChance = (failure: unknown): Observable<unknown> => {
      if (errorCodeOf(failure) !== 'H2') return timer(interval);
      if (!recordLocator) return throwError(() => failure as Error);
      return this.newSession.refresh().pipe(
        catchError(() => of(null)),
        delay(interval),
      );
    };
    return (recordLocator ? this.bookings.retrieveBooking({ recordLocator, lastName }) : this.bookings.getBookingFromState()).pipe(
      timeout(this.status.patience),
      tap((reply) => {
        // Such an answer has left the store with the booking as it was before the commit.
        if (reply.errors) throw failureOf(errorEntryOf(reply));
      }),
      retry({ count: times, delay: nextChance }),
    );
  }
}
