import { inject, Injectable, signal } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, filter, finalize, map, merge, of, Subject, take, takeUntil, tap } from 'rxjs';
import { buildManifestComment } from '../../booking/assistance/manifest-comment';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import type { CommitMemo, SentCommit } from '../../core/booking/pending-commit';
import { isBookingOf, PendingCommit } from '../../core/booking/pending-commit';
import type { PurchaseRecord } from '../../core/booking/purchase-record';
import { TravelProService } from '../../core/booking/travel-pro-service';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { flowOf } from '../../core/navigation/flow';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { duringCommit } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationType } from '../../platform/notifications/notification-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { Balances } from '../purchase/balances';
import type { PaymentMeans } from '../purchase/payment-means';
import { PaymentService } from '../purchase/payment-service';
import { BookingPayment } from './booking-payment';
import { CardSaving } from './card-saving';
import { bookingChangeSummary } from './change-summary';
import {
  CARD_NOT_SAVED,
  extrasWords,
  heldWords,
  isOnBoard,
  isToldByPage,
  LATER_HELD,
  LATER_PAID,
  LATER_UNPAID,
  REWARDS_CHANGED,
  TRY_AGAIN,
} from './failure-words';
import { OutcomeNotice } from './outcome-notice';
import type { Outcome, PaymentHandler } from './payment-handler';
import type { PaidTrip, Press } from './payments-of-press';
import { PressChecks } from './press-checks';

export type PaymentPhase = 'idle' | 'checking' | 'paying' | 'booked' | 'unknown';

/** From the press on Pay until its outcome has led the traveller on. */
export const isBusyPhase = (phase: PaymentPhase) => phase !== 'idle' && phase !== 'unknown';

interface Paid {
  outcome: Outcome & { is: 'booked' };
  /** The booking in the store, which may date from before the commit. */
  inHand: Booking | null;
}

/** Owns the payment from the press on Pay until the airline has answered. */
@Injectable({ providedIn: 'root' })
export class PaymentSubmission {
  private readonly payments = inject(PaymentService);
  private readonly payment = inject(BookingPayment);
  private readonly cards = inject(CardSaving);
  private readonly checks = inject(PressChecks);
  private readonly notice = inject(OutcomeNotice);
  private readonly rewardsNotice = failureMessage();
  private readonly pending = inject(PendingCommit);
  private readonly commits = inject(BookingCommitService);
  private readonly travelPro = inject(TravelProService);
  private readonly balances = inject(Balances);
  private readonly timer = inject(PaymentTimerService);
  private readonly storage = inject(StorageService);
  private readonly router = inject(Router);
  private readonly store = inject(StoreService);
  private readonly network = inject(NetworkService);

  private readonly phaseCell = signal<PaymentPhase>('idle');
  /** A press only counts while this is `idle`. */
  readonly phase = this.phaseCell.asReadonly();
  private readonly outcomes = new Subject<Outcome>();
  /** Emits once for each payment, when the traveller has been told the outcome and may leave the page. */
  readonly outcome$: Observable<Outcome> = this.outcomes.asObservable();
  readonly bookingCommitted$ = this.outcome$.pipe(map(({ is }) => is === 'booked'));

  private paid?: Paid;

  /** The traveller has left the page or lost the trip, so a payment that hasn't been sent yet must stop. */
  private readonly left$ = merge(this.router.events.pipe(filter((event) => event instanceof NavigationEnd)), this.store.bookingReset$);

  constructor() {
    this.payments.pointRebalance$.subscribe(() => this.rewardsNotice.tell(REWARDS_CHANGED));
    this.store.bookingReset$.subscribe(() => {
      this.paid = undefined;
      if (this.phase() !== 'paying') this.phaseCell.set('idle');
    });
  }

  press(handler: PaymentHandler): void {
    if (!this.isFree()) return;
    // Beside the messages about missing fields, the notice about the last refusal would look like a new one.
    this.notice.dismissRefusal();
    this.rewardsNotice.close();
    if (this.checks.isMissing(handler)) return;
    // After a failed payment, the form would forget the card's security code. On board, a phone may report no network although it has one.
    const hasNetwork = this.network.connectivityState() !== ConnectivityState.NoNetwork || isOnBoard(this.router.url);
    if (!hasNetwork) return this.notice.tellOfStop(TRY_AGAIN);
    this.phaseCell.set('checking');
    void this.notice.dismiss();
    this.checks
      .pass(handler)
      .pipe(
        takeUntil(this.left$),
        catchError((failure: unknown) => {
          this.notice.tellOfStop(TRY_AGAIN, failure);
          return EMPTY;
        }),
        finalize(() => this.phase() === 'checking' && this.phaseCell.set('idle')),
      )
      .subscribe(({ means, said }) => this.pay(means, said, this.payments.isNewBooking(), handler));
  }

  /** Pays with the means set in `PaymentService`, for pages that have already checked everything themselves. */
  onSubmit(useExternalReferral = true): void {
    if (this.isFree()) this.pay(this.payments.means(), this.payments.due(), useExternalReferral);
  }

