import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { LowFareEstimate } from '../../../core/model/flights/low-fares';
import { dateOf } from '../../../core/model/time/calendar-day';
import { DateCarouselCard } from './date-carousel-card';
import { daysBeside, getFlightAvailability } from './flight-days';

/** Offers the closest days with flights, for a day that is sold out. */
@Component({
  selector: 'app-days-beside',
  imports: [DateCarouselCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex justify-center gap-3' },
  template: `
    @for (day of days(); track day.date) {
      <shared-availability-carousel-new-booking-card
        class="w-28 overflow-hidden rounded-xl border border-field"
        [isTabStop]="true"
        [flightDay]="day"
        [inPoints]="inPoints()"
        [isCardholderIncentive]="isCardholderIncentive()"
        (clicked)="dateChanged.emit(dateOf(day.date))"
      />
    }
  `,
})
export class DaysBeside {
  readonly isOutbound = input(true);
  readonly lowFares = input<readonly LowFareEstimate[]>([]);
  readonly selectedDate = input.required<string | null>();
  /** The date of the other flight, which limits the days on offer. */
  readonly otherDate = input.required<string | null>();
  readonly inPoints = input(false);
  readonly isCardholderIncentive = input(false, { transform: booleanAttribute });

  /** The chosen day, as "YYYY-MM-DD". */
  readonly dateChanged = output<string>();

  protected readonly dateOf = dateOf;
  protected readonly days = computed(() =>
    daysBeside(getFlightAvailability(this.lowFares(), this.isOutbound(), this.otherDate()), this.selectedDate()),
  );
}
