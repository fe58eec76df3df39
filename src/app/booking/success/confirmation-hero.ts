import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { WindowSeatView } from './window-seat-view';

/** Confirms the booking and shows its number. */
@Component({
  selector: 'shared-confirmation-hero',
  imports: [ButtonsPrimary, NgTemplateOutlet, Skeleton, WindowSeatView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block border-b border-tint-strong bg-tint px-4 pt-5 pb-4 text-center' },
  template: `
    <div class="mx-auto flex max-w-[1112px] flex-col items-center md:flex-row md:justify-center md:gap-16">
      <div class="w-full md:max-w-[440px] md:text-start">
        <p class="text-xs font-semibold tracking-[.08em] text-primary-dark">
          {{ lead() }}
        </p>
        <h1 class="text-[30px] leading-[38px] tracking-[-.01em]">{{ newBookingFlow() ? 'Riziza Done!' : 'Completed' }}</h1>
        <p class="my-3 rounded-card bg-white px-4 pt-3 pb-2.5 text-sm leading-5 text-muted shadow-card">
          Flight Confirmation Number:
          <b class="block font-heading text-[34px] leading-11 font-semibold tracking-[.08em] text-primary-dark select-all">{{
            recordLocator()
          }}</b>
        </p>
        @if (newBookingFlow() && confirmationEmail()) {
          <p class="text-sm leading-5 text-pretty text-muted">
            Your order summary and confirmation will be emailed to
            <b class="font-semibold wrap-anywhere text-ink">{{ confirmationEmail() }}</b> shortly.
          </p>
        }
        <div class="mt-4 max-md:hidden">
          <ng-container [ngTemplateOutlet]="points" />
          @if (!isEdit()) {
            <button type="button" sharedButtonsPrimary size="lg" class="mt-4" (click)="navigateToMyTrips.emit()">
              View Upgrade Options in My Trips
            </button>
          }
        </div>
      </div>
      @if (!hidesPicture()) {
        <app-window-seat-view class="my-4 h-[281px] w-[200px] shrink-0 md:h-[414px] md:w-[295px]" />
      }
      <div class="w-full md:hidden">
        <ng-container [ngTemplateOutlet]="points" />
        @if (shouldShowMyTripsButton()) {
          <button type="button" sharedButtonsPrimary size="lg" class="mt-4 w-full" (click)="navigateToMyTrips.emit()">
            View Upgrade Options in My Trips
          </button>
        }
      </div>
    </div>
    <ng-template #points>
      @if (tavroPointsEarn() === undefined || tavroPointsEarn()) {
        <p class="text-[15px] text-balance">
          You will earn
          @if (tavroPointsEarn() === undefined) {
            <app-skeleton class="inline-block! align-middle" width="30px" height="12px" label="Loading your points" />
            <b class="font-heading font-semibold text-primary-dark">TavroPoints</b>
          } @else {
            <b class="font-heading font-semibold whitespace-nowrap text-primary-dark">{{ tavroPointsEarn() }} TavroPoints</b>
          }
          with this booking.
        </p>
      }
    </ng-template>
  `,
})
export class ConfirmationHero {
  readonly recordLocator = input.required<string>();
  readonly confirmationEmail = input<string>();
  /** Undefined while loading; null if unknown. Nothing is said about 0 points. */
  readonly tavroPointsEarn = input<number | null>();
  /** False after a flight change. */
  readonly newBookingFlow = input.required({ transform: booleanAttribute });
  /** Whether something was added to a booked trip. */
  readonly isEdit = input(false, { transform: booleanAttribute });
  readonly shouldShowMyTripsButton = input(false);
  readonly hidesPicture = input(false, { transform: booleanAttribute });

  readonly navigateToMyTrips = output();

  protected readonly lead = computed(() => {
    if (!this.newBookingFlow()) return 'Your flight has been changed.';
    return this.isEdit() ? 'Your flight has been confirmed' : 'YOUR BOOKING IS CONFIRMED';
  });
}
