import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { TravelProService } from '../../core/booking/travel-pro-service';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { FeatureFlag } from '../../core/model/feature-flag';
import { BrowserService } from '../../platform/browser/browser-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { openPaymentTermsLink } from '../amounts/open-payment-terms-link';
import { PaymentTermsAcknowledgment } from '../amounts/payment-terms-acknowledgment';
import { isRiskFree } from '../amounts/risk-free';
import { RiskFreeCancelation } from '../amounts/risk-free-cancelation';
import { InternationalConsent } from '../consent/international-consent';
import { InternationalConsentService } from '../consent/international-consent-service';
import { PaymentService } from '../purchase/payment-service';
import { VisaDataTokenCheckbox } from '../scripts/visa-data-token-checkbox';
import { PaymentSubmission } from '../submission/payment-submission';

/** The last questions before the traveller pays, and the terms that they accept by pressing the pay button. */
@Component({
  selector: 'app-before-paying',
  imports: [ButtonsSecondary, InternationalConsent, PaymentTermsAcknowledgment, RiskFreeCancelation, VisaDataTokenCheckbox],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  templateUrl: './before-paying.html',
})
export class BeforePaying {
  readonly paysWithPoints = input(false);
  /** The label of the pay button. */
  readonly label = input.required<string>();

  /** A travel agent books the trip and pays later. */
  readonly payLater = output<void>();

  private readonly flags = inject(FeatureFlagService);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  private readonly browser = inject(BrowserService);
  protected readonly payment = inject(PaymentService);
  protected readonly consent = inject(InternationalConsentService);
  protected readonly phase = inject(PaymentSubmission).phase;

  protected readonly pointsName = LOYALTY_REWARD_NAME;

  private readonly hotels = inject(ExpediaService);
  /** The country in which the payment for a hotel is processed, if one is bought with the flight. */
  protected readonly lodgingCountry = computed(() => (this.payment.isNewBooking() ? this.hotels.paymentProcessingCountry() : ''));

  private readonly isTravelPro = toSignal(inject(TravelProService).isTravelPro$, { requireSync: true });
  protected readonly mayPayLater = computed(() => this.isTravelPro() && !this.payment.booking()?.recordLocator);

  protected readonly asksForDataToken = this.flags.isEnabledSignal(FeatureFlag.VisaDataToken);
  protected readonly isRiskFree = computed(() => isRiskFree(this.payment.booking(), this.payment.hotel()));

  protected reportDataToken({ id, checked }: { id: string; checked: boolean }) {
    this.analytics.sendClickEvent(id, checked ? 'checked' : 'unchecked');
  }

  protected openLink(link: string) {
    openPaymentTermsLink(this.browser, link);
  }
}
