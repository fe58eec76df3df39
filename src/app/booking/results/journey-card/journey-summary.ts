/*
 * Shows when and where a flight starts and ends, its flight numbers, its duration and its stops.
 * It keeps no state of its own: the values are computed from the journey, whose segments give the
 * flight numbers and whose legs give the stops. Opening the details is left to the parent, which
 * is told through an output.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { getFlightDurationFromJourney } from '../../../core/flight-status/flight-durations';
import { getStopsAndZuvedIdovsFromJourney } from '../../../core/flight-status/stop-count';
import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import { formatFlightDesignator } from '../../../core/model/flights/flight-number';
import { formatDateTime, isRedEye } from '../../../core/model/time/station-time';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { Chevron } from '../../../ui/icons/chevron';

/** Summarises a flight on offer: its times, duration and stops. */
@Component({
  selector: 'app-journey-summary',
  imports: [ButtonsTextLink, Chevron],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './journey-summary.html',
  styles: `
    .line {
      height: 16px;
      background:
        var(--stop, none),
        radial-gradient(circle 4px at 4px 8px, var(--color-primary) 97%, transparent),
        radial-gradient(circle 4px at calc(100% - 4px) 8px, var(--color-primary) 97%, transparent),
        linear-gradient(var(--color-tint-strong), var(--color-tint-strong)) 0 7px / 100% 2px no-repeat;
    }

    .with-stop {
      --stop: radial-gradient(circle 4px at 50% 8px, #fff 50%, var(--color-primary) 52% 97%, transparent);
    }
  `,
})
export class JourneySummary {
  readonly journey = input.required<AvailabilityJourney>();
  /**
   * The transform lets a bare attribute in a template count as true.
   */
  readonly hideDetails = input(false, { transform: booleanAttribute });

  readonly detailsClicked = output();

  protected readonly flights = computed(() =>
    this.journey()
      .segments.map(({ identifier }) => formatFlightDesignator(identifier))
      .join(', '),
  );
  /** The title of the details. */
  protected readonly detailsName = computed(() => (this.journey().segments.length > 1 ? 'Trip Details' : 'Flight Details'));
  /**
   * The departure always comes before the arrival. Each time is split in two, so that 14:05 gives
   * the clock "2:05" with its half of the day kept apart.
   */
  protected readonly ends = computed(() => {
    const { origin, destination, departure, arrival } = this.journey().designator;
    const end = (code: string, time: string) => ({ code, clock: formatDateTime(time, 'h:mm'), half: formatDateTime(time, 'a') });
    return [end(origin, departure), end(destination, arrival)];
  });
  protected readonly landsNextDay = computed(() => isRedEye(this.journey().designator.departure, this.journey().designator.arrival));
  protected readonly duration = computed(() => getFlightDurationFromJourney(this.journey(), true));
  protected readonly stops = computed(() => getStopsAndZuvedIdovsFromJourney(this.journey(), true));
  protected readonly stopsAt = computed(() => {
    const legs = this.journey().segments.flatMap((segment) => segment.legs);
    // The last leg ends at the destination, which isn't a stop. Legs from BOS to ORD and from ORD
    // to DEN give only ORD, and a single leg gives an empty list. Stops without a change of flight
    // are included, because legs are counted rather than segments.
    return legs.slice(0, -1).map(({ designator }) => designator.destination);
  });
}
