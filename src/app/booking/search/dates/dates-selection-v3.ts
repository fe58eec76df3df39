/*
 * Draws one button with either the departure, the return or a message in it, and tells the host
 * when it is pressed. It holds no state of its own: the host passes in both dates, and isOutbound
 * decides which one is drawn.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { DateLike } from '../../../core/model/time/calendar-day';
import { DateColumn } from './date-column';

/** One date of a trip in a box that opens its calendar. */
@Component({
  selector: 'booking-mobile-dates-selection-v3',
  imports: [DateColumn],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <button
      type="button"
      class="kit-field flex min-h-[78px] w-full items-center px-3.5 py-2"
      aria-haspopup="dialog"
      [attr.aria-expanded]="isFocused()"
      [class.kit-field-focused]="isFocused()"
      (click)="openCalendar.emit(isOutbound())"
    >
      @if (showMessage()) {
        <span class="flex-1 text-center text-sm" role="status">{{ message() }}</span>
      } @else if (isOutbound()) {
        <app-date-column label="Depart" [date]="departureDate()" />
      } @else {
        <app-date-column label="Return" [date]="returnDate()" />
      }
    </button>
  `,
})
export class DatesSelectionV3 {
  /**
   * Also the value that a press emits, so it must agree with the field's place in the trip.
   */
  readonly isOutbound = input(true, { transform: booleanAttribute });
  readonly departureDate = input<DateLike>(null);
  readonly returnDate = input<DateLike>(null);
  /** Shows `message` instead of the date. */
  readonly showMessage = input(false, { transform: booleanAttribute });
  readonly message = input('');
  /** Whether the open calendar is for this date. */
  readonly isFocused = input(false, { transform: booleanAttribute });

  /**
   * Emits true for the departure and false for the return, the same meaning as the parameter of
   * DatePicker.show. It also emits while a message is shown.
   */
  readonly openCalendar = output<boolean>();
}
