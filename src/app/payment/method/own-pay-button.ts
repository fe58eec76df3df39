import { ChangeDetectionStrategy, Component, computed, CUSTOM_ELEMENTS_SCHEMA, effect, inject, input } from '@angular/core';
import type { Observable } from 'rxjs';
import { Subject } from 'rxjs';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import type { WalletPaymentInfo } from '../../core/model/payment/wallet-payment-info';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { PayMonthlyHandler } from '../pay-monthly/pay-monthly-handler';
import { UpliftService } from '../pay-monthly/uplift-service';
import type { PaymentMeans } from '../purchase/payment-means';
import { PaymentService } from '../purchase/payment-service';
import { OutcomeNotice } from '../submission/outcome-notice';
import type { PaymentHandler } from '../submission/payment-handler';
import { isBusyPhase, PaymentSubmission } from '../submission/payment-submission';
import { ApplePayHandler } from '../wallets/apple-pay-handler';
import { ApplePayService } from '../wallets/apple-pay-service';
import { GooglePayButton } from '../wallets/google-pay-button';
import { GooglePayService } from '../wallets/google-pay-service';
import type { MethodInUse } from './method-rules';

const CARD_NOT_TAKEN = 'This card type is not supported with Google Pay. Please try another card or payment method.';
const SHEET_FAILED = 'There was a problem completing your Google Pay payment. Please try again or use a different payment method.';

/** What the wallets' own buttons need of the payment form. */
interface PayingForm {
  method(): MethodInUse;
  payWith(way: Omit<PaymentHandler, 'showMissing'>): void;
}

/** The pay button for the methods that the form's own button can't handle: wallets and monthly payments. */
@Component({
  selector: 'app-own-pay-button',
  imports: [ButtonsLoading, ButtonsPrimary, GooglePayButton],
  // Apple draws its own button.
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Nobody may pay again until the outcome of the last payment is known.
  host: { class: 'block', '[inert]': "phase() === 'unknown'", '[class.opacity-50]': "phase() === 'unknown'" },
  template: `
    @switch (option()) {
      @case ('apple-pay') {
        <apple-pay-button class="block h-[53px] w-full" buttonstyle="black" type="book" locale="en-US" (click)="payWithApple($event)" />
      }
      @case ('google-pay') {
        <div
          class="h-[53px] w-full"
          sharedGooglePayButton
          [totalDue]="payment.totalDue()"
          [mayStart]="beginGooglePay"
          (paymentInitiated)="analytics.sendClickEvent('google_pay_button', 'initiate_google_pay')"
          (paymentSuccess)="payWithGoogle($event)"
          (cardUnsupported)="notice.stick(cardNotTaken)"
          (paymentError)="notice.stick(sheetFailed)"
          (sheetClosed)="googleSheet?.complete()"
        ></div>
      }
      @case ('pay-later') {
        <button
          sharedButtonsPrimary
          type="button"
          class="w-full"
          [disabled]="!isBusy() && (!uplift.tokenAvailable() || uplift.isLoading())"
          [sharedButtonsLoading]="isBusy()"
          (mousedown)="$event.preventDefault()"
          (click)="form().payWith(payMonthly)"
        >
          Complete Booking
        </button>
      }
    }
  `,
  styles: `
    apple-pay-button {
      --apple-pay-button-width: 100%;
      --apple-pay-button-height: 53px;
      --apple-pay-button-border-radius: 12px;
    }
  `,
})
export class OwnPayButton {
  readonly form = input.required<PayingForm>();

  protected readonly payment = inject(PaymentService);
  protected readonly phase = inject(PaymentSubmission).phase;
  protected readonly analytics = inject(GoogleAnalyticsSendService);
  protected readonly uplift = inject(UpliftService);
  protected readonly payMonthly = inject(PayMonthlyHandler);
  private readonly applePay = inject(ApplePayHandler);
  protected readonly notice = inject(OutcomeNotice);

  protected readonly option = computed(() => this.form().method().option);
  protected readonly isBusy = computed(() => isBusyPhase(this.phase()));
  protected readonly cardNotTaken = CARD_NOT_TAKEN;
  protected readonly sheetFailed = SHEET_FAILED;
  /** Emits the result of Google's sheet while that is open. */
  protected googleSheet?: Subject<PaymentMeans>;

  constructor() {
    const [{ userSelectedApplePay }, { userSelectedGooglePay }] = [inject(ApplePayService), inject(GooglePayService)];
    effect(() => {
      userSelectedApplePay.set(this.option() === 'apple-pay');
      userSelectedGooglePay.set(this.option() === 'google-pay');
    });
  }

  protected payWithApple(event: Event) {
    event.preventDefault();
    event.stopPropagation();
    this.form().payWith(this.applePay);
  }

  /** Lets the sheet open only if a payment may start now and nothing is missing. */
  protected readonly beginGooglePay = () => {
    let mayOpen = false;
    const authorise = (): Observable<PaymentMeans> => {
      mayOpen = true;
      return (this.googleSheet = new Subject<PaymentMeans>());
    };
    this.form().payWith({ authorise });
    return mayOpen;
  };

  protected payWithGoogle(info: WalletPaymentInfo) {
    this.googleSheet?.next({ by: 'googlePay', info });
  }
}
