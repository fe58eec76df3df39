import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { StationInformationMap } from '../../core/model/resources';
import type { KnownTrip } from '../trip/trip-reader';
import { FlightChoiceCard } from './flight-choice-card';

/** Lists a trip's flights with the ones that can be selected, and the number of selected flights. */
@Component({
  selector: 'app-flight-choice',
  imports: [FlightChoiceCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  template: `
    <p class="card py-3! text-center font-heading text-sm font-semibold text-primary-dark" aria-live="polite">
      {{ count() }} {{ count() === 1 ? unit() : unit() + 'S' }} SELECTED
    </p>
    @let flags = trip().flags;
    @for (journey of trip().booking.journeys; track journey.journeyKey) {
      @if (shown()[$index]) {
        <app-flight-choice-card
          [journey]="journey"
          [flightStatusResult]="trip().flightStatusResults[$index]"
          [stationInformation]="stationInformation()"
          [selected]="!!selected()[$index]"
          [refusal]="refusals()[$index] ?? ''"
          [showStatus]="!!(flags.journeyCanceledFlags[$index] || flags.journeyChangedFlags[$index])"
          (toggled)="toggled.emit($index)"
        />
      }
    }
  `,
})
export class FlightChoice {
  readonly trip = input.required<KnownTrip>();
  readonly stationInformation = input.required<StationInformationMap>();
  /** Which of the trip's flights are listed. Both this and `selected` are in the order of the trip. */
  readonly shown = input.required<readonly boolean[]>();
  readonly selected = input.required<readonly boolean[]>();
  /** For each flight, why it can't be selected, or an empty text. */
  readonly refusals = input<readonly string[]>([]);
  readonly unit = input('FLIGHT');

  /** Emits the flight's index in the trip. */
  readonly toggled = output<number>();

  protected readonly count = computed(() => this.selected().filter(Boolean).length);
}
