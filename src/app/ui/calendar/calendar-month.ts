import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import { DayPicker } from './day-picker';
import type { CalendarDay } from './weeks-of';
import { weeksOf } from './weeks-of';

/** Sort before and after every day. */
const EARLIER = '0';
const LATER = '9';

/** The days of one month of the calendar around it. */
@Component({
  selector: 'ui-calendar-month',
  imports: [NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'grid' },
  templateUrl: './calendar-month.html',
  styleUrl: './calendar-month.css',
})
export class CalendarMonth {
  protected readonly calendar = inject(DayPicker);

  readonly first = input.required<string>();
  readonly showNeighbours = input(false, { transform: booleanAttribute });
  /** How many weeks are left out at the beginning. */
  readonly skippedWeeks = input(0);

  protected readonly weeks = computed(() => weeksOf(this.first(), this.showNeighbours()).slice(this.skippedWeeks()));
  protected readonly today = dayjs().format(ISO_DATE_FORMAT);

  /** Other months' days are all alike here: so a tap redraws only the months that it changes. */
  protected readonly value = computed(() => this.calendar.value().map((day) => day && this.cut(day)), {
    equal: (a, b) => a.length === b.length && a.every((day, i) => day === b[i]),
  });
  protected readonly tabStop = computed(() => this.cut(this.calendar.tabStop()));

  /** Where a day lies in a range of several days. */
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
