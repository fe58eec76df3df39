import { computed, Directive, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, filter, from, map, NEVER, of, switchMap, tap, throwError, throwIfEmpty } from 'rxjs';
import { FreeCommit } from '../../booking/free-commit/free-commit';
import { LateCheckIn } from '../../check-in/flow/late-check-in';
import { requestOf } from '../../core/booking/booking-data-service';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import { PendingCommit } from '../../core/booking/pending-commit';
import { ApiErrorCode } from '../../core/model/api-errors';
import { Flows } from '../../core/model/booking/booking-codes';
import { InsuranceSelectionEnum, insuranceSelectionValidator } from '../../core/model/forms/choice-rules';
import { paymentKeysOf } from '../../core/model/payment/uncharged-payments';
import { changesBookedTrip, flowOf, wayOutOf } from '../../core/navigation/flow';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { SessionLife } from '../../core/session/session-life';
import { StoreService } from '../../core/state/store-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { pageVisits } from '../../ui/page/page-visits';
import { FirstPass } from '../purchase/first-pass';
import { leadOutWithoutTrip } from '../purchase/lead-out-without-trip';
import { PaymentService } from '../purchase/payment-service';
import { bringPaymentScripts } from '../scripts/payment-scripts';
import type { Outcome } from '../submission/payment-handler';
import { PaymentSubmission } from '../submission/payment-submission';
import { AfterPurchase } from './after-purchase';
import { PromoEntry } from './promo-entry';
import { SoldOutFareAlert } from './sold-out-fare-alert';

/** The base of all payment pages: each visit loads what is owed, a press on Pay pays it, and the outcome leads to the next page. */
@Directive()
export abstract class PaymentPageBase {
  readonly payment = inject(PaymentService);
  readonly submission = inject(PaymentSubmission);
  readonly insurance = inject(TcInsuranceService);
  private readonly afterPurchase = inject(AfterPurchase);
  private readonly soldOutFare = inject(SoldOutFareAlert);
  private readonly checkIn = inject(LateCheckIn);
  private readonly outdated = inject(OutdatedTrip);
  protected readonly promo = inject(PromoEntry);
  private readonly committed = inject(CommittedBooking);
  private readonly pending = inject(PendingCommit);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly leadOut = leadOutWithoutTrip();

  /** Includes the query. A page that is kept alive serves one purchase after another. */
  readonly url = signal(this.router.url);
  readonly flow = computed(() => flowOf(this.url()));
  readonly query = computed(() => this.router.parseUrl(this.url()).queryParams as Partial<Record<string, string>>);

  /** The answer on trip protection, which each visit asks for again. */
  readonly insuranceForm = new FormGroup({
    insuranceSelection: new FormControl(InsuranceSelectionEnum.None, { nonNullable: true, validators: insuranceSelectionValidator }),
  });

  private visit$?: Observable<true>;
  readonly load = loadEachVisit(() => {
    this.url.set(this.router.url);
    this.insurance.resetService();
    this.insurance.hasEverSelectedInsurance.set(false);
    this.insuranceForm.reset();
    const { showExistingCharges, showFareDiff } = this.query();
    this.visit$ = this.payment.initialize(false, showExistingCharges === 'true', showFareDiff === 'true');
    return this.visit$.pipe(
      tap(() => {
        this.promo.begin();
        this.submission.enter();
      }),
      // Not during a payment, such as one that a reload has cut off: its booking must stay as it is.
      switchMap(() => (this.isFree() ? this.promo.reapply() : of(null))),
      // The promo code has lowered the price by now.
      tap(() => this.payment.restoreRewards()),
      throwIfEmpty(),
      catchError((failure: unknown) => this.leadOnFromPaidTrip(failure)),
    );
  });
  private readonly isLeaving = signal(false);
  readonly isPaying = computed(() => this.isLeaving() || ['paying', 'booked'].includes(this.submission.phase()));

