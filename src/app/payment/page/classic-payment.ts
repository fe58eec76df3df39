import { ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject, input, output, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, Validators } from '@angular/forms';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { leadToMistake } from '../../ui/form-field/lead-to-mistake';
import { PaymentMethodsCard } from '../amounts/payment-methods-card';
import { PaymentTermsAndConditions } from '../amounts/payment-terms-and-conditions';
import { isRiskFree } from '../amounts/risk-free';
import { RiskFreeCancelation } from '../amounts/risk-free-cancelation';
import type { PaymentDetailsModalResult } from '../card/payment-details';
import { CountrySelector } from '../consent/country-selector';
import { InternationalConsent } from '../consent/international-consent';
import { InternationalConsentService } from '../consent/international-consent-service';
import { payLabel } from '../method/method-rules';
import type { InsuranceForm } from '../method/protection-answer';
import { protectionAnswer } from '../method/protection-answer';
import type { OwnHandler } from '../method/ways-to-pay';
import { isWallet } from '../method/ways-to-pay';
import { followWithOffer } from '../pay-monthly/monthly-offer';
import { PayMonthlyHandler } from '../pay-monthly/pay-monthly-handler';
import { UpliftService } from '../pay-monthly/uplift-service';
import { PaymentService } from '../purchase/payment-service';
import { VisaDataTokenCheckbox } from '../scripts/visa-data-token-checkbox';
import { OutcomeNotice } from '../submission/outcome-notice';
import { canPayAgain } from '../submission/payment-handler';
import { PaymentSubmission } from '../submission/payment-submission';
import { ClassicChoice } from './classic-choice';
import { ClassicPaymentHandler } from './classic-payment-handler';

/** Shows what pays for the trip, and lets the traveller choose it in dialogs. */
@Component({
  selector: 'app-classic-payment',
  imports: [
    CountrySelector,
    InternationalConsent,
    PaymentMethodsCard,
    PaymentTermsAndConditions,
    RiskFreeCancelation,
    VisaDataTokenCheckbox,
  ],
  providers: [ClassicChoice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  templateUrl: './classic-payment.html',
})
export class ClassicPayment {
  /** The answer on trip protection, if the page asks for one. */
  readonly insuranceForm = input<InsuranceForm>();

  readonly insuranceScrollRequested = output();

  protected readonly payment = inject(PaymentService);
  protected readonly consent = inject(InternationalConsentService);
  protected readonly choice = inject(ClassicChoice);
  private readonly submission = inject(PaymentSubmission);
  private readonly notice = inject(OutcomeNotice);
  private readonly uplift = inject(UpliftService);
  private readonly monthly = inject(PayMonthlyHandler);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  private readonly selectedMethod = inject(StoreService).selectedPaymentMethod;
  private readonly protection = protectionAnswer(this.insuranceForm);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';

  readonly method = this.choice.method;
  /** The id of the pay button, which is in the page's bar. */
  readonly payId = () => 'ti-pay-button';
  /** Wallets have a button of their own. */
  readonly hasOwnButton = computed(() => isWallet(this.method().option));
  protected readonly isMonthly = computed(() => this.method().option === 'pay-later');
  readonly label = computed(() => {
    if (this.isMonthly()) return 'Complete Booking';
    return this.hasOwnButton() ? payLabel(this.method(), this.payment.totalDue()) : this.payment.submitButtonText();
  });

  protected readonly processingCountry = inject(ExpediaService).paymentProcessingCountry;
  protected readonly asksForDataToken = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.VisaDataToken);
  protected readonly isRiskFree = computed(() => isRiskFree(this.payment.booking(), this.payment.hotel()));
  protected readonly pointsCountry = new FormControl<string | null>(null, Validators.required);

  constructor() {
    followWithOffer();
    effect(() => {
      const isWallet = this.hasOwnButton();
      untracked(() => this.protection.followWallet(isWallet));
    });
    effect(() => this.pointsCountry.setValue(this.consent.tavroPointsCountry(), { emitEvent: false }));
    this.pointsCountry.valueChanges.pipe(takeUntilDestroyed()).subscribe((country) => this.consent.tavroPointsCountry.set(country));
  }

  onSubmit() {
    this.reportPress();
    if (!this.isMonthly()) {
      const { choice } = this;
      const handler = new ClassicPaymentHandler({
        card: choice.card,
        showMissing: () => this.showMissing(),
        startAnew: () => choice.startAnew(),
        leadBack: () => this.leadToMethods(),
      });
      return this.submission.press(handler);
    }
    // After a refusal the traveller needs a new plan.
    if (this.uplift.tokenAvailable()) this.payWith(this.monthly);
    else void this.payMonthly(this.choice.openUpliftDetailsModal());
  }

  takeCard(card: PaymentDetailsModalResult) {
    this.choice.takeCard(card);
  }

  /** For payment methods that open a sheet of their own. */
  payWith(way: OwnHandler) {
    if (this.method().option === 'apple-pay') this.reportPress();
    this.submission.press({
      showMissing: () => this.showMissing(),
      authorise: () => way.authorise(),
      finish: (outcome) => {
        way.finish?.(outcome);
        if (outcome?.is === 'booked') this.choice.startAnew();
        if (canPayAgain(outcome)) this.leadToMethods();
      },
    });
  }

  protected choose() {
    if (this.submission.phase() !== 'idle') return;
    void this.notice.dismiss();
    void this.payMonthly(this.choice.openPaymentMethodsModal());
  }

  protected reportDataToken({ id, checked }: { id: string; checked: boolean }) {
    this.analytics.sendClickEvent(id, checked ? 'checked' : 'unchecked');
  }

  private reportPress() {
    this.analytics.sendClickEvent(`pay_now_button:${String(this.selectedMethod.value)}`, 'submit_payment');
  }

  private async payMonthly(isPlanned: Promise<boolean>) {
    if (await isPlanned) this.payWith(this.monthly);
  }

  private showMissing() {
    const isMethodMissing = this.choice.isMissing();
    const isProtectionOpen = this.protection.isOpen();
    this.pointsCountry.markAsTouched();
    if (isProtectionOpen) this.insuranceScrollRequested.emit();
    else if (!this.choice.isMade()) this.leadToMethods();
    return isMethodMissing || isProtectionOpen;
  }

  private leadToMethods() {
    leadToMistake(() => this.element.querySelector<HTMLElement>('booking-mobile-payment-methods-card') ?? undefined, this.behavior);
  }
}
