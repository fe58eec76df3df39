import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import dayjs from 'dayjs';
import type { FlightDay } from '../../../booking/results/day-strip/flight-days';
import { isOffered } from '../../../booking/results/day-strip/flight-days';
import { dayOf, readDate } from '../../../core/model/time/calendar-day';

/** One day to which a booked flight can be moved. The days of the trip's current flights are marked. */
@Component({
  selector: 'shared-availability-carousel-post-purchase-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <button
      type="button"
      class="flex h-full min-h-16 w-full flex-col items-center justify-center border-b-3 border-transparent px-0.5 py-2 text-[0.6875rem] leading-4 tracking-tight whitespace-nowrap text-muted"
      [class]="look()"
      [tabIndex]="isTabStop() ? 0 : -1"
      [attr.aria-current]="isCurrentlySelected() ? 'date' : null"
      [attr.aria-disabled]="!canBeChosen()"
      (click)="choose()"
    >
      @if (label()) {
        <span>{{ label() }}</span>
      }
      <b class="font-heading text-[0.8125rem] leading-5 font-semibold">{{ day() }}</b>
      @if (!isOffered()) {
        <span>{{ flightDay().soldOut ? 'Sold Out' : 'No Flights' }}</span>
      }
    </button>
  `,
})
export class PostPurchaseDayCard {
  readonly flightDay = input.required<FlightDay>();
  readonly isOutbound = input(true);
  /** The departures of the flight being changed and of the trip's other flight. */
  readonly currentJourneyDate = input<string | null>();
  readonly currentInverseJourneyDate = input<string | null>();
  readonly isCurrentlySelected = input(false);
  /** Only one of the days can be reached with the tab key. */
  readonly isTabStop = input(false);
  /** True while the flights of another day are loading. */
  readonly isLoading = input(false);

  readonly clicked = output();

  protected readonly isOffered = computed(() => isOffered(this.flightDay()));
  protected readonly canBeChosen = computed(() => this.flightDay().selectable && !this.isLoading());
  // Non-breaking spaces keep the date on one line.
  protected readonly day = computed(() => dayjs(readDate(this.flightDay().date)).format('ddd,\u00a0MMM\u00a0D'));

  protected readonly label = computed(() => {
    const day = dayOf(this.flightDay().date);
    const [own, other] = this.isOutbound() ? ['Outbound', 'Return'] : ['Return', 'Outbound'];
    if (day === dayOf(this.currentJourneyDate())) return `Current ${own}`;
    return day === dayOf(this.currentInverseJourneyDate()) ? `Current ${other}` : '';
  });

  protected readonly look = computed(() => {
    if (this.isCurrentlySelected()) return 'border-primary! bg-[#f6faff] text-primary-dark!';
    return this.flightDay().selectable ? '[&>b]:text-ink' : 'cursor-not-allowed';
  });

  protected choose() {
    if (this.canBeChosen() && !this.isCurrentlySelected()) this.clicked.emit();
  }
}
