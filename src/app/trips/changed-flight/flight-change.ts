import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import type { StationInformationMap } from '../../core/model/resources';
import { JourneyCardInfo } from '../../widgets/journey/journey-card-info';
import { FormatDateTimePipe } from '../../widgets/journey/journey-pipes';
import { StatusLabel } from '../../widgets/journey/status-label';

/** The current status of a booked flight that is late or cancelled. */
@Component({
  selector: 'shared-flight-change',
  imports: [FormatDateTimePipe, JourneyCardInfo, StatusLabel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'block rounded-card border p-4 text-start',
    '[class]': 'originalFlight() ? "border-line bg-white" : "border-tint-strong bg-tint"',
  },
  template: `
    @let journey = flightStatusResult().journey;
    <div class="mb-3 flex justify-between gap-3 border-b border-line pb-3 text-sm text-muted">
      <div>
        <h4 class="text-base">{{ originalFlight() ? 'Original' : 'New' }} Flight</h4>
        {{ journey.designator.departure | formatDateTime: 'MMMM D, YYYY' }}
      </div>
      @if (recordLocator()) {
        <div class="text-end">
          Confirmation
          <b class="block text-ink">#{{ recordLocator() }}</b>
        </div>
      }
    </div>
    @if (isLive()) {
      <shared-status-label class="mb-3 block" noShadow [statusPack]="flightStatusResult().statusPacks[journey.journeyKey]" />
    }
    <shared-journey-card-info
      infoType="detailed"
      hideBottomRow
      hideBoardingTime
      [muted]="originalFlight()"
      [useStatusInfo]="isLive()"
      [journey]="journey"
      [flightStatusResult]="flightStatusResult()"
      [stationInformation]="stationInformation()"
    />
  `,
})
export class FlightChange {
  readonly recordLocator = input.required<string>();
  readonly flightStatusResult = input.required<FlightStatusResult>();
  readonly originalFlight = input.required({ transform: booleanAttribute });
  readonly stationInformation = input.required<StationInformationMap>();

  protected readonly isLive = computed(() => this.originalFlight() && !!this.recordLocator());
}