  readonly isInsuranceOffered = toSignal(
    // An answer applies to one offer only. After it has been withdrawn, the next one asks again.
    this.insurance.insuranceIsAvailable$.pipe(tap((isOffered) => !isOffered && this.insuranceForm.reset())),
    { initialValue: false },
  );
  readonly showInsuranceCard = computed(
    () => this.payment.isNewBooking() && this.isInsuranceOffered() && !!this.insurance.totalPremium() && !!this.insurance.insuredAmount(),
  );

  private readonly firstPass = inject(FirstPass);
  /** The insurer's price depends on the rental car's order, so there is no offer without it. */
  readonly isInsuranceLoading = computed(
    () => this.payment.isNewBooking() && this.insurance.isOfferLoading() && (!!this.payment.order() || this.firstPass.isOrderAwaited()),
  );

  constructor() {
    const { entered$, left$, isShown } = pageVisits();
    bringPaymentScripts(entered$, left$);
    left$.pipe(takeUntilDestroyed()).subscribe(() => this.payment.destroy(this.visit$));
    const commits = inject(FreeCommit);
    // The new session doesn't have the half-paid trip, but the rest can also be paid on the trip's own page.
    inject(SessionLife)
      .ended$.pipe(
        filter(({ hadTrip }) => !hadTrip && isShown()),
        map(() => this.payment.halfPaid()),
        filter(Boolean),
        takeUntilDestroyed(),
      )
      .subscribe((trip) => void commits.leave(trip));
    // Payment pages of other flows may still be alive in the background.
    this.submission.outcome$.pipe(filter(isShown), takeUntilDestroyed()).subscribe((outcome) => this.tell(outcome));
  }

  private isFree() {
    return this.submission.phase() === 'idle' && !this.store.commitUnderWay.value;
  }

  /** Where Back leads if there is no page behind this one. */
  wayOut() {
    return wayOutOf(this.url(), this.store.snapshot().booking);
  }

  /**
   * If a traveller goes back just as the confirmation opens, this page has no trip to load: it is paid for and no longer in the session. So
   * this opens the confirmation again.
   */
  private leadOnFromPaidTrip(failure: unknown): Observable<never> {
    const { trip } = this.committed;
    const failed$ = throwError(() => failure);
    if (!this.url().startsWith(MobileBookingRoutes.Payment)) return this.leadOut(failure);
    if (!trip) return failed$;
    const { recordLocator } = trip;
    return from(this.afterPurchase.open(this.url(), { recordLocator })).pipe(switchMap((hasLeft) => (hasLeft ? NEVER : failed$)));
  }

  private tell(outcome: Outcome) {
    if (outcome.is === 'booked') void this.goToNextPage(outcome);
    else if (outcome.is === 'refused' && outcome.code === ApiErrorCode.FareSoldOut) void this.soldOutFare.open();
    else if (outcome.is === 'refused' && outcome.code === ApiErrorCode.BookingChanged && this.isBooked()) void this.leave();
  }

  private isBooked() {
    return changesBookedTrip(this.url()) || !!this.payment.halfPaid();
  }

  /** Somebody else has changed the trip, so the airline refuses every further payment for this change. */
  private async leave() {
    const booking = this.payment.booking() ?? this.payment.committedBooking();
    if (!booking) return;
    this.isLeaving.set(true);
    const isCheckIn = this.flow() === Flows.CheckIn;
    await (isCheckIn ? this.checkIn.leadOnUnpaid(booking, this.url()) : this.outdated.openAnew(requestOf(booking))).finally(() =>
      this.isLeaving.set(false),
    );
  }

  private async goToNextPage({ booking, recordLocator }: Extract<Outcome, { is: 'booked' }>) {
    const committed = this.payment.committedBooking();
    const paid = {
      recordLocator,
      booking: booking ?? null,
      before: this.payment.originalBooking(),
      earlierPayments: committed ? paymentKeysOf(committed) : undefined,
      // Known even if the outcome was learned late, when the means of payment are already forgotten.
      isPaidLater: this.pending.last?.isPaidLater,
    };
    const hasLeft = await this.afterPurchase.goOn(this.url(), paid, { recordLocator });
    if (!hasLeft) this.submission.resetProcessing();
  }
}
