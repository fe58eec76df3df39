import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concat, defer, map, of, switchMap, tap, throwIfEmpty, timeout } from 'rxjs';
import { errorCodeOf, failureOf, isOutcomeUnknown } from '../../core/api/failure';
import type { CommitResult } from '../../core/booking/booking-commit-service';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingDataService, requestOf } from '../../core/booking/booking-data-service';
import { commitFailureOf } from '../../core/booking/commit-failure';
import type { CommitMemo, SentCommit } from '../../core/booking/pending-commit';
import { PendingCommit } from '../../core/booking/pending-commit';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Booking } from '../../core/model/booking/booking';
import { paymentKeysOf, unchargedPayments } from '../../core/model/payment/uncharged-payments';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { AfterCommit } from './after-commit';
import { CardSaving } from './card-saving';
import { refuseOtherMeans, rememberCard } from './earlier-payment';
import { AMOUNT_MISMATCH, PaymentStop } from './failure-words';
import { judgeBooking } from './judge-booking';
import type { Outcome } from './payment-handler';
import type { PaidTrip, Press } from './payments-of-press';
import { paymentsOfPress } from './payments-of-press';

/** How long, in milliseconds, an outcome waits for the booking to be read again after a failure. */
const READING_LIMIT = 10_000;

const refusalFor = (failure: unknown): Outcome =>
  failure instanceof PaymentStop
    ? { is: 'refused', code: failure.code, words: failure.words }
    : { is: 'refused', code: isOutcomeUnknown(failure) ? ApiErrorCode.BookingFailed : errorCodeOf(failure) };

/** Pays for the booking in hand, commits it and finds out what became of it. It never fails, and never pays twice. */
@Injectable({ providedIn: 'root' })
export class BookingPayment {
  private readonly commits = inject(BookingCommitService);
  private readonly bookings = inject(BookingDataService);
  private readonly promoCodes = inject(PromoCodeService);
  private readonly pending = inject(PendingCommit);
  private readonly cards = inject(CardSaving);
  private readonly afterCommit = inject(AfterCommit);
  private readonly errors = inject(ErrorService);
  private readonly store = inject(StoreService);

  pay(press: Press, sendReferral: boolean): Observable<Outcome> {
    const { recordLocator, original, manifestComment, isPaidLater } = press;
    const remember: CommitMemo = {
      kind: 'payment',
      recordLocator,
      journeysBefore: original?.journeys,
      earlierPayments: original ? paymentKeysOf(original) : undefined,
      purchase: this.afterCommit.recordPurchase(press),
      isPaidLater,
    };
    const options = { sendReferral, manifestComment, remember };
    return defer(() => {
      refuseOtherMeans(press, this.store.snapshot().booking);
      return this.cards.save(press.means);
    }).pipe(
      switchMap(() => this.redeemPromoCode(press)),
      switchMap(() => this.commits.commitBookingAndWaitUntilProcessed(() => this.paymentsFor(press), options)),
      map((committed) => this.outcomeOf(committed, press)),
      // The booking was discarded in the meantime.
      throwIfEmpty(() => failureOf({ code: ApiErrorCode.BookingFailed })),
      catchError((failure: unknown) => this.lookAgain(failure, press)),
      switchMap((outcome) => this.buyTheRest(press, outcome)),
      tap((outcome) => this.afterCommit.keepForRest(outcome, remember.purchase)),
    );
  }

  /** Finds out what became of a commit that had no answer, or that was sent before the page was reloaded. */
  learn(sent: SentCommit, trip: PaidTrip): Observable<Outcome> {
    return this.commits.learnOutcome(sent).pipe(
      map((committed) => this.outcomeOf(committed, trip)),
      // By now the app may have lost the booking, for instance with the login.
      catchError((failure: unknown) => this.lookAgain(failure, trip, this.pending.isLast(sent))),
      tap((outcome) => this.afterCommit.keepForRest(outcome, sent.purchase)),
    );
  }

  /** Until now the code was only tried out. A refused code is forgotten, because it would stop every later payment as well. */
  private redeemPromoCode({ original }: Press): Observable<unknown> {
    const code = this.promoCodes.codeToRedeem(original);
    if (!code) return of(null);
    return this.promoCodes.addPromoToBooking(code, false).pipe(
      catchError((failure: unknown) => {
        if (commitFailureOf(failure) !== 'refused') throw failure;
        const words = this.promoCodes.retrievePromoCodeErrorMessage(failure);
        this.promoCodes.clearPromoCode();
        throw new PaymentStop(errorCodeOf(failure), words);
      }),
    );
  }

  private paymentsFor(press: Press) {
    const { booking } = this.store.snapshot();
    // Checked again, because an earlier payment may only show up now.
    refuseOtherMeans(press, booking);
    const payments = booking && paymentsOfPress(press, booking);
    if (!payments) {
      this.errors.processError(new Error('Payment mismatch error'), { balDue: booking?.breakdown?.balanceDue, said: press.said.dollars });
      throw new PaymentStop('mismatch', AMOUNT_MISMATCH);
    }
    rememberCard(press.means);
    return payments;
  }

  private outcomeOf({ recordLocator, booking }: CommitResult, trip: PaidTrip): Outcome {
    // A booking that can't be read yet still counts as booked.
    const code = booking && judgeBooking(booking, trip);
    if (code === ApiErrorCode.NotPaid) return { is: 'refused', code, halfPaid: booking };
    return code ? { is: 'refused', code } : { is: 'booked', recordLocator: recordLocator ?? booking?.recordLocator ?? '', booking };
  }

  /** Reads the booking again: the airline's record decides, whatever went wrong on the way, and the page has to show its current state. */
  private lookAgain(failure: unknown, trip: PaidTrip, isSent = !!this.pending.sent): Observable<Outcome> {
    const { recordLocator, original } = trip;
    const isOpen = isSent && commitFailureOf(failure) === 'unknown';
    return this.readSession().pipe(
      switchMap((booking) => {
        // The commit gives a new booking its record locator. A booked trip already had one, so there the payments decide.
        if (!recordLocator && booking?.recordLocator) return of(this.outcomeOf({ booking }, trip));
        if (!isOpen) return of(refusalFor(failure));
        return this.isChangeCharged(booking, original).pipe(
          map((isCharged): Outcome => (isCharged ? this.outcomeOf({ booking: booking! }, trip) : { is: 'unknown' })),
        );
      }),
      tap((outcome) => {
        const isMade = outcome.is === 'booked' || (outcome.is === 'refused' && !!outcome.halfPaid);
        if (isMade) this.store.bookingCommittedSubject.next(true);
      }),
    );
  }

  private readSession(): Observable<Booking | null> {
    return this.bookings.getBookingFromState().pipe(
      timeout(READING_LIMIT),
      map(({ data }) => data?.booking ?? null),
      catchError(() => of(null)),
    );
  }

  /** A booked trip had its record locator before the change, so only its payments show whether the change went through. */
  private isChangeCharged(changed: Booking | null, original: Booking | null): Observable<boolean> {
    if (!changed?.recordLocator || !unchargedPayments(changed, original).length) return of(false);
    return this.bookings.getBooking(requestOf(changed)).pipe(
      timeout(READING_LIMIT),
      map(({ data }) => !!data?.booking && !unchargedPayments(changed, data.booking).length),
      catchError(() => of(false)),
    );
  }

  private buyTheRest({ means, isNewBooking }: Press, outcome: Outcome): Observable<Outcome> {
    return isNewBooking && outcome.is === 'booked' ? concat(this.afterCommit.buy(means, outcome.recordLocator), of(outcome)) : of(outcome);
  }
}
