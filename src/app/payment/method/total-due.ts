/*
 * Derives what the template shows around the total from the method in use, the booking and the
 * phase of the submission. Apart from the required method input, the state belongs to injected
 * services, and the computed signals here follow it, so there is nothing to refresh by hand. The
 * class doesn't start a payment itself: its two methods only report a checkbox and open a link.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { TravelProService } from '../../core/booking/travel-pro-service';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { FeatureFlag } from '../../core/model/feature-flag';
import { PaymentType } from '../../core/model/payment/payment-type';
import { BrowserService } from '../../platform/browser/browser-service';
import { PlatformService } from '../../platform/device/platform-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { openPaymentTermsLink } from '../amounts/open-payment-terms-link';
import { PaymentTermsAcknowledgment } from '../amounts/payment-terms-acknowledgment';
import { isRiskFree } from '../amounts/risk-free';
import { RiskFreeCancelation } from '../amounts/risk-free-cancelation';
import { InternationalConsent } from '../consent/international-consent';
import { InternationalConsentService } from '../consent/international-consent-service';
import { PaymentService } from '../purchase/payment-service';
import { DO_NOT_PAY_AGAIN } from '../submission/failure-words';
import { isBusyPhase, PaymentSubmission } from '../submission/payment-submission';
import { VisaDataTokenCheckbox } from '../scripts/visa-data-token-checkbox';
import type { MethodInUse } from './method-rules';
import { payLabel } from './method-rules';

/** The amount to pay, the terms that the traveller accepts, and the pay button, which submits the surrounding form. */
@Component({
  selector: 'app-total-due',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    InternationalConsent,
    PaymentTermsAcknowledgment,
    RiskFreeCancelation,
    CurrencyPipe,
    VisaDataTokenCheckbox,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card @container block' },
  templateUrl: './total-due.html',
})
export class TotalDue {
  readonly method = input.required<MethodInUse>();

  /** A travel agent books the trip and pays later. */
  readonly payLater = output<void>();

  private readonly flags = inject(FeatureFlagService);
  private readonly platform = inject(PlatformService);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  private readonly browser = inject(BrowserService);
  protected readonly payment = inject(PaymentService);
  protected readonly consent = inject(InternationalConsentService);
  /**
   * Only the phase is taken from PaymentSubmission. This class reads it and leaves changing it to
   * others.
   */
  protected readonly phase = inject(PaymentSubmission).phase;

  protected readonly paysWithPoints = computed(() => this.method().type === PaymentType.Rewards);
  /**
   * With points, the label comes from the payment service as it stands. For other methods it is
   * built from the method and the total, so it changes with either.
   */
  protected readonly label = computed(() =>
    this.paysWithPoints() ? this.payment.submitButtonText() : payLabel(this.method(), this.payment.totalDue()),
  );
  /**
   * Tests against the card instead of listing the others, so apple-pay, google-pay and pay-later
   * all give true, as would an option added later.
   */
  protected readonly hasOwnButton = computed(() => this.method().option !== 'credit-card');
  protected readonly pointsName = LOYALTY_REWARD_NAME;
  /** A toast says so too, but the traveller can close it. */
  protected readonly doNotPayAgain = DO_NOT_PAY_AGAIN;
  protected readonly isBusy = computed(() => isBusyPhase(this.phase()));

  /**
   * Asked for the country only when the booking is new, so a hotel lookup can't set one while an
   * existing trip is paid for.
   */
  private readonly hotels = inject(ExpediaService);
  /** The country in which the payment for a hotel is processed, if one is bought with the flight. */
  protected readonly lodgingCountry = computed(() => (this.payment.isNewBooking() ? this.hotels.paymentProcessingCountry() : ''));

  /**
   * Kept as a signal so that hidesPay follows the flag, too. The flag alone isn't enough: in a
   * viewport that isn't compact, hidesPay stays false.
   */
  private readonly hasDrawer = this.flags.isEnabledSignal(FeatureFlag.PaymentRedesignDrawer);
  /** The drawer with the total has the button instead. */
  protected readonly hidesPay = computed(() => this.hasDrawer() && this.platform.compactViewport());
  /**
   * With requireSync, isTravelPro$ must emit as soon as it is subscribed to. Otherwise toSignal
   * throws and the component can't be created.
   */
  private readonly isTravelPro = toSignal(inject(TravelProService).isTravelPro$, { requireSync: true });
  /**
   * A record locator rules paying later out, even for a travel agent. A booking without one, or no
   * booking at all, doesn't.
   */
  protected readonly mayPayLater = computed(() => this.isTravelPro() && !this.payment.booking()?.recordLocator);

  protected readonly asksForDataToken = this.flags.isEnabledSignal(FeatureFlag.VisaDataToken);
  /**
   * Inside the arrow function, the bare name is the imported function. The field of the same name
   * is reachable only through this.
   */
  protected readonly isRiskFree = computed(() => isRiskFree(this.payment.booking()));

  /**
   * The checkbox's id becomes the name of the event. The tick is only reported here, not kept.
   */
  protected reportDataToken({ id, checked }: { id: string; checked: boolean }) {
    this.analytics.sendClickEvent(id, checked ? 'checked' : 'unchecked');
  }

  /**
   * The helper is handed the browser service because inject() can't be called from a click
   * handler.
   */
  protected openLink(link: string) {
    openPaymentTermsLink(this.browser, link);
  }
}
