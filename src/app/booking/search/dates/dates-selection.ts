import { booleanAttribute, Directive, input } from '@angular/core';
import type { DateLike } from '../../../core/model/time/calendar-day';

/** What a search form tells the boxes that show its dates. */
@Directive()
export abstract class DatesSelection {
  readonly departureDate = input<DateLike>(null);
  readonly returnDate = input<DateLike>(null);
  readonly roundTrip = input(true, { transform: booleanAttribute });
  /** Puts `message` in the place of the dates. */
  readonly showMessage = input(false, { transform: booleanAttribute });
  readonly message = input('');
  /** The calendar of this box is open. */
  readonly isFocused = input(false, { transform: booleanAttribute });
}
