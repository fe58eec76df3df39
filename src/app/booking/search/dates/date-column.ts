/*
 * Shows a label above either a date, split into month, day and weekday, or a prompt to select one.
 * The date input goes through readDate and dayjs into shown, and the template picks its branch by
 * whether that is null.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import dayjs from 'dayjs';
import type { DateLike } from '../../../core/model/time/calendar-day';
import { readDate } from '../../../core/model/time/calendar-day';

/** One date of a trip, or a prompt to choose it. */
@Component({
  selector: 'app-date-column',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block min-w-0 text-left' },
  template: `
    <span class="kit-field-label block">{{ label() }}</span>
    @if (shown(); as date) {
      <span class="flex h-7 items-baseline gap-1 whitespace-nowrap text-ink-navy">
        {{ date.format('MMM') }} <b class="text-[1.375rem] leading-7 font-semibold">{{ date.format('DD') }}</b>
      </span>
      <span class="block text-xs text-muted">{{ date.format('dddd') }}</span>
    } @else {
      <span class="flex h-11 items-center gap-2 text-[0.9375rem] leading-5 font-semibold text-primary">
        <img src="assets/icons/simple-calendar.svg" width="17" height="17" alt="" />
        Select Date
      </span>
    }
  `,
})
export class DateColumn {
  readonly label = input.required<string>();
  readonly date = input<DateLike>(null);

  /**
   * An invalid date becomes null, so an absent date leads to the prompt instead of the text
   * "Invalid Date". For 2027-06-03 the parts are "Jun", "03" and "Thursday".
   */
  protected readonly shown = computed(() => {
    const date = dayjs(readDate(this.date()));
    return date.isValid() ? date : null;
  });
}
