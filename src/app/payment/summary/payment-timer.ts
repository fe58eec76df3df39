import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Shows how long the fare is still held. */
@Component({
  selector: 'booking-mobile-payment-timer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center gap-3.5 rounded-xl bg-primary px-4 py-2 text-white shadow-card' },
  template: `
    <!-- Screen readers read this only when the traveller goes to it, not every second. -->
    <b role="timer" class="font-heading text-2xl leading-8 font-semibold tabular-nums empty:hidden">{{ timeRemaining() }}</b>
    <p class="text-[13px] leading-[18px]">Hello! Your session is timing out. Please complete your purchase.</p>
  `,
})
export class PaymentTimer {
  /** As "14:52"; empty before the countdown starts. */
  readonly timeRemaining = input.required<string>();
}
