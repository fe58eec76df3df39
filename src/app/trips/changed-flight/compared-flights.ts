import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { getLayoverTimesFromJourney } from '../../core/flight-status/flight-durations';
import type { Journey } from '../../core/model/booking/booking';
import type { StationInformationMap } from '../../core/model/resources';
import { formatDateTime } from '../../core/model/time/station-time';
import { Clock } from '../../ui/icons/clock';
import { Roundtrip } from '../../ui/icons/roundtrip';
import { JourneyCardInfo } from '../../widgets/journey/journey-card-info';
import { flightsOf } from './original-journey';

const dateOf = ({ designator }: Journey) => formatDateTime(designator.departure, 'MMMM D, YYYY');

/** Shows each flight of a journey, before or after the airline has changed it. Differences from `former` are green. */
@Component({
  selector: 'app-compared-flights',
  imports: [Clock, JourneyCardInfo, Roundtrip],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'block rounded-card border p-4 text-start',
    '[class]': 'muted() ? "border-line bg-[#f7f8fa]" : "border-primary bg-white"',
  },
  template: `
    <div class="mb-3 flex justify-between gap-3 border-b border-line pb-3 text-sm text-muted">
      <div>
        <h4 class="text-base" [class.text-muted!]="muted()">{{ heading() }}</h4>
        @if (flights().length === 1) {
          <span class="text-xs tracking-wide uppercase" [class]="flights()[0]!.dateClass">{{ flights()[0]!.date }}</span>
        }
      </div>
      @if (recordLocator()) {
        <div class="text-end">
          Confirmation
          <b class="block text-ink">#{{ recordLocator() }}</b>
        </div>
      }
    </div>
    @for (flight of flights(); track flight.journey.journeyKey) {
      @if (flights().length > 1) {
        <p class="mb-2 flex justify-between gap-3 text-sm">
          <b>Flight: {{ $index + 1 }} of {{ flights().length }}</b>
          <span class="text-xs tracking-wide uppercase" [class]="flight.dateClass">{{ flight.date }}</span>
        </p>
      }
      <shared-journey-card-info
        infoType="detailed"
        hideBottomRow
        hideBoardingTime
        [muted]="muted()"
        [journey]="flight.journey"
        [oldFlightData]="flight.former"
        [stationInformation]="stationInformation()"
      />
      @if (!$last) {
        <p class="my-3 flex flex-wrap items-center gap-x-2 gap-y-1 rounded-lg bg-tint px-3 py-2 text-sm">
          <shared-roundtrip class="size-4" aria-hidden="true" />
          Change planes in {{ flight.connection }}
          <span class="flex items-center gap-1">Layover: <shared-clock class="size-4" aria-hidden="true" /> {{ flight.layover }}</span>
        </p>
      }
    }
  `,
})
export class ComparedFlights {
  readonly heading = input.required<string>();
  readonly journey = input.required<Journey>();
  readonly former = input<Journey>();
  readonly muted = input(false, { transform: booleanAttribute });
  readonly recordLocator = input('');
  readonly stationInformation = input.required<StationInformationMap>();

  protected readonly flights = computed(() => {
    const former = this.former() && flightsOf(this.former()!);
    const layovers = getLayoverTimesFromJourney(this.journey(), true);
    return flightsOf(this.journey()).map((journey, i) => {
      const { destination } = journey.designator;
      const isMoved = !!former?.[i] && dateOf(former[i]) !== dateOf(journey);
      return {
        journey,
        former: former?.[i],
        date: dateOf(journey),
        dateClass: isMoved ? 'font-semibold text-[#408115]' : 'text-muted',
        connection: `${this.stationInformation()[destination]?.locationName ?? ''} (${destination})`.trim(),
        layover: layovers[journey.journeyKey],
      };
    });
  });
}
