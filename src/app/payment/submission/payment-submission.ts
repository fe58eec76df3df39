import { inject, Injectable, signal } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, EMPTY, filter, finalize, map, merge, retry, Subject, switchMap, take, takeUntil, tap, throwError, timer } from 'rxjs';
import { buildManifestComment } from '../../booking/assistance/manifest-comment';
import { commitFailureOf } from '../../core/booking/commit-failure';
import { CommitStatusService } from '../../core/booking/commit-status-service';
import { PendingCommit } from '../../core/booking/pending-commit';
import { TravelProService } from '../../core/booking/travel-pro-service';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { flowOf } from '../../core/navigation/flow';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { StoreService } from '../../core/state/store-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { InternationalConsentService } from '../consent/international-consent-service';
import { Balances } from '../purchase/balances';
import type { PaymentMeans } from '../purchase/payment-means';
import { PaymentService } from '../purchase/payment-service';
import { BookingPayment } from './booking-payment';
import { bookingChangeSummary } from './change-summary';
import { HotelPriceCheck } from './hotel-price-check';
import { OutcomeNotice } from './outcome-notice';
import type { Outcome, PaymentHandler } from './payment-handler';
import type { Press } from './payments-of-press';

export type PaymentPhase = 'idle' | 'checking' | 'paying' | 'booked' | 'unknown';

/** From the press until its outcome has led on. */
export const isBusyPhase = (phase: PaymentPhase) => phase !== 'idle' && phase !== 'unknown';

/** Between two rounds of questions for a commit that nobody could tell about. */
const PAUSE_MILLIS = 10_000;

interface Paid {
  outcome: Outcome & { is: 'booked' };
  /** The store's booking, which may have missed the commit. */
  inHand: Booking | null;
}

/** Owns the moment from the press on Pay until the airline has answered. */
@Injectable({ providedIn: 'root' })
export class PaymentSubmission {
  private readonly payments = inject(PaymentService);
  private readonly payment = inject(BookingPayment);
  private readonly hotelPrice = inject(HotelPriceCheck);
  private readonly consent = inject(InternationalConsentService);
  private readonly notice = inject(OutcomeNotice);
  private readonly pending = inject(PendingCommit);
  private readonly status = inject(CommitStatusService);
  private readonly travelPro = inject(TravelProService);
  private readonly balances = inject(Balances);
  private readonly timer = inject(PaymentTimerService);
  private readonly storage = inject(StorageService);
  private readonly router = inject(Router);
  private readonly store = inject(StoreService);

  private readonly phaseCell = signal<PaymentPhase>('idle');
  /** A press counts in `idle` alone. */
  readonly phase = this.phaseCell.asReadonly();
  private readonly outcomes = new Subject<Outcome>();
  /** Comes once for each payment, when the traveller has been told and may leave the page. */
  readonly outcome$: Observable<Outcome> = this.outcomes.asObservable();
  readonly bookingCommitted$ = this.outcome$.pipe(map(({ is }) => is === 'booked'));

  private paid?: Paid;

  /** Whoever leaves the page, or loses the trip, doesn't pay for it any more. */
  private readonly left$ = merge(this.router.events.pipe(filter((event) => event instanceof NavigationEnd)), this.store.bookingReset$);

  constructor() {
    this.store.bookingReset$.subscribe(() => {
      this.paid = undefined;
      if (this.phase() !== 'paying') this.phaseCell.set('idle');
    });
  }

  press(handler: PaymentHandler): void {
    if (!this.isFree() || this.isMissing(handler)) return;
    this.phaseCell.set('checking');
    void this.notice.dismiss();
    let isAuthorised = false;
    this.hotelPrice
      .check()
      .pipe(
        filter(Boolean),
        // Without a hotel this is still within the press: a wallet opens its sheet nowhere else.
        switchMap(() => {
          const said = this.amountsSaid();
          return handler.authorise().pipe(map((means) => ({ means, said })));
        }),
        take(1),
        tap(() => (isAuthorised = true)),
        // Within the press there is no time to ask: a browser gives a sheet to a finger only.
        switchMap((authorised) => this.consent.submitConsent().pipe(map(() => authorised))),
        takeUntil(this.left$),
        catchError((failure: unknown) => {
          this.notice.tellOfStop(failure);
          return EMPTY;
        }),
        finalize(() => {
          if (this.phase() !== 'checking') return;
          this.phaseCell.set('idle');
          if (isAuthorised) handler.finish?.();
        }),
      )
      .subscribe(({ means, said }) => this.pay(means, said, this.payments.isNewBooking(), handler));
  }

  /** Pays with the means that `PaymentService` holds, for pages that have checked everything themselves. */
  onSubmit(useExternalReferral = true): void {
    if (this.isFree()) this.pay(this.payments.means(), this.amountsSaid(), useExternalReferral);
  }

