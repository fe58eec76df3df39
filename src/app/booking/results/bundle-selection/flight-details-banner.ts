/*
 * Shows a journey in one of three layouts. Given times win over everything else and come with a
 * single line of details; next, "seats" selects the compact layout; otherwise the flights are
 * listed above the two stations. The flight labels are computed once and serve both the details
 * line and the list. The compact layout shows no flights.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Segment } from '../../../core/model/booking/booking';
import type { AvailabilitySegment } from '../../../core/model/flights/availability';
import { formatFlightDesignator } from '../../../core/model/flights/flight-number';
import type { StationInformation } from '../../../core/model/resources';
import { CarrierCodesMap } from '../../../core/navigation/carrier-codes';
import { PlaneComponent } from '../../../ui/icons/plane-component';

/** Summarises the journey: the route, the duration and the flights. Inherits its text colour. */
@Component({
  selector: 'booking-mobile-flight-details-banner',
  imports: [PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (times()) {
      <p class="font-heading leading-6 font-semibold">{{ times() }}</p>
      <p class="text-[0.8125rem] leading-4.5 text-tint-strong">{{ details() }}</p>
    } @else if (displayType() === 'seats') {
      <div class="flex items-center justify-between gap-4 text-sm">
        <span>{{ origin()?.locationName }}</span>
        <shared-plane class="size-4 shrink-0" />
        <span class="text-end">{{ duration() }}<br />{{ destination()?.locationName }}</span>
      </div>
    } @else {
      <div class="flex items-start justify-between gap-4 text-xs opacity-80">
        <ul class="flex flex-wrap gap-y-1 divide-x divide-current">
          @for (flight of flights(); track $index) {
            <li class="px-2 leading-4 first:ps-0">FLIGHT {{ flight }}</li>
          }
        </ul>
        <span class="whitespace-nowrap">{{ duration() }}</span>
      </div>
      <div class="flex justify-between gap-4 text-sm">
        @for (station of [origin(), destination()]; track $index) {
          <p
            class="flex min-w-0 items-baseline gap-2 last:flex-row-reverse large-letters:flex-col large-letters:gap-0 large-letters:last:items-end"
          >
            <strong class="font-heading text-xl">{{ station?.iataStationCode }}</strong>
            <span class="max-w-full truncate">{{ station?.locationName }}</span>
          </p>
        }
      </div>
    }
  `,
})
export class FlightDetailsBanner {
  /**
   * The parent must bind both stations but may pass undefined, for instance while a station isn't
   * known. The layouts without times then leave its code and name blank.
   */
  readonly origin = input.required<StationInformation | undefined>();
  readonly destination = input.required<StationInformation | undefined>();
  readonly duration = input.required<string>();
  /**
   * Only the identifier is needed, so segments of a booking and of a search result both fit.
   */
  readonly segments = input<readonly Pick<AvailabilitySegment | Segment, 'identifier'>[]>([]);
  /** "seats" selects the compact layout. */
  readonly displayType = input('defaultDisplay');
  /** The day and times of a flight that isn't booked yet. If given, they come first. */
  readonly times = input('');
  /**
   * Appears only in the details line, so it has no effect unless `times` is given.
   */
  readonly stops = input('');

  /** Marks flights of other carriers with a star. */
  protected readonly flights = computed(() =>
    this.segments().map(
      ({ identifier }) => formatFlightDesignator(identifier) + (CarrierCodesMap[identifier?.carrierCode ?? ''] ? '*' : ''),
    ),
  );
  /**
   * Joins the route, the flights, the stops and the duration with dots, as in "Boston to Denver ·
   * 12, 34* · 1 Stop · 8h 30m". Several flights share one part, separated by commas.
   */
  protected readonly details = computed(() => {
    const route = `${this.origin()?.locationName} to ${this.destination()?.locationName}`;
    // "1 Stop" and "8h 30m" each stay on one line.
    const figures = [this.stops(), this.duration()].map((figure) => figure.replaceAll(' ', '\u00a0'));
    // The separators keep their ordinary spaces, so a long line can still wrap between the parts.
    return [route, this.flights().join(', '), ...figures].join(' · ');
  });
}
