import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { ModalController } from '../../ui/modal/modal-controller';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { UpliftFromPricing } from '../pay-monthly/uplift-from-pricing';
import { UpliftService } from '../pay-monthly/uplift-service';
import { ApplePayIcon } from '../wallets/apple-pay-icon';
import { ApplePayService } from '../wallets/apple-pay-service';
import { GooglePayIcon } from '../wallets/google-pay-icon';
import { GooglePayService } from '../wallets/google-pay-service';

interface PaymentMethodOption {
  /** The dialog also closes with this name. */
  name: 'Apple Pay' | 'Google Pay' | 'Credit Card' | 'Pay Monthly';
  /** The wallets have logos of their own. */
  iconUrl?: string;
  iconSize: { width: number; height: number };
  isShown: () => boolean;
}

/** A dialog in which the traveller chooses a payment method. It closes with the name of that method. */
@Component({
  selector: 'app-payment-methods',
  imports: [ApplePayIcon, GooglePayIcon, ModalLayout, UpliftFromPricing],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <div header-content class="pb-3">
        <h2 class="text-xl">Payment Method</h2>
        <p class="font-sans text-sm font-normal">Select preferred payment type</p>
      </div>
      <div body-content class="flex flex-col gap-3 px-4 pb-8">
        @for (option of options; track option.name) {
          @if (option.isShown()) {
            <button
              type="button"
              class="card flex min-h-16 items-center gap-4 text-left hover:bg-tint"
              (click)="paymentMethodSelected(option.name)"
            >
              <span class="grid w-9 flex-none place-items-center">
                @switch (option.name) {
                  @case ('Apple Pay') {
                    <shared-apple-pay-icon />
                  }
                  @case ('Google Pay') {
                    <shared-google-pay-icon />
                  }
                  @default {
                    <img [src]="option.iconUrl" [width]="option.iconSize.width" [height]="option.iconSize.height" alt="" />
                  }
                }
              </span>
              <span class="flex-1 font-semibold">
                {{ option.name }}
                @if (option.name === 'Pay Monthly') {
                  <shared-uplift-from-pricing class="block text-sm font-normal text-muted" leadingText="from" />
                }
              </span>
              <img src="assets/icons/ArrowClaim.svg" width="20" height="20" alt="" />
            </button>
          }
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
  readonly applePayBlockedByInsuranceOrHotel = input(false);
  readonly googlePayBlockedByInsuranceOrHotel = input(false);

  private readonly modals = inject(ModalController);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  protected readonly applePay = inject(ApplePayService);
  protected readonly googlePay = inject(GooglePayService);
  private readonly isMonthlyOffered = toSignal(inject(UpliftService).isOffered$, { requireSync: true });

  protected readonly options: readonly PaymentMethodOption[] = [
    {
      name: 'Apple Pay',
      iconSize: { width: 35, height: 22 },
      isShown: computed(() => this.applePay.shouldShowApplePayButton() && !this.applePayBlockedByInsuranceOrHotel()),
    },
    {
      name: 'Google Pay',
      iconSize: { width: 35, height: 22 },
      isShown: computed(() => this.googlePay.isGooglePayReady() && !this.googlePayBlockedByInsuranceOrHotel()),
    },
    { name: 'Credit Card', iconUrl: 'assets/icons/CreditCard.svg', iconSize: { width: 31, height: 21 }, isShown: () => true },
    {
      name: 'Pay Monthly',
      iconUrl: 'assets/icons/calendar-coin.svg',
      iconSize: { width: 31, height: 31 },
      isShown: this.isMonthlyOffered,
    },
  ];

  protected paymentMethodSelected(name: PaymentMethodOption['name']) {
    this.analytics.sendClickEvent(`payment_method_select:${name}`, 'select_payment_method');
    void this.modals.dismiss(name);
  }
}
