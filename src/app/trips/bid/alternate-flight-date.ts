import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { formatDateTime } from '../../core/model/time/station-time';
import { distanceFromCurrentFlight } from './alternate-flight-display';
import { EmptyCalendar } from './empty-calendar';

/** When a flight leaves, and how long before or after the current flight that is. */
@Component({
  selector: 'shared-alternate-flight-date',
  imports: [EmptyCalendar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-x-4 sm:flex-row sm:items-center sm:justify-between' },
  template: `
    <span class="flex items-center gap-2 font-semibold text-ink-navy"><shared-empty-calendar class="text-primary" />{{ date() }}</span>
    <span class="text-sm text-muted">{{ distance() }}</span>
  `,
})
export class AlternateFlightDate {
  readonly newFlightDeparture = input.required<string>();
  readonly currentFlightDeparture = input.required<string>();

  protected readonly date = computed(() => formatDateTime(this.newFlightDeparture(), 'ddd, MMM D, YYYY'));
  protected readonly distance = computed(() => distanceFromCurrentFlight(this.newFlightDeparture(), this.currentFlightDeparture()));
}
