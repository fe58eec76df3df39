import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonRippleEffect } from '@ionic/angular/ion-ripple-effect';
import type { CardType } from '../../core/model/forms/card-types';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { UpliftFromPricing } from '../pay-monthly/uplift-from-pricing';
import { ApplePayIcon } from '../wallets/apple-pay-icon';
import { GooglePayIcon } from '../wallets/google-pay-icon';

/** The chosen payment method. Pressing it lets the traveller choose another. */
@Component({
  selector: 'booking-mobile-payment-methods-card',
  imports: [ApplePayIcon, ChevronIcon, GooglePayIcon, IonRippleEffect, UpliftFromPricing],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <button
      type="button"
      class="card ion-activatable relative flex w-full items-center justify-between gap-3 overflow-hidden text-left font-semibold"
      [class.ring-2]="missingPaymentMethod()"
      [class.ring-danger]="missingPaymentMethod()"
      (click)="selectPaymentMethod.emit()"
    >
      <span class="grid min-w-0 gap-1">
        @if (isEmpty()) {
          <span class="text-primary-dark">Select Payment Method</span>
        }
        @if (missingPaymentMethod()) {
          <span class="text-sm text-danger">*Please select payment method for amount due</span>
        }
        @if (cardNumber()) {
          <span class="flex items-center gap-2">
            <img class="h-5 w-8" alt="selected credit card type" [src]="cardImageUrl()" />{{ cardTitle() }} - {{ cardNumber() }}
          </span>
        }
        @if (applePaySelected()) {
          <span class="flex items-center gap-2"><shared-apple-pay-icon />Apple Pay</span>
        }
        @if (googlePaySelected()) {
          <span class="flex items-center gap-2"><shared-google-pay-icon />Google Pay</span>
        }
        <!-- Hidden, not removed, because the provider's script fills it in before it is shown. -->
        <span [hidden]="!upliftPayment()"><shared-uplift-from-pricing leadingText="Pay Monthly from" /></span>
      </span>
      <shared-chevron-icon variant="mini" [class]="missingPaymentMethod() ? 'text-danger' : 'text-primary-dark'" />
      <ion-ripple-effect />
    </button>
  `,
})
export class PaymentMethodsCard {
  /** The traveller tried to pay without choosing a method. */
  readonly missingPaymentMethod = input(false, { transform: booleanAttribute });
  /** Masked. */
  readonly cardNumber = input<string | null>('');
  readonly cardImageUrl = input('');
  readonly cardType = input<CardType | string>();
  readonly cardTitle = input('');
  readonly upliftPayment = input(false, { transform: booleanAttribute });
  readonly applePaySelected = input(false, { transform: booleanAttribute });
  readonly googlePaySelected = input(false, { transform: booleanAttribute });

  readonly selectPaymentMethod = output();

  protected readonly isEmpty = computed(
    () => !this.cardNumber() && !this.upliftPayment() && !this.applePaySelected() && !this.googlePaySelected(),
  );
}
