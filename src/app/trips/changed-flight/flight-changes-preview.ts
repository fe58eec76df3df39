import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import type { StationInformationMap } from '../../core/model/resources';
import type { ScheduleChange } from '../../core/booking/self-service/self-servable-info';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { ComparedFlights } from './compared-flights';
import { FlightChange } from './flight-change';
import { originalJourney } from './original-journey';

/** Shows what has happened to a booked journey: its current status, or a comparison of the old and the new flights. */
@Component({
  selector: 'shared-flight-changes-preview',
  imports: [ComparedFlights, FlightChange],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  template: `
    @let journey = flightStatusResult().journey;
    @if (selfServableReason() === scheduleChanged) {
      <app-compared-flights
        [heading]="'Flight to ' + journey.designator.destination"
        [recordLocator]="recordLocator()"
        [journey]="journey"
        [former]="original()"
        [stationInformation]="stationInformation()"
      />
      <app-compared-flights
        muted
        [heading]="'Original Flight to ' + original().segments[0]?.designator?.destination"
        [journey]="original()"
        [stationInformation]="stationInformation()"
      />
    } @else if (selfServableReason()) {
      <shared-flight-change
        originalFlight
        [recordLocator]="recordLocator()"
        [flightStatusResult]="flightStatusResult()"
        [stationInformation]="stationInformation()"
      />
    }
  `,
})
export class FlightChangesPreview {
  readonly selfServableReason = input.required<SelfServableReason | null>();
  readonly flightStatusResult = input.required<FlightStatusResult>();
  readonly flightChanges = input.required<readonly ScheduleChange[]>();
  readonly recordLocator = input.required<string>();
  readonly stationInformation = input.required<StationInformationMap>();

  protected readonly scheduleChanged = SelfServableReason.ScheduleChanged;
  protected readonly original = computed(() => originalJourney(this.flightStatusResult().journey, this.flightChanges()));
}