  /**
   * Each payment page calls this once it has its booking. If a reload has cut off a payment, this finds out its outcome before anybody can
   * pay again.
   */
  enter(): void {
    if (this.store.commitUnderWay.value) {
      // After a reload, the app is already finding out about this payment.
      if (this.pending.sent) this.phaseCell.set('paying');
      return;
    }
    // The outcome of that payment is known, so the booking in hand is the next one to pay for.
    if (this.paid) this.pending.forget();
    const { sent } = this.pending;
    if (sent) this.learn(sent).subscribe((outcome) => this.follow(outcome));
    else if (!this.waitsForEarlier()) this.leadOnIfBooked();
  }

  /**
   * Finds out what became of a payment that was already sent. A payment page that is open in the meantime shows it as if the traveller had
   * just pressed Pay. There may be no such page, so the caller opens the confirmation if the trip is booked.
   */
  learn(sent: SentCommit): Observable<Outcome> {
    const { recordLocator, isPaidLater } = sent;
    const original = this.payments.committedBooking();
    const trip = { isNewBooking: !recordLocator, recordLocator: recordLocator ?? undefined, original, isPaidLater: !!isPaidLater };
    const payment$ = this.payment.learn(sent, trip).pipe(
      tap((outcome) => {
        const isBooked = outcome.is === 'booked' || (outcome.is === 'refused' && !!outcome.halfPaid);
        // The confirmation itself shows what became of a room that was ordered.
        const { room, ...others } = sent.purchase ?? {};
        if (isBooked) this.tellOfExtras(room?.state === 'chosen' ? sent.purchase : others, trip);
        if (outcome.is === 'refused') this.pending.forget();
      }),
    );
    return this.run(payment$, trip);
  }

  /** After some refusals, only the payment page tells the traveller how to go on. If they are elsewhere by now, this tells them. */
  tell(outcome: Outcome & { is: 'refused' }, { url }: SentCommit): void {
    const isOnPage = this.router.url.split('?')[0] === url.split('?')[0];
    if (isOnPage) this.outcomes.next(outcome);
    else if (isToldByPage(outcome.code, this.router.url)) this.notice.stick(LATER_UNPAID);
  }

  /** For travellers who have gone on to something else before the outcome was known. */
  async tellLater(isBooked: boolean, { isPaidLater, purchase }: Partial<CommitMemo> = {}) {
    // The page may be waiting for the outcome of another payment.
    const isWaiting = this.phase() === 'unknown' && (!!this.pending.sent || this.isEarlierOpen());
    if (!isWaiting) await this.notice.dismiss();
    if (!isBooked) this.notice.stick(LATER_UNPAID);
    else if (isPaidLater) this.notice.stick(LATER_HELD, NotificationType.Warning);
    else this.notice.stick(LATER_PAID, NotificationType.Success);
    if (isBooked) this.tellOfExtras(purchase, { isPaidLater });
    if (this.phase() === 'unknown' && !isWaiting) this.enter();
  }

  /** For when the next page didn't open after a payment. Another press then leads there without paying again. */
  resetProcessing(): void {
    if (this.phase() === 'booked') this.phaseCell.set('idle');
  }

  /** Keeps the traveller from paying for the same flights again. The app is already asking about the earlier payment (`tellLater`). */
  private waitsForEarlier() {
    const waits = this.isEarlierOpen();
    if (waits && this.phase() !== 'unknown') {
      this.phaseCell.set('unknown');
      this.notice.tellOfUnknown();
    }
    return waits;
  }

  /** Whether the outcome of a payment for these flights is unknown, although another payment or a log-out has followed it. */
  private isEarlierOpen() {
    const { booking } = this.store.snapshot();
    const isOpen = (sent: SentCommit) => sent.kind === 'payment' && !sent.isConfirmed && isBookingOf(sent, booking);
    return this.pending.earlier.some((sent) => isOpen(sent) && this.pending.isOwn(sent));
  }

  /**
   * A reload just as the next page opens returns to the payment of a trip that is already booked. Nothing is left to pay, and the purchase
   * has been reported, so this leads to the confirmation.
   */
  private leadOnIfBooked() {
    const recordLocator = this.payments.booking()?.recordLocator;
    const { dollars, points } = this.payments.due();
    const isBooked = !!recordLocator && !dollars && !points && this.router.url.startsWith(MobileBookingRoutes.Payment);
    this.phaseCell.set(isBooked ? 'booked' : 'idle');
    if (isBooked) this.outcomes.next({ is: 'booked', recordLocator });
  }

  /** Whether a press may pay. If the trip is already paid, the press leads to the confirmation instead. */
  private isFree() {
    if (this.phase() !== 'idle' || this.store.commitUnderWay.value) return false;
    // After a reload, the page may open before the app knows whose the earlier payment is.
    if (this.waitsForEarlier()) return false;
    if (!this.paid || !this.isStillPaid(this.paid)) return true;
    this.phaseCell.set('booked');
    this.outcomes.next(this.paid.outcome);
    return false;
  }

