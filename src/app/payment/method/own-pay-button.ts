import { ChangeDetectionStrategy, Component, computed, CUSTOM_ELEMENTS_SCHEMA, effect, inject, Injector, input } from '@angular/core';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { PromoEntry } from '../page/promo-entry';
import { UpliftService } from '../pay-monthly/uplift-service';
import { PaymentService } from '../purchase/payment-service';
import { OutcomeNotice } from '../submission/outcome-notice';
import { isBusyPhase, PaymentSubmission } from '../submission/payment-submission';
import { GooglePayButton } from '../wallets/google-pay-button';
import { GooglePayHandler } from '../wallets/google-pay-handler';
import type { MethodInUse } from './method-rules';
import type { OwnHandler } from './ways-to-pay';
import { WAYS_TO_PAY } from './ways-to-pay';

const CARD_NOT_TAKEN = 'This card type is not supported with Google Pay. Please try another card or payment method.';
const SHEET_FAILED = 'There was a problem completing your Google Pay payment. Please try again or use a different payment method.';

/** What the wallets' own buttons need of the payment form. */
export interface PayingForm {
  method(): MethodInUse;
  payWith(way: OwnHandler): void;
}

/** The pay button for the methods that the form's own button can't handle: wallets and monthly payments. */
@Component({
  selector: 'app-own-pay-button',
  imports: [ButtonsLoading, ButtonsPrimary, GooglePayButton],
  // Apple draws its own button.
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '[inert]': 'isOff()', '[class.opacity-50]': 'isOff()' },
  template: `
    @let way = option();
    @switch (way) {
      @case ('apple-pay') {
        <apple-pay-button class="block h-[53px] w-full" buttonstyle="black" type="book" locale="en-US" (click)="payWithApple($event)" />
      }
      @case ('google-pay') {
        <div
          class="h-[53px] w-full"
          sharedGooglePayButton
          [totalDue]="payment.totalDue()"
          [mayStart]="mayOpenGoogleSheet"
          (paymentInitiated)="analytics.sendClickEvent('google_pay_button', 'initiate_google_pay')"
          (paymentSuccess)="googlePay.takePayment($event)"
          (cardUnsupported)="notice.stick(cardNotTaken)"
          (paymentError)="notice.stick(sheetFailed)"
          (sheetClosed)="googlePay.closeSheet()"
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
          (click)="pay()"
        >
          Complete Booking
        </button>
      }
      @case ('credit-card') {}
      @default never;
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
  protected readonly googlePay = inject(GooglePayHandler);
  private readonly injector = inject(Injector);
  protected readonly notice = inject(OutcomeNotice);

  protected readonly option = computed(() => this.form().method().option);
  protected readonly isBusy = computed(() => isBusyPhase(this.phase()));
  private readonly promo = inject(PromoEntry);
  /** Nobody may pay while the outcome of the last payment is unknown, or while a promo code is about to change the price. */
  protected readonly isOff = computed(() => this.phase() === 'unknown' || this.promo.isFetching());
  protected readonly cardNotTaken = CARD_NOT_TAKEN;
  protected readonly sheetFailed = SHEET_FAILED;
  protected readonly mayOpenGoogleSheet = () => this.googlePay.mayOpenSheet(() => this.pay());

  constructor() {
    // Google's sheet may be a window of its own, next to which the traveller can still choose another method. Without its button, nobody
    // hears from the sheet any more, and the payment would wait for it forever.
    effect((onCleanup) => {
      if (this.option() === 'google-pay') onCleanup(() => this.googlePay.closeSheet());
    });
  }

  protected payWithApple(event: Event) {
    event.preventDefault();
    event.stopPropagation();
    this.pay();
  }

  protected pay() {
    const { handler } = WAYS_TO_PAY[this.option()];
    if (handler) this.form().payWith(this.injector.get(handler));
  }
}