  /** Called by each payment page that has its booking. A payment that a reload has cut off is asked for before anybody can pay again. */
  enter(): void {
    if (this.store.commitUnderWay.value) return;
    // Of that payment everybody knows; what is in hand now is the next one.
    if (this.paid) this.pending.forget();
    const { sent } = this.pending;
    if (!sent) return this.leadOnIfBooked();
    void this.notice.dismiss();
    const original = this.payments.originalBooking();
    const { recordLocator, isPaidLater } = sent;
    const trip = { isNewBooking: !recordLocator, recordLocator: recordLocator ?? undefined, original, isPaidLater: !!isPaidLater };
    this.run(
      this.payment.learn(sent.redisKey, trip).pipe(tap(({ is }) => is === 'booked' && sent.hasExtras && this.notice.askToCheckExtras())),
    );
  }

  /** The page that should follow a payment didn't open. Another press leads there, and pays nothing. */
  resetProcessing(): void {
    if (this.phase() === 'booked') this.phaseCell.set('idle');
  }

  /**
   * A reload just as the next page opened comes back to the payment of a trip that is booked: nothing is left to pay, and the purchase was
   * reported.
   */
  private leadOnIfBooked() {
    const recordLocator = this.payments.booking()?.recordLocator;
    const { dollars, points } = this.amountsSaid();
    const isBooked = !!recordLocator && !dollars && !points && this.router.url.startsWith(MobileBookingRoutes.Payment);
    this.phaseCell.set(isBooked ? 'booked' : 'idle');
    if (isBooked) this.outcomes.next({ is: 'booked', recordLocator });
  }

  /** Shows all that is missing at once. */
  private isMissing(handler: PaymentHandler) {
    const isConsentMissing = this.consent.isMissing();
    if (isConsentMissing) this.consent.attemptedToContinueWithoutConsent.set(true);
    return handler.showMissing() || isConsentMissing;
  }

  /** Whether a press may pay. For a trip that is paid it leads on. */
  private isFree() {
    if (this.phase() !== 'idle' || this.store.commitUnderWay.value) return false;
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

  /** What the booking itself costs of what Pay says. */
  private amountsSaid() {
    return amountsDue(this.payments.booking(), this.payments.originalBooking());
  }

  private pay(means: PaymentMeans, said: Press['said'], sendReferral: boolean, handler?: PaymentHandler) {
    const { payments } = this;
    const booking = payments.booking();
    payments.means.set(means);
    this.storage.setItem(AppStorageKey.AdjustJourneyTotal, booking?.breakdown?.balanceDue ?? 0);
    // It holds for this press alone.
    const isPaidLater = means.by === 'later';
    this.travelPro.travelProPayLater = isPaidLater;
    const press: Press = {
      means,
      said,
      isNewBooking: payments.isNewBooking(),
      recordLocator: booking?.recordLocator ?? undefined,
      original: payments.originalBooking(),
      isPaidLater,
      appliedPoints: payments.appliedPoints(),
      appliedFlightCredits: payments.appliedFlightCredits(),
      currentUser: this.store.snapshot().user,
      manifestComment: booking && flowOf(this.router.url) === Flows.ModifyBooking ? buildManifestComment(booking) : undefined,
    };
    this.run(this.payment.pay(press, sendReferral), handler);
  }

  private run(payment$: Observable<Outcome>, handler?: PaymentHandler) {
    this.paid = undefined;
    this.phaseCell.set('paying');
    this.store.commitUnderWay.next(true);
    this.store.tellsPaymentItself.next(true);
    payment$.subscribe((outcome) => this.end(outcome, handler));
  }

  /** While a commit is under way nobody may leave the page: that ends before anything leads on. */
  private end(outcome: Outcome, handler?: PaymentHandler) {
    this.store.tellsPaymentItself.next(false);
    this.store.commitUnderWay.next(false);
    this.travelPro.travelProPayLater = false;
    if (outcome.is === 'booked') this.paid = { outcome, inHand: this.store.snapshot().booking };
    // A wallet's token is good for one try, and nobody keeps a card that hasn't paid.
    else this.payments.means.set({ by: 'nothing' });
    if (outcome.is === 'unknown') this.keepAsking();
    else if (outcome.is === 'refused') this.pending.forget();
    // Until the next page is there, a reload must lead to it, and not to a trip that seems to cost nothing.
    else this.left$.pipe(take(1)).subscribe(() => this.pending.forget());
    if (outcome.is === 'refused' && outcome.code === ApiErrorCode.FareSoldOut) this.timer.setFareSoldOut(true);
    handler?.finish?.(outcome);
    this.balances.read().subscribe();
    this.phaseCell.set(outcome.is === 'refused' ? 'idle' : outcome.is);
    this.notice.show(outcome, this.payments.isNewBooking(), () =>
      bookingChangeSummary(this.payments.booking(), this.payments.originalBooking()),
    );
    this.outcomes.next(outcome);
  }

  /** The airline may be done with the commit later on: then the page learns it by itself. */
  private keepAsking() {
    const { sent } = this.pending;
    if (!sent) return;
    const delay = (failure: unknown) => (commitFailureOf(failure) === 'unknown' ? timer(PAUSE_MILLIS) : throwError(() => failure));
    const learn = () => this.phase() === 'unknown' && this.enter();
    this.status
      .waitUntilBookingProcessed(sent.redisKey)
      .pipe(retry({ delay }), takeUntil(this.left$))
      .subscribe({ next: learn, error: learn });
  }
}
