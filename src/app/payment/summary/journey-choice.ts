import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { FlightDetailsBanner } from '../../booking/results/bundle-selection/flight-details-banner';
import { getFlightDurationFromJourney } from '../../core/flight-status/flight-durations';
import type { Journey } from '../../core/model/booking/booking';
import type { StationInformationMap } from '../../core/model/resources';

let choices = 0;

/** Shows the journey whose bags or seats are listed, and lets the traveller switch to the other one. */
@Component({
  selector: 'app-journey-choice',
  imports: [FlightDetailsBanner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    @if (journeys().length > 1) {
      <fieldset class="mb-3 flex rounded-full bg-tint p-1">
        <legend class="sr-only">Flight</legend>
        @for (journey of journeys(); track journey.journeyKey) {
          <label
            class="relative grid min-h-9 flex-1 cursor-pointer place-items-center rounded-full font-heading text-sm font-semibold text-navy after:absolute after:-inset-1 has-checked:bg-white has-checked:text-primary has-checked:shadow-card has-focus-visible:ring-3 has-focus-visible:ring-primary"
          >
            <input
              class="absolute inset-0 size-full cursor-pointer opacity-0"
              type="radio"
              [name]="name"
              [checked]="$index === index()"
              (change)="index.set($index)"
            />
            {{ $first ? names[0] : names[1] }}
          </label>
        }
      </fieldset>
    } @else {
      <h3 class="mb-2 text-sm leading-5">{{ isReturn() ? names[1] : names[0] }}</h3>
    }
    @if (shown(); as journey) {
      <booking-mobile-flight-details-banner
        [origin]="stationInformation()[journey.designator.origin]"
        [destination]="stationInformation()[journey.designator.destination]"
        [duration]="duration()"
        [segments]="journey.segments"
      />
    }
  `,
})
export class JourneyChoice {
  readonly journeys = input.required<readonly Journey[]>();
  readonly stationInformation = input.required<StationInformationMap>();
  readonly index = model(0);
  /** Whether the journey is the return flight, if it is the only one. */
  readonly isReturn = input(false);

  protected readonly names = ['Outbound Flight', 'Return Flight'];
  protected readonly name = `journey-choice-${choices++}`;
  protected readonly shown = computed(() => this.journeys()[this.index()]);
  protected readonly duration = computed(() => {
    const journey = this.shown();
    return journey ? getFlightDurationFromJourney(journey, true) : '';
  });
}
