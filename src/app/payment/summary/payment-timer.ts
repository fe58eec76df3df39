import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroClock } from '@ng-icons/heroicons/outline';

/** Shows how long the fare is still held. */
@Component({
  selector: 'booking-mobile-payment-timer',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex min-h-11 items-center gap-2.5 rounded-xl bg-tint px-3.5 py-1 text-primary-dark' },
  template: `
    <ng-icon class="flex-none" size="20px" [svg]="clock" />
    <!-- Screen readers read this only when the traveller goes to it, not every second. -->
    <b role="timer" class="font-heading text-base leading-5 font-semibold tabular-nums empty:hidden">{{ timeRemaining() }}</b>
    <p class="text-xs leading-4">Hello! Your session is timing out. Please complete your purchase.</p>
  `,
})
export class PaymentTimer {
  /** As "14:52"; empty before the countdown starts. */
  readonly timeRemaining = input.required<string>();

  protected readonly clock = heroClock;
}
