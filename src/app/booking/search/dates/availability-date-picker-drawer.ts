/*
 * Puts a calendar in a drawer and, for a round trip, two buttons above it that switch between
 * departure and return. The inherited selection feeds the fields and the calendar, while `show`
 * and `close` drive the drawer. Its events finish the work: `closeDrawerEvent` takes over the
 * shown days, and `onDidClose` removes the contents by clearing `isDrawn`.
 */
import { ChangeDetectionStrategy, Component, computed, viewChild } from '@angular/core';
import { formatDateTime } from '../../../core/model/time/station-time';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ScrollingCalendar } from '../../../ui/calendar/scrolling-calendar';
import { SharedDrawer } from '../../../widgets/drawer/shared-drawer';
import { AvailabilityDatePickerService } from './availability-date-picker-service';
import { DatePicker } from './date-picker';
import { FloatingLabelInput } from './floating-label-input';

/**
 * A missing day passes through unformatted, so its field gets no text. With this pattern
 * "2027-06-12" reads "Sat Jun 12".
 */
const dayText = (day?: string | null) => day && formatDateTime(day, 'ddd MMM D');

/** The calendar for a trip in a drawer, which the host's own fields open. */
@Component({
  selector: 'shared-availability-date-picker-drawer',
  imports: [ButtonsPrimary, FloatingLabelInput, ScrollingCalendar, SharedDrawer],
  providers: [AvailabilityDatePickerService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-content />
    <shared-drawer
      [label]="title()"
      [stopPointsPixels]="[636]"
      minHeight="0"
      (closeDrawerEvent)="onDrawerClose()"
      (onDidClose)="isDrawn.set(false)"
    >
      @if (isDrawn()) {
        <div class="sheet">
          <h2>{{ title() }}</h2>
          @if (isRange()) {
            <div class="fields">
              <button type="button" [attr.aria-pressed]="selectingDepart()" (click)="toggleWhichDate(true)">
                <shared-floating-label-input label="Depart" [value]="texts()[0]" [active]="selectingDepart()" />
              </button>
              <button type="button" [attr.aria-pressed]="!selectingDepart()" (click)="toggleWhichDate(false)">
                <shared-floating-label-input label="Return" [value]="texts()[1]" [active]="!selectingDepart()" />
              </button>
            </div>
            <p class="sr-only" aria-live="polite">{{ header() }}</p>
          }
          <ui-scrolling-calendar
            [min]="minDate()"
            [max]="maxDate()"
            [value]="shown()"
            [endNames]="isRange() ? ['Depart', 'Return'] : []"
            [isUnavailable]="isUnavailable()"
            [isLoading]="flights.calendarIsLoading()"
            (dayPicked)="pick($event)"
            (pageChanged)="loadFrom($event.first)"
          />
          <footer><button type="button" sharedButtonsPrimary class="w-full" (click)="close()">Done</button></footer>
        </div>
      }
    </shared-drawer>
  `,
  styleUrl: './availability-date-picker-drawer.css',
})
export class AvailabilityDatePickerDrawer extends DatePicker {
  /**
   * A required query throws if it is read before the view exists, so `show` and `close` read it
   * only when the picker is open.
   */
  private readonly drawer = viewChild.required(SharedDrawer);

  protected readonly title = computed(() => `Select your trip ${this.isRange() ? 'dates' : 'date'}`);
  /**
   * The template reads index 0 as departure and index 1 as return, so the order of `shown`
   * matters.
   */
  protected readonly texts = computed(() => this.shown().map(dayText));

  override show(selectingDepart = true) {
    // Must come first, because the check below relies on the `isOpen` that the base class leaves
    // behind.
    super.show(selectingDepart);
    if (this.isOpen()) this.drawer().openDrawer();
  }

  /**
   * Leaves `isOpen` alone: it is reset in `onDrawerClose`, once the drawer reports that it closes.
   */
  close() {
    if (this.isOpen()) this.drawer().closeDrawer();
  }

  toggleWhichDate(selectingDepart: boolean) {
    this.selectingDepart.set(selectingDepart);
  }

  protected onDrawerClose() {
    this.isOpen.set(false);
    this.takeShown();
  }
}
