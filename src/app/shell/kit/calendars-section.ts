/*
 * Shows the calendars and date pickers with sample days counted from the current date. The paged
 * calendar and the scrolling one read the same range signal and report picked days to the same
 * method, so a choice in one appears in the other. The picker for another flight day keeps its own
 * signal. Bounds and starting days are worked out once, when the component is created.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import dayjs from 'dayjs';
import { AvailabilityDatePicker } from '../../booking/search/dates/availability-date-picker';
import { DatesSelectionV3 } from '../../booking/search/dates/dates-selection-v3';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import { mediaQuery } from '../../platform/device/media-query';
import { Calendar } from '../../ui/calendar/calendar';
import type { DateRange } from '../../ui/calendar/range-select';
import { ScrollingCalendar } from '../../ui/calendar/scrolling-calendar';
import { Sample } from './sample';

/**
 * Gives text, not a dayjs object. These strings are later compared with >=, so the format has to
 * sort in date order.
 */
const inDays = (count: number) => dayjs().add(count, 'day').format(ISO_DATE_FORMAT);
/**
 * dayjs counts weekdays from Sunday as 0, so 2 is Tuesday.
 */
const isTuesday = (date: string) => dayjs(date).day() === 2;

/** The day this many days after the end of next month, or a day later if there are no flights. */
function nearNextMonthsEnd(days: number) {
  // From 10 March 2027, -3 leads to 27 April, a Tuesday, so the result is 28 April; 5 leads to 5
  // May, a Wednesday, which stays.
  const day = dayjs().add(1, 'month').endOf('month').add(days, 'day');
  return day.add(isTuesday(day.format(ISO_DATE_FORMAT)) ? 1 : 0, 'day').format(ISO_DATE_FORMAT);
}

/** Calendars for choosing days, by page and by scrolling. */
@Component({
  selector: 'app-calendars-section',
  imports: [AvailabilityDatePicker, Calendar, DatesSelectionV3, Sample, ScrollingCalendar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="A range over the turn of a month; nothing is flown on Tuesdays">
      <ui-calendar
        [columns]="isWide() ? 2 : 1"
        [showNeighbours]="!isWide()"
        [min]="min"
        [max]="max"
        [value]="range()"
        [endNames]="['depart date', 'return date']"
        [isUnavailable]="isTuesday"
        (dayPicked)="pick($event)"
      />
    </app-sample>
    <app-sample name="A year to scroll through">
      <div class="h-100">
        <ui-scrolling-calendar [min]="min" [max]="max" [value]="range()" [isUnavailable]="isTuesday" (dayPicked)="pick($event)" />
      </div>
    </app-sample>
    <app-sample name="Another day for a flight; nothing is left from Boston to Seattle on the 13th">
      <shared-availability-date-picker
        #calendar
        isAdjustJourney
        [isRange]="false"
        origin="BOS"
        destination="SEA"
        [values]="flight()"
        (selectionChanged)="flight.set($event)"
      >
        <booking-mobile-dates-selection-v3 [departureDate]="flight()[0]" [isFocused]="calendar.isOpen()" (openCalendar)="calendar.show()" />
      </shared-availability-date-picker>
    </app-sample>
    <app-sample name="While the days are being asked for">
      <ui-calendar isLoading [min]="min" [max]="max" />
    </app-sample>
  `,
})
export class CalendarsSection {
  protected readonly isWide = mediaQuery('(width >= 48rem)');
  protected readonly min = inDays(0);
  protected readonly max = inDays(365);
  /**
   * One offset is negative and one positive, so the range spans the turn of a month even if the
   * start moves on by a day.
   */
  protected readonly range = signal([nearNextMonthsEnd(-3), nearNextMonthsEnd(5)]);

  /**
   * Holds one day, as the picker has isRange off; the template reads the departure from index 0.
   */
  protected readonly flight = signal<DateRange>([inDays(20)]);

  /**
   * Templates reach class members, not module functions, hence this field.
   */
  protected readonly isTuesday = isTuesday;

  protected pick(day: string) {
    const [start, end] = this.range();
    // A day completes the range if there is a start without an end and the day is not earlier.
    // With ['2027-04-28'], picking '2027-05-05' gives both days; a further pick starts over with
    // that day alone. Picking the start again gives a range of one day.
    this.range.set(start && !end && day >= start ? [start, day] : [day]);
  }
}