  private isStillPaid({ outcome, inHand }: Paid) {
    const { booking } = this.store.snapshot();
    if (booking === inHand) return true;
    return booking?.recordLocator === outcome.recordLocator && !booking.breakdown?.balanceDue && !booking.breakdown?.pointsBalanceDue;
  }

  private pay(means: PaymentMeans, said: Press['said'], sendReferral: boolean, handler?: PaymentHandler) {
    const { payments } = this;
    const booking = payments.booking();
    payments.means.set(means);
    this.storage.setItem(AppStorageKey.AdjustJourneyTotal, booking?.breakdown?.balanceDue ?? 0);
    // Applies to this press only.
    const isPaidLater = means.by === 'later';
    this.travelPro.travelProPayLater = isPaidLater;
    const press: Press = {
      isOnBoard: isOnBoard(this.router.url),
      means,
      said,
      isNewBooking: payments.isNewBooking(),
      recordLocator: booking?.recordLocator ?? undefined,
      original: payments.committedBooking(),
      isPaidLater,
      appliedPoints: payments.appliedPoints(),
      appliedFlightCredits: payments.appliedFlightCredits(),
      currentUser: this.store.snapshot().user,
      manifestComment: booking && flowOf(this.router.url) === Flows.ModifyBooking ? buildManifestComment(booking) : undefined,
    };
    const payment$ = this.payment.pay(press, sendReferral).pipe(
      // What was chosen with a half-paid trip isn't bought with the rest of its price, and with a held trip nothing is bought yet.
      tap(({ is }) => is === 'booked' && (isPaidLater || !press.isNewBooking) && this.tellOfExtras(this.pending.last?.purchase, press)),
    );
    this.run(payment$, press, handler).subscribe((outcome) => this.follow(outcome));
  }

  private run(payment$: Observable<Outcome>, trip: PaidTrip, handler?: PaymentHandler): Observable<Outcome> {
    return defer(() => {
      this.paid = undefined;
      this.phaseCell.set('paying');
      void this.notice.dismiss();
      this.store.tellsPaymentItself.next(true);
      return duringCommit(this.store, () => payment$);
    }).pipe(tap((outcome) => this.end(outcome, trip, handler)));
  }

  private end(outcome: Outcome, { isNewBooking }: PaidTrip, handler?: PaymentHandler) {
    this.store.tellsPaymentItself.next(false);
    this.travelPro.travelProPayLater = false;
    if (outcome.is === 'booked') {
      this.paid = { outcome, inHand: this.store.snapshot().booking };
      // Until the next page has opened, a reload must lead there, and not to a trip that seems to cost nothing.
      this.left$.pipe(take(1)).subscribe(() => this.pending.forget());
      if (this.cards.wasRefused) this.notice.stick(CARD_NOT_SAVED, NotificationType.Warning);
    } else {
      // A wallet's token is good for one try, and a card that hasn't paid must not be kept.
      this.payments.means.set({ by: 'nothing' });
    }
    if (outcome.is === 'refused') {
      // If this payment was refused before its commit, the last commit may be an earlier one whose outcome is still unknown.
      if (!this.pending.last?.isLeftOpen) this.pending.forget();
      if (outcome.halfPaid) this.payments.takeOver(outcome.halfPaid);
      if (outcome.code === ApiErrorCode.FareSoldOut) this.timer.setFareSoldOut(true);
    }
    handler?.finish?.(outcome);
    // If this payment went through after all, its own points would look as if they had been spent elsewhere.
    if (outcome.is !== 'unknown') this.balances.read().subscribe();
    this.phaseCell.set(outcome.is === 'refused' ? 'idle' : outcome.is);
    // After a reload, the page may already have read a new trip as a booked one.
    this.notice.show(outcome, isNewBooking, () => bookingChangeSummary(this.payments.booking(), this.payments.originalBooking()));
  }

  /** For a purchase whose extras the app hasn't bought, or not all of them, or of which it doesn't know. */
  private tellOfExtras(purchase: PurchaseRecord | undefined, trip: Partial<Press>) {
    const words = trip.isPaidLater ? heldWords(purchase, trip) : extrasWords(purchase);
    words.forEach((each) => this.notice.warnAboutTrip(each));
  }

  private follow(outcome: Outcome) {
    if (outcome.is === 'unknown') this.keepAsking();
    this.outcomes.next(outcome);
  }

  /** The airline may still finish the commit, so the page keeps asking for its status. Once the traveller has left, the app does that. */
  private keepAsking() {
    const { sent } = this.pending;
    if (!sent) return;
    const known$ = this.commits.waitForStatus(sent).pipe(
      catchError(() => of(null)),
      map(() => () => void (this.phase() === 'unknown' && this.enter())),
    );
    const isLeft$ = this.left$.pipe(map(() => () => this.pending.leaveOpen()));
    merge(known$, isLeft$)
      .pipe(take(1))
      .subscribe((goOn) => goOn());
  }
}
