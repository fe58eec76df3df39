import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { RadioInput } from '../../ui/form-field/radio-input';
import { ApplePayIcon } from '../wallets/apple-pay-icon';
import { GooglePayIcon } from '../wallets/google-pay-icon';
import { FlexpayIcon } from './flexpay-icon';
import type { MethodOption } from './method-rules';

/** The ways to pay, one above the other. */
@Component({
  selector: 'shared-payment-method-selector',
  imports: [ApplePayIcon, FlexpayIcon, GooglePayIcon, RadioInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-2', role: 'radiogroup', 'aria-label': 'How to pay' },
  template: `
    @for (card of cards; track card.option) {
      @if (card.isShown()) {
        <label
          class="flex min-h-13 cursor-pointer items-center gap-3 rounded-xl border px-3.5 py-2"
          [class]="
            card.option === selected() ? 'border-primary bg-tint/50 outline outline-primary' : 'border-field bg-white hover:border-muted'
          "
        >
          <input
            sharedRadioInput
            type="radio"
            name="payment-method"
            [value]="card.option"
            [checked]="card.option === selected()"
            (change)="selected.set(card.option)"
          />
          <span class="flex-1">
            {{ card.text }}
            @if (card.option === 'pay-later') {
              <span class="flex items-center gap-1.5 text-xs text-muted">Powered by <shared-flexpay-icon /></span>
            }
          </span>
          @switch (card.option) {
            @case ('apple-pay') {
              <shared-apple-pay-icon />
            }
            @case ('google-pay') {
              <shared-google-pay-icon />
            }
          }
        </label>
      }
    }
  `,
})
export class PaymentMethodSelector {
  readonly showApplePay = input(true);
  readonly showGooglePay = input(false);
  readonly showPayLater = input(false);
  readonly selected = model<MethodOption>('apple-pay');

  protected readonly cards: readonly { option: MethodOption; text: string; isShown: () => boolean }[] = [
    { option: 'apple-pay', text: 'Apple Pay', isShown: this.showApplePay },
    { option: 'google-pay', text: 'Google Pay', isShown: this.showGooglePay },
    { option: 'credit-card', text: 'Credit or Debit Card', isShown: () => true },
    { option: 'pay-later', text: 'Pay Later', isShown: this.showPayLater },
  ];
}
