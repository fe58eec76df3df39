import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  input,
  linkedSignal,
  numberAttribute,
  untracked,
} from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroChevronLeft, heroChevronRight } from '@ng-icons/heroicons/outline';
import dayjs from 'dayjs';
import { CalendarMonth } from './calendar-month';
import { DayPicker, lastDayOf, monthFrom } from './day-picker';

/** A calendar with arrows for the previous and the next month. The page's own content appears beside the arrows. */
@Component({
  selector: 'ui-calendar',
  imports: [CalendarMonth, NgIcon],
  providers: [{ provide: DayPicker, useExisting: Calendar }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.--columns]': 'columns()' },
  templateUrl: './calendar.html',
  styleUrls: ['./weekdays.css', './calendar.css'],
})
export class Calendar extends DayPicker {
  /** The number of months shown side by side. */
  readonly columns = input(1, { transform: numberAttribute });
  /** Fills up the first and the last week with the days of the neighbouring months. */
  readonly showNeighbours = input(false, { transform: booleanAttribute });

  protected readonly icons = { back: heroChevronLeft, on: heroChevronRight };

  /** Changes by itself only when the chosen day is out of sight. */
  private readonly page = linkedSignal<string, string>({
    source: () => monthFrom(this.value().find(Boolean) ?? this.min()),
    computation: (chosen, previous) => (previous && this.isShown(chosen, previous.value) ? previous.value : chosen),
  });
  readonly months = computed(() => Array.from({ length: this.columns() }, (_, i) => monthFrom(this.page(), i)));
  protected readonly titles = computed(() => this.months().map((month) => dayjs(month).format('MMMM YYYY')));
  protected readonly isFirst = computed(() => this.months()[0]! <= this.min());
  protected readonly isLast = computed(() => lastDayOf(this.months().at(-1)!) >= this.max());

  constructor() {
    super();
    let shown: string | undefined;
    effect(() => {
      const first = this.page();
      const last = lastDayOf(untracked(this.months).at(-1)!);
      if (shown && shown !== first) untracked(() => this.pageChanged.emit({ first, last }));
      shown = first;
    });
  }

  protected turn(count: number) {
    this.page.update((month) => monthFrom(month, count));
  }

  protected reveal(day: string) {
    if (!this.isShown(day, this.page())) this.page.set(monthFrom(day));
  }

  private isShown(day: string, page: string) {
    return day >= page && day < monthFrom(page, untracked(this.columns));
  }
}
