import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import dayjs from 'dayjs';
import { cardholderPoints } from '../../../core/model/flights/low-fares';
import { wholeDollars, wholePoints } from '../../../core/model/money/whole-prices';
import { readDate } from '../../../core/model/time/calendar-day';
import { Tooltip } from '../../../ui/tooltip/tooltip';
import type { FlightDay } from './flight-days';
import { isOffered } from './flight-days';

/** One day and its lowest price. */
@Component({
  selector: 'shared-availability-carousel-new-booking-card',
  imports: [Tooltip],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <button
      type="button"
      class="h-full w-full border-b-3 border-transparent px-0.5 pt-2.5 pb-2 text-xs leading-4 max-sm:text-[0.6875rem] max-sm:tracking-tight whitespace-nowrap text-muted"
      [class]="look()"
      [tabIndex]="isTabStop() ? 0 : -1"
      [attr.aria-current]="isCurrentlySelected() ? 'date' : null"
      [attr.aria-disabled]="!flightDay().selectable"
      [sharedTooltip]="constraint()"
      [enabled]="!!constraint()"
      [initFocusState]="false"
      (click)="choose()"
    >
      <span class="block">{{ day() }}</span>
      @for (line of prices(); track $index) {
        <b class="block font-heading font-semibold" [class]="$first ? 'text-base leading-[1.375rem]' : 'text-xs leading-4'">{{ line }}</b>
      } @empty {
        <span class="block leading-[1.375rem]">{{ flightDay().soldOut ? 'Sold Out' : 'No Flights' }}</span>
      }
    </button>
  `,
})
export class DateCarouselCard {
  readonly flightDay = input.required<FlightDay>();
  readonly isCurrentlySelected = input(false);
  /** Only one of the days can be reached with the Tab key. */
  readonly isTabStop = input(false);
  readonly isOutbound = input(true);
  readonly inPoints = input(false);
  /** Whether prices in the other currency are loading. */
  readonly hidesPrices = input(false);
  readonly isCardholderIncentive = input(false, { transform: booleanAttribute });
  /** Explains why a day can't be chosen if only the date of the other flight prevents it. */
  readonly explainsConstraint = input(false);

  readonly clicked = output();

  // Non-breaking, to keep it on one line.
  protected readonly day = computed(() => dayjs(readDate(this.flightDay().date)).format('ddd,\u00a0MMM D'));

  protected readonly prices = computed(() => {
    const { price, pointsPrice, taxesAndFees } = this.flightDay();
    if (!isOffered(this.flightDay())) return [];
    const points = this.isCardholderIncentive() ? cardholderPoints(pointsPrice ?? 0) : (pointsPrice ?? 0);
    const lines = this.inPoints() ? [wholePoints(points), `+${wholeDollars(taxesAndFees)}`] : [wholeDollars(price)];
    return this.hidesPrices() ? lines.map(() => '---') : lines;
  });

  protected readonly constraint = computed(() => {
    if (!this.explainsConstraint() || this.flightDay().selectable || !isOffered(this.flightDay())) return '';
    return this.isOutbound()
      ? 'Your departure flight must be before your selected return flight.'
      : 'Your return flight must be after your selected departure flight.';
  });

  protected readonly look = computed(() => {
    if (this.isCurrentlySelected()) return 'border-primary! bg-[#f6faff] font-semibold text-primary-dark!';
    return this.flightDay().selectable ? '[&>b]:text-ink' : 'cursor-not-allowed [&>b]:text-muted';
  });

  protected choose() {
    if (this.flightDay().selectable && !this.isCurrentlySelected()) this.clicked.emit();
  }
}
