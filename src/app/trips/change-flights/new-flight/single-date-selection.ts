/*
 * A stateless button: everything it shows comes in through inputs, and a press only emits opened.
 * The parent owns the calendar, opens it, and reports back through isOpen.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { PlaneComponent } from '../../../ui/icons/plane-component';
import { SimpleCalendarIcon } from '../../../ui/icons/simple-calendar-icon';
import { FormatDateTimePipe } from '../../../widgets/journey/journey-pipes';

/** Shows the selected day, with a button that opens the calendar. */
@Component({
  selector: 'app-single-date-selection',
  imports: [FormatDateTimePipe, PlaneComponent, SimpleCalendarIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <button
      type="button"
      class="card flex w-full flex-col gap-2 py-3! text-start text-ink-navy sm:flex-row sm:items-center sm:gap-8"
      aria-haspopup="dialog"
      [attr.aria-expanded]="isOpen()"
      (click)="opened.emit()"
    >
      @if (showStationInfo()) {
        <span
          class="grid w-full grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)] items-center gap-3 border-b border-line pb-2 text-[0.8125rem] font-semibold uppercase sm:w-auto sm:border-r sm:border-b-0 sm:py-2 sm:pr-8"
        >
          <span class="truncate">{{ origin() }}</span>
          <shared-plane class="size-4 text-primary" direction="right" aria-hidden="true" />
          <span class="truncate text-end">{{ destination() }}</span>
        </span>
      }
      <span class="flex flex-1 items-center gap-3">
        <shared-simple-calendar-icon color="currentColor" />
        <span>
          <span class="block text-[0.6875rem] leading-4 tracking-wider text-muted">DATE OF FLIGHT</span>
          <b class="block font-heading leading-5 font-semibold">{{ date() | formatDateTime: 'ddd, MMMM D' }}</b>
        </span>
        <span class="ms-auto text-sm font-semibold text-primary-dark">Edit</span>
      </span>
    </button>
  `,
})
export class SingleDateSelection {
  /**
   * The pattern leaves out the year, so 5 March 2030 reads "Tue, March 5".
   */
  readonly date = input.required<string>();
  /**
   * Has no default, so each parent must decide. If it is false, the row with the two stations
   * isn't rendered, but origin and destination must still be bound because they are required, too.
   */
  readonly showStationInfo = input.required({ transform: booleanAttribute });
  readonly origin = input.required<string>();
  readonly destination = input.required<string>();
  /**
   * Only tells assistive technology whether the calendar is open. It doesn't block the button.
   */
  readonly isOpen = input(false);

  /**
   * Carries no value and fires on every press, even while isOpen is true, so the parent must cope
   * with repeats.
   */
  readonly opened = output();
}
