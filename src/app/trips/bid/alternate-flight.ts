import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { getFlightDurationFromJourney } from '../../core/flight-status/flight-durations';
import { formatFlightDesignator } from '../../core/model/flights/flight-number';
import { formatDateTime, isRedEye } from '../../core/model/time/station-time';
import { AlternateFlightCard } from './alternate-flight-card';
import { AlternateFlightDate } from './alternate-flight-date';
import { lineBreakdown } from './alternate-flight-display';
import type { AlternateJourney } from './alternate-flights';

/** A flight that guests can take instead of an oversold one. */
@Component({
  selector: 'shared-alternate-flight',
  imports: [AlternateFlightCard, AlternateFlightDate],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-2' },
  template: `
    @if (showDateInfo()) {
      <shared-alternate-flight-date
        [newFlightDeparture]="journey().designator.departure || ''"
        [currentFlightDeparture]="currentFlightDeparture()"
      />
    }
    <shared-alternate-flight-card
      [flightNumbers]="flightNumbers()"
      [duration]="duration()"
      [departureTime]="departureTime()"
      [arrivalTime]="arrivalTime()"
      [isRedEye]="isRedEye()"
      [hasStops]="(journey().stops ?? 0) > 0"
      [isSelected]="isSelected()"
      [selectable]="selectable()"
      [lineBreakdown]="stops()"
      (handleSelectFlight)="handleSelectFlight.emit()"
    />
  `,
})
export class AlternateFlight {
  readonly currentFlightDeparture = input.required<string>();
  readonly journey = input.required<AlternateJourney>();
  readonly isSelected = input.required({ transform: booleanAttribute });
  readonly selectable = input.required({ transform: booleanAttribute });
  readonly showDateInfo = input.required({ transform: booleanAttribute });

  readonly handleSelectFlight = output();

  protected readonly flightNumbers = computed(() =>
    this.journey()
      .segments.map(({ identifier }) => formatFlightDesignator(identifier))
      .join(' | '),
  );
  protected readonly duration = computed(() => getFlightDurationFromJourney(this.journey(), true));
  protected readonly departureTime = computed(() => formatDateTime(this.journey().designator.departure, 'h:mm a'));
  protected readonly arrivalTime = computed(() => formatDateTime(this.journey().designator.arrival, 'h:mm a'));
  protected readonly isRedEye = computed(() => isRedEye(this.journey().designator.departure, this.journey().designator.arrival));
  protected readonly stops = computed(() => lineBreakdown(this.journey()));
}
