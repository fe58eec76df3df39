import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PaymentSubmission } from './payment-submission';

/** Stays above the pay button until the outcome of the last payment is known. A toast says so too, but the traveller can close it. */
@Component({
  selector: 'app-dont-pay-again',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  template: `
    @if (phase() === 'unknown') {
      <p class="mb-2 text-sm leading-5 font-semibold text-warning" role="alert">Please don't pay again while we check your payment.</p>
    }
  `,
})
export class DontPayAgain {
  protected readonly phase = inject(PaymentSubmission).phase;
}
