import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { RadioInput } from '../../ui/form-field/radio-input';
import { FlexpayIcon } from './flexpay-icon';
import type { MethodOption } from './ways-to-pay';
import { METHOD_OPTIONS, WAYS_TO_PAY } from './ways-to-pay';

/** The ways to pay, side by side if there is room. */
@Component({
  selector: 'shared-payment-method-selector',
  imports: [FlexpayIcon, NgComponentOutlet, RadioInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-2 @lg:auto-cols-fr @lg:grid-flow-col', role: 'radiogroup', 'aria-label': 'How to pay' },
  template: `
    @for (option of options; track option) {
      @if (isShown[option]()) {
        @let way = ways[option];
        <label
          class="flex min-h-13 cursor-pointer items-center gap-3 rounded-xl border px-3.5 py-2 text-[0.9375rem] leading-5 font-semibold"
          [class]="option === selected() ? 'border-primary bg-tint/50 outline outline-primary' : 'border-field bg-white hover:border-muted'"
        >
          <input
            sharedRadioInput
            type="radio"
            name="payment-method"
            [value]="option"
            [checked]="option === selected()"
            (change)="selected.set(option)"
          />
          <span class="flex-1">
            {{ way.formName ?? way.name }}
            @if (option === 'pay-later') {
              <span class="flex items-center gap-1.5 text-xs text-muted">Powered by <shared-flexpay-icon /></span>
            }
          </span>
          @if (way.mark) {
            <ng-container [ngComponentOutlet]="way.mark" />
          }
        </label>
      }
    }
  `,
})
export class PaymentMethodSelector {
  readonly showApplePay = input.required<boolean>();
  readonly showGooglePay = input.required<boolean>();
  readonly showPayLater = input.required<boolean>();
  readonly selected = model<MethodOption>('apple-pay');

  protected readonly options = METHOD_OPTIONS;
  protected readonly ways = WAYS_TO_PAY;
  protected readonly isShown: Readonly<Record<MethodOption, () => boolean>> = {
    'apple-pay': this.showApplePay,
    'google-pay': this.showGooglePay,
    'credit-card': () => true,
    'pay-later': this.showPayLater,
  };
}
