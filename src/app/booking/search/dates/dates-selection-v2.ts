import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DateColumn } from './date-column';
import { DatesSelection } from './dates-selection';

/** Both dates of a trip in one box, which opens their calendar. */
@Component({
  selector: 'booking-mobile-dates-selection-v2',
  imports: [DateColumn],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <span class="kit-field flex min-h-[78px] items-center gap-2 px-3.5 py-2" [class.kit-field-focused]="isFocused()">
      @if (showMessage()) {
        <span class="flex-1 text-center text-sm" role="status">{{ message() }}</span>
      } @else {
        <app-date-column class="flex-1" label="Depart" [date]="departureDate()" />
        @if (roundTrip()) {
          <span class="h-0.5 w-3 shrink-0 rounded bg-tint-strong"></span>
          <app-date-column class="flex-1" label="Return" [date]="returnDate()" />
        }
      }
    </span>
  `,
})
export class DatesSelectionV2 extends DatesSelection {}
