import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { DateColumn } from './date-column';
import { DatesSelection } from './dates-selection';

/** One date of a trip in a box of its own. */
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
export class DatesSelectionV3 extends DatesSelection {
  readonly isOutbound = input(true, { transform: booleanAttribute });

  readonly openCalendar = output<boolean>();
}
