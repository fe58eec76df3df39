import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, inject, untracked, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { guestCountText } from '../../core/model/booking/guest-count-text';
import { FeatureFlag } from '../../core/model/feature-flag';
import { InsuranceSelectionEnum } from '../../core/model/forms/choice-rules';
import { PlatformService } from '../../platform/device/platform-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { payLabel } from '../method/method-rules';
import { OwnPayButton } from '../method/own-pay-button';
import { PayButton } from '../method/pay-button';
import { PaymentMethodsV2 } from '../method/payment-methods-v2';
import { waysOnOffer } from '../method/ways-to-pay';
import { PayMonthly } from '../pay-monthly/pay-monthly';
import { UpliftFromPricing } from '../pay-monthly/uplift-from-pricing';
import { isBusyPhase } from '../submission/payment-submission';
import { liveTripTotal } from '../trip-total/live-trip-total';
import { PaymentTotal } from '../trip-total/payment-total';
import { ClassicPayment } from './classic-payment';
import { PaymentFrame } from './payment-frame';
import { PaymentPageBase } from './payment-page-base';
import { pointsEarnedInParts } from './points-earned';
import { reachedOnce } from './section-scroll';

/**
 * The payment page for a new booking. The traveller pays with a form on the page or through dialogs. The pay button is in the bar with the
 * total, or in a drawer that also breaks it down.
 */
@Component({
  selector: 'app-booking-payment',
  imports: [
    ClassicPayment,
    IonContent,
    OwnPayButton,
    PayButton,
    PaymentFrame,
    PaymentMethodsV2,
    PaymentTotal,
    PayMonthly,
    UpliftFromPricing,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './booking-payment-page.html',
})
export class BookingPaymentPage extends PaymentPageBase {
  private readonly flags = inject(FeatureFlagService);
  private readonly platform = inject(PlatformService);
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
  protected readonly waysOnOffer = waysOnOffer();

  /** Read once a visit, because a typed card is gone with its form. */
  protected readonly isFormInPage = computed(
    () => this.load.state() === 'ready' && untracked(() => this.flags.isEnabledSync(FeatureFlag.PaymentRedesignPaymentMobile)),
  );
  protected readonly hasDrawer = this.flags.isEnabledSignal(FeatureFlag.PaymentRedesignDrawer);
  /** On a wide screen the total is beside the form instead, and the button below the form. */
  protected readonly paysInDrawer = computed(() => this.hasDrawer() && this.platform.compactViewport());
  private readonly total = liveTripTotal(pointsEarnedInParts(this.hasDrawer));
  protected readonly tripTotal = computed(() =>
    this.hasDrawer() && this.load.state() === 'ready' && !this.isPaying() ? this.total() : null,
  );

  protected readonly guests = computed(() => guestCountText(this.payment.passengerCount(), this.payment.infantCount()));

  private readonly frame = viewChild.required(PaymentFrame);
  private readonly form = viewChild(PaymentMethodsV2);
  private readonly classic = viewChild(ClassicPayment);
  protected readonly payingForm = computed(() => this.form() ?? this.classic());

  private readonly section = viewChild<ElementRef<HTMLElement>>('section');
  private readonly paymentFormInView = reachedOnce(
    this.section,
    computed(() => (this.isFormInPage() ? 50 : 30)),
  );
  protected readonly hasOwnButton = computed(
    () => this.paymentFormInView() && ![undefined, 'credit-card'].includes(this.payingForm()?.method().option),
  );
  protected readonly drawerSubmitButtonText = computed(() => {
    const form = this.form();
    if (!this.paymentFormInView()) return 'Continue';
    return form ? payLabel(form.method(), this.payment.totalDue()) : (this.classic()?.label() ?? 'Book Now');
  });
  protected readonly isBusy = computed(() => isBusyPhase(this.submission.phase()) || this.promo.isFetching());
  /** Nobody may pay again until the outcome of the last payment is known. */
  protected readonly isOff = computed(() => this.paymentFormInView() && this.submission.phase() === 'unknown');

  /** Scrolls to the next part that the traveller hasn't seen yet, and pays once there is none left. */
  protected onTotalDrawerContinue() {
    const isUnanswered = this.showInsuranceCard() && this.insuranceForm.value.insuranceSelection === InsuranceSelectionEnum.None;
    if (isUnanswered && !this.frame().isAtInsurance()) return this.frame().scrollToInsurance();
    const section = this.section()?.nativeElement;
    if (section && !this.frame().isAt(section)) return section.scrollIntoView({ behavior: this.behavior, block: 'start' });
    this.paymentFormInView.set(true);
    this.payingForm()?.onSubmit();
  }
}
