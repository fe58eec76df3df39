/*
 * Lists the payment options as buttons and dismisses the modal with the one pressed. The list is a
 * computed signal over what waysOnOffer reports and the two blocking inputs, so it can change
 * while the dialog is open, for example when Google Pay becomes ready. Names and pictures come
 * from WAYS_TO_PAY. The choice isn't stored here: whoever opened the modal has to act on the
 * option it closes with.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { ModalController } from '../../ui/modal/modal-controller';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { UpliftFromPricing } from '../pay-monthly/uplift-from-pricing';
import { ApplePayService } from '../wallets/apple-pay-service';
import { GooglePayService } from '../wallets/google-pay-service';
import type { MethodOption } from './ways-to-pay';
import { METHOD_OPTIONS, WAYS_TO_PAY, waysOnOffer } from './ways-to-pay';

/** A dialog in which the traveller chooses a payment method. It closes with the chosen option. */
@Component({
  selector: 'app-payment-methods',
  imports: [ModalLayout, NgComponentOutlet, UpliftFromPricing],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <div header-content class="pb-3">
        <h2 class="text-xl">Payment Method</h2>
        <p class="font-sans text-sm font-normal">Select preferred payment type</p>
      </div>
      <div body-content class="flex flex-col gap-3 px-4 pb-8">
        @for (option of options(); track option) {
          @let way = ways[option];
          <button
            type="button"
            class="card flex min-h-16 items-center gap-4 text-left hover:bg-tint"
            (click)="paymentMethodSelected(option)"
          >
            <span class="grid w-9 flex-none place-items-center">
              @if (way.mark) {
                <ng-container [ngComponentOutlet]="way.mark" />
              } @else if (way.icon) {
                <img [src]="way.icon.url" [width]="way.icon.width" [height]="way.icon.height" alt="" />
              }
            </span>
            <span class="flex-1 font-semibold">
              {{ way.name }}
              @if (option === 'pay-later') {
                <shared-uplift-from-pricing class="block text-sm font-normal text-muted" leadingText="from" />
              }
            </span>
            <img src="assets/icons/ArrowClaim.svg" width="20" height="20" alt="" />
          </button>
        }
        @if (!applePay.isApplePayEnabled() && !googlePay.isGooglePayReady()) {
          <p class="card flex min-h-16 items-center gap-4 text-muted">
            <img src="assets/icons/payment-methods-slate-gray.svg" width="31" height="31" alt="" />
            More Payment Methods Coming Soon!
          </p>
        }
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class PaymentMethods {
  /**
   * A wallet that its input blocks is left out even if waysOnOffer reports it.
   */
  readonly applePayBlockedByInsuranceOrHotel = input(false);
  readonly googlePayBlockedByInsuranceOrHotel = input(false);

  private readonly modals = inject(ModalController);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  /**
   * The template asks both wallet services directly whether to show its closing note, so a wallet
   * that is enabled but blocked by an input doesn't bring the note up.
   */
  protected readonly applePay = inject(ApplePayService);
  protected readonly googlePay = inject(GooglePayService);
  /**
   * Has to run while the component is constructed, since waysOnOffer injects services and starts
   * an effect that checks Google Pay.
   */
  private readonly onOffer = waysOnOffer();

  protected readonly ways = WAYS_TO_PAY;
  protected readonly options = computed(() => {
    const isBlocked: Partial<Record<MethodOption, boolean>> = {
      'apple-pay': this.applePayBlockedByInsuranceOrHotel(),
      'google-pay': this.googlePayBlockedByInsuranceOrHotel(),
    };
    // The card needs its own test because it has no offered entry, so waysOnOffer leaves it out.
    // With Apple Pay and monthly payments on offer and Apple Pay blocked, the result is
    // credit-card, pay-later, in the order of METHOD_OPTIONS.
    return METHOD_OPTIONS.filter((option) => option === 'credit-card' || (this.onOffer().includes(option) && !isBlocked[option]));
  });

  protected paymentMethodSelected(option: MethodOption) {
    // The event carries the displayed name, not the key: pay-later is sent as
    // payment_method_select:Pay Monthly.
    this.analytics.sendClickEvent(`payment_method_select:${WAYS_TO_PAY[option].name}`, 'select_payment_method');
    void this.modals.dismiss(option);
  }
}
