/*
 * Turns the low fares into a list of days and shows each as a card inside a day strip. Inputs flow
 * down to the strip and the cards. A card's click goes to the strip's choose method, and the
 * strip's dateChanged is passed on to the parent. The selected day isn't stored here, so the
 * parent has to feed it back through selectedDate.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import dayjs from 'dayjs';
import { DayStrip } from '../../../booking/results/day-strip/day-strip';
import { getFlightAvailability } from '../../../booking/results/day-strip/flight-days';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import type { LowFareEstimate } from '../../../core/model/flights/low-fares';
import { PostPurchaseDayCard } from './post-purchase-day-card';

/** How many years ahead a flight can be moved. */
const YEARS_AHEAD = 5;

/** The days around the selected one. The traveller taps a day to see its flights. */
@Component({
  selector: 'shared-availability-carousel-post-purchase',
  imports: [DayStrip, PostPurchaseDayCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block [--day-width:max(27%,96px)] sm:[--day-width:112px]' },
  template: `
    <app-day-strip
      #strip
      [isOutbound]="isOutbound()"
      [days]="days()"
      [selectedDate]="selectedDate()"
      [isLoading]="isLoading()"
      (dateChanged)="dateChanged.emit($event)"
    >
      <ng-template #day let-day let-isSelected="isSelected" let-isTabStop="isTabStop">
        <shared-availability-carousel-post-purchase-card
          class="h-full"
          [flightDay]="day"
          [isOutbound]="isOutbound()"
          [currentJourneyDate]="currentJourneyDate()"
          [currentInverseJourneyDate]="currentInverseJourneyDate()"
          [isCurrentlySelected]="isSelected"
          [isTabStop]="isTabStop"
          [isLoading]="isLoading()"
          (clicked)="strip.choose(day)"
        />
      </ng-template>
    </app-day-strip>
  `,
})
export class PostPurchaseDateCarousel {
  readonly isOutbound = input(true);
  readonly lowFares = input<readonly LowFareEstimate[]>([]);
  /**
   * The cards use these two dates for their labels. With isOutbound false, the day of this one
   * reads "Current Return" and the day of the other "Current Outbound".
   */
  readonly currentJourneyDate = input<string | null>();
  readonly currentInverseJourneyDate = input<string | null>();
  /** The first possible day for a return flight, as "YYYY-MM-DD"; today by default. */
  readonly firstDate = input('');
  readonly selectedDate = input.required<string | null>();
  readonly isLoading = input(false, { transform: booleanAttribute });

  /** Emits the tapped day as "YYYY-MM-DD". */
  readonly dateChanged = output<string>();

  /**
   * The clock isn't a signal, so today is read again only when an input used here changes.
   */
  protected readonly days = computed(() => {
    const today = dayjs();
    // The limit changes its meaning with the direction: the last day for an outbound flight, the
    // first for a return flight. On 2030-03-01, the outbound limit is 2035-03-01.
    const limit = this.isOutbound() ? today.add(YEARS_AHEAD, 'year').format(ISO_DATE_FORMAT) : this.firstDate();
    return getFlightAvailability(this.lowFares(), this.isOutbound(), limit || today.format(ISO_DATE_FORMAT));
  });
}
