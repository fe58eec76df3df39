import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import { DayPicker } from './day-picker';
import type { CalendarDay } from './weeks-of';
import { weeksOf } from './weeks-of';

/** These two sort before and after every date. */
const EARLIER = '0';
const LATER = '9';

/** The days of one month, inside a calendar. */
@Component({
  selector: 'ui-calendar-month',
  imports: [NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'grid', '[class.drawn-by-page]': '!!calendar.dayTemplate()' },
  templateUrl: './calendar-month.html',
  styleUrl: './calendar-month.css',
})
export class CalendarMonth {
  protected readonly calendar = inject(DayPicker);

  readonly first = input.required<string>();
  readonly showNeighbours = input(false, { transform: booleanAttribute });
  /** The number of weeks to leave out at the start of the month. */
  readonly skippedWeeks = input(0);

  protected readonly weeks = computed(() => weeksOf(this.first(), this.showNeighbours()).slice(this.skippedWeeks()));
  protected readonly today = dayjs().format(ISO_DATE_FORMAT);

  /** Replaces all dates outside this month by the same two values, so that a tap redraws only the months that it changes. */
  protected readonly value = computed(() => this.calendar.value().map((day) => day && this.cut(day)), {
    equal: (a, b) => a.length === b.length && a.every((day, i) => day === b[i]),
  });
  protected readonly tabStop = computed(() => this.cut(this.calendar.tabStop()));

  /** The day's position in the chosen range, if the range has more than one day. */
  protected placeOf(date: string) {
    const [start, end] = this.value();
    if (!start || !end || start >= end || date < start || date > end) return '';
    return date === start ? 'start' : date === end ? 'end' : 'between';
  }

  protected nameOf({ date, name }: CalendarDay) {
    const notes = this.calendar.endNames().filter((_, i) => this.value()[i] === date);
    if (this.calendar.isUnavailable()(date)) notes.push('unavailable');
    return notes.length ? `${name}, ${notes.join(', ')}` : name;
  }

  private cut(day: string) {
    const weeks = this.weeks();
    if (day < weeks[0]![0]!.date) return EARLIER;
    return day > weeks.at(-1)!.at(-1)!.date ? LATER : day;
  }
}
