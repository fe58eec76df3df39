/*
 * Puts the two days of a stay on one button and hands a newly chosen pair to the parent. The days
 * are inputs, so a choice is emitted and not stored here; the button shows it once the parent
 * passes the new days back. The calendar runs in a dialog whose component is read when it closes.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgIcon } from '@ng-icons/core';
import { heroCalendar } from '@ng-icons/heroicons/outline';
import type { Day } from '../../../core/model/hotels/hotel-record';
import { StationClock } from '../../../core/stations/station-clock';
import { DialogService } from '../../../ui/modal/dialog-service';
import { formatHotelTime } from '../penalty-windows';
import type { DatesModalData, StayDates } from './dates-modal';
import { DatesModal } from './dates-modal';

/** Shows the nights of a stay, and lets the traveller change them. */
@Component({
  selector: 'shared-hotels-date-selector',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" class="search-field" aria-haspopup="dialog" (click)="openPicker()">
      <ng-icon size="20" [svg]="calendar" />
      <span>
        <span class="search-label">Dates</span>
        <span class="md:hidden">{{ texts().narrow }}</span><span class="max-md:hidden">{{ texts().wide }}</span>
      </span>
    </button>
  `,
  styleUrl: './search-field.css',
})
export class HotelsDateSelector {
  private readonly dialogs = inject(DialogService);
  private readonly clock = inject(StationClock);
  private readonly lifetime = inject(DestroyRef);

  /** The hotels' station, whose day may differ from the device's. */
  readonly stationCode = input.required<string>();
  readonly startDate = input.required<Day>();
  readonly endDate = input.required<Day>();

  readonly dateRangeChange = output<StayDates>();

  protected readonly calendar = heroCalendar;
  /**
   * The template renders both texts, and CSS classes hide one by screen width. If both days have
   * the same month name, the narrow text leaves out the second one: "Jun 3 - 7" instead of "Jun 3
   * - Jun 7".
   */
  protected readonly texts = computed(() => {
    const [start, end] = [this.startDate(), this.endDate()].map((day) => formatHotelTime(day, 'MMM D')) as [string, string];
    const isOneMonth = start.split(' ')[0] === end.split(' ')[0];
    return { wide: `${start} - ${end}`, narrow: `${start} - ${isOneMonth ? end.split(' ')[1] : end}` };
  });

  protected openPicker() {
    // Today is worked out on each click, so a button that has been on screen past midnight still
    // opens with the current day.
    const data: DatesModalData = { startDate: this.startDate(), endDate: this.endDate(), today: this.clock.today(this.stationCode()) };
    const { closed, componentInstance: calendar } = this.dialogs.open<unknown, DatesModalData, DatesModal>(DatesModal, { data });
    closed.pipe(takeUntilDestroyed(this.lifetime)).subscribe(() => {
      const [startDate, endDate] = calendar!.dates();
      // An unfinished choice holds a null, so closing then emits nothing and the former stay
      // remains. An unchanged pair is emitted too, and the listener has to compare it.
      if (startDate && endDate) this.dateRangeChange.emit({ startDate, endDate });
    });
  }
}
