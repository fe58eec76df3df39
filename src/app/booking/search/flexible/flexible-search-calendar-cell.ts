/*
 * Turns one calendar day into what its cell shows and what a screen reader hears. Fares, loading
 * state, currency and selection all live in FlexibleSearchService, and the cell derives its values
 * from them for its own day and direction. A press goes back to the service through select, so the
 * cell keeps no selection itself.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { wholeDollars, wholePoints } from '../../../core/model/money/whole-prices';
import type { CalendarDay } from '../../../ui/calendar/weeks-of';
import { FlexibleSearchService } from './flexible-search-service';
import { ValueTagIcon } from './value-tag-icon';

/**
 * Rounds to hundreds first, which leaves at most one decimal: 12345 gives 123, then "12.3k", and
 * 9960 gives "10k".
 */
const thousands = (points: number) => `${Math.round(points / 100) / 10}k`;

/** One day of the fare calendar and its lowest price. */
@Component({
  selector: 'shared-feature-calendar-flexible-search-calendar-cell',
  imports: [ValueTagIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './flexible-search-calendar-cell.html',
  styleUrl: './flexible-search-calendar-cell.css',
})
export class FlexibleSearchCalendarCell {
  protected readonly search = inject(FlexibleSearchService);

  readonly day = input.required<CalendarDay>();
  readonly isDepart = input(false, { transform: booleanAttribute });
  readonly tabindex = input(-1);

  protected readonly weekday = computed(() => this.day().name.slice(0, 3));
  protected readonly fare = computed(() => this.search.fareOn(this.day().date, this.isDepart()));
  /**
   * A fare that is still present during loading can't be chosen, because select relies on this.
   */
  protected readonly isValidDate = computed(() => !!this.fare() && !this.search.isLoadingData());
  protected readonly isDateSelected = computed(() => !!this.fare() && this.search.selectedDate(this.isDepart()) === this.day().date);

  /**
   * Without a fare the amounts fall back to 0, so the template has to check for a fare before it
   * shows them.
   */
  protected readonly price = computed(() => {
    const { price = 0, dollarAddOns = 0 } = this.fare() ?? {};
    if (!this.search.displaysPoints()) return { short: wholeDollars(price), long: wholeDollars(price), addOns: '' };
    return { short: thousands(price), long: wholePoints(price), addOns: wholeDollars(dollarAddOns, true) };
  });

  protected readonly cellAriaLabel = computed(() => {
    const fare = this.fare();
    const { name } = this.day();
    if (!fare) return this.search.isLoadingData() ? name : `${name}, unavailable`;
    const price = this.search.displaysPoints()
      ? [`${wholePoints(fare.price)} points`, fare.dollarAddOns && `plus ${wholeDollars(fare.dollarAddOns)}`]
      : [wholeDollars(fare.price)];
    // Is false for a day that isn't selected. The filter below drops it, along with dollar add-ons
    // of 0 and a missing best value, so no empty parts are read out.
    const selected = this.isDateSelected() && (this.isDepart() ? 'depart date' : 'return date');
    return [name, ...price, fare.isBestValue && 'Best value', selected].filter(Boolean).join(', ');
  });

  protected select() {
    if (this.isValidDate()) this.search.selectDate(this.day().date, this.isDepart());
  }
}
