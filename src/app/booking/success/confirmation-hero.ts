import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { PaidLine } from '../../core/booking/committed-booking';
import { wholePoints } from '../../core/model/money/whole-prices';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { HoldNotice } from '../../widgets/hold-notice/hold-notice';
import { AppPrice } from '../../widgets/price/app-price';
import { WindowSeatView } from './window-seat-view';

/** Confirms the booking, and shows its number and what was paid or given back. */
@Component({
  selector: 'shared-confirmation-hero',
  imports: [AppPrice, HoldNotice, Skeleton, WindowSeatView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block border-b border-tint-strong bg-tint px-4 py-4' },
  template: `
    <div class="mx-auto max-w-[640px]">
      <div class="flex items-center justify-between gap-3">
        <div class="min-w-0">
          <p class="text-xs font-semibold tracking-[.08em] text-primary-dark uppercase">
            {{ lead() }}
          </p>
          <h1 class="text-[1.875rem] leading-9.5 tracking-[-.01em]">{{ heading() }}</h1>
          @if (newBookingFlow() && confirmationEmail()) {
            <p class="mt-1.5 text-[0.8125rem] leading-4.5 text-muted">
              Your order summary and confirmation will be emailed to
              <b class="font-semibold wrap-anywhere text-ink">{{ confirmationEmail() }}</b> shortly.
            </p>
          }
        </div>
        @if (!hidesPicture()) {
          <app-window-seat-view class="h-36.5 w-26 shrink-0 large-letters:hidden" />
        }
      </div>
      <div class="mt-3.5 rounded-card bg-white px-4 pt-2.5 pb-3 shadow-card">
        <p class="text-[0.8125rem] leading-5 text-muted">
          Flight Confirmation Number:
          <b class="block font-heading text-[min(1.875rem,10vw)] leading-9.5 font-semibold tracking-[.08em] text-primary-dark select-all">{{
            recordLocator()
          }}</b>
        </p>
        @if (heldUntil(); as expiration) {
          <app-hold-notice class="mt-3" [expiration]="expiration" />
        }
        @if (paid(); as lines) {
          @for (line of lines; track $index) {
            @let isGivenBack = line.dollars < 0 || line.points < 0;
            <p class="mt-2 flex items-baseline justify-between gap-x-3 large-letters:flex-wrap border-t border-line pt-2.5 text-sm">
              <span
                >{{ isGivenBack ? 'You get back' : 'Paid' }} <span class="text-muted">· {{ line.means }}</span></span
              >
              @if (line.points) {
                <b class="font-heading text-base font-semibold whitespace-nowrap text-ink-navy">{{ wholePoints(abs(line.points)) }} pts</b>
              } @else {
                <app-price class="text-ink-navy" semibold formatWithComma size="md" [amount]="line.dollars" />
              }
            </p>
          }
        } @else {
          <app-skeleton class="mt-4" height="20px" label="Loading your payment" />
        }
      </div>
    </div>
  `,
})
export class ConfirmationHero {
  readonly recordLocator = input.required<string>();
  readonly confirmationEmail = input<string>();
  /** Null while loading. */
  readonly paid = input<readonly PaidLine[] | null>([]);
  /** False after a flight change. */
  readonly newBookingFlow = input.required({ transform: booleanAttribute });
  /** Whether something was added to a booked trip. */
  readonly isEdit = input(false, { transform: booleanAttribute });
  /** When the booking expires, if nothing is paid yet. Empty as long as that isn't known. */
  readonly heldUntil = input<string | null>();
  readonly hidesPicture = input(false, { transform: booleanAttribute });

  protected readonly wholePoints = wholePoints;
  protected readonly abs = Math.abs;
  private readonly isHeld = computed(() => typeof this.heldUntil() === 'string');
  protected readonly lead = computed(() => {
    if (!this.newBookingFlow()) return 'Your flight has been changed.';
    if (this.isHeld()) return 'YOUR BOOKING IS ON HOLD';
    return this.isEdit() ? 'Your flight has been confirmed' : 'YOUR BOOKING IS CONFIRMED';
  });
  protected readonly heading = computed(() => {
    if (!this.newBookingFlow()) return 'Completed';
    return this.isHeld() ? 'Not Paid Yet' : 'Riziza Done!';
  });
}
