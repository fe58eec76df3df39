import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroClock } from '@ng-icons/heroicons/outline';

/** The time left from which the traveller is warned. */
const LAST_MINUTES = '05:00';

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
    <p class="text-xs leading-4">{{ text() }}</p>
  `,
})
export class PaymentTimer {
  /** As "14:52"; empty before the countdown starts. */
  readonly timeRemaining = input.required<string>();

  /** False if the traveller changes or cancels a booked trip. */
  readonly isNewBooking = input(false, { transform: booleanAttribute });

  protected readonly text = computed(() => {
    const left = this.timeRemaining();
    if (!left || left > LAST_MINUTES) return this.isNewBooking() ? "We're holding your price." : 'Time left to finish.';
    return `Hello! Your session is timing out.${this.isNewBooking() ? ' Please complete your purchase.' : ''}`;
  });
  protected readonly clock = heroClock;
}
