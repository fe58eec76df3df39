/*
 * Lists the stops within one flight, each with its city and the wait there. The stops come from
 * the legs, and the waits are calculated separately and joined to them by leg key. A flight with a
 * single leg has no stops, so nothing is drawn.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { THRU_STOP_TERM } from '../../core/config/shared-texts';
import { getThruWaitTimesFromSegment } from '../../core/flight-status/flight-durations';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import type { StationInformationMap } from '../../core/model/resources';
import { Clock } from '../../ui/icons/clock';
import { cityWithCode } from './city-with-code';
import type { ShownSegment } from './shown-journey';

/** Shows where a flight stops while its guests stay on board, and for how long. */
@Component({
  selector: 'shared-journey-details-thru-flights',
  imports: [Clock],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (stop of stops(); track stop.legKey) {
      <p class="mt-3 flex items-start justify-between gap-3 text-sm">
        <span>{{ term }} - No Plane Change at {{ stop.city }}</span>
        <span class="flex shrink-0 items-center gap-1">
          <shared-clock class="text-warning" width="20" height="20" aria-hidden="true" />{{ stop.wait }}
        </span>
      </p>
    }
  `,
})
export class JourneyDetailsThruFlights {
  readonly segment = input.required<ShownSegment>();
  /**
   * Must be bound even when there is no live status to give.
   */
  readonly flightStatusResult = input.required<KnownStatus>();
  readonly stationInformation = input.required<StationInformationMap>();

  protected readonly term = THRU_STOP_TERM;
  /**
   * Kept apart from the stops, so that new station names don't calculate the waits again.
   */
  private readonly segmentThruWaits = computed(() => getThruWaitTimesFromSegment(this.segment(), true, this.flightStatusResult()));
  /**
   * Each leg but the last ends at a stop, so the wait is filed under the leg that arrives there.
   * Legs to TPA, MIA and SAN give the stops TPA and MIA.
   */
  protected readonly stops = computed(() =>
    this.segment()
      .legs.slice(0, -1)
      .map(({ legKey, designator: { destination: code } }) => ({
        legKey,
        city: cityWithCode(code, this.stationInformation()),
        wait: this.segmentThruWaits()[legKey],
      })),
  );
}
