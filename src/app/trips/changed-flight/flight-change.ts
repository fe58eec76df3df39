import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TIME_DISPLAY_FORMAT } from '../../core/config/date-formats';
import { getFlightDurationFromSegment, getLayoverTimesFromJourney } from '../../core/flight-status/flight-durations';
import type { Journey } from '../../core/model/booking/booking';
import { formatFlightDesignator } from '../../core/model/flights/flight-number';
import type { StationInformationMap } from '../../core/model/resources';
import { formatDateTime } from '../../core/model/time/station-time';
import { FoldLine } from '../../payment/summary/fold-line';
import { BoardingPassIcon } from '../../ui/icons/boarding-pass-icon';
import { OutboundIcon } from '../../ui/icons/outbound-icon';
import { PlaneComponent } from '../../ui/icons/plane-component';
import { formatBeside } from '../../widgets/journey/journey-card-info';

const CHANGED = 'text-[#408115]!';

/** A line that opens the flights of a journey, before or after the airline has changed it. Differences from `former` are green. */
@Component({
  selector: 'shared-flight-change',
  imports: [BoardingPassIcon, FoldLine, OutboundIcon, PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-start' },
  template: `
    <app-fold-line [heading]="heading()" [note]="note()">
      @if (originalFlight()) {
        <shared-boarding-pass-icon class="size-5! flex-none text-primary" aria-hidden="true" icon />
      } @else {
        <shared-outbound-icon class="size-5 flex-none text-primary" aria-hidden="true" icon />
      }
      <ol class="mb-3 grid gap-1 text-xs text-muted" [class]="originalFlight() ? 'rounded-xl bg-gone px-3.5 py-3' : ''">
        @for (flight of flights(); track $index) {
          <li class="grid gap-1">
            <p class="flex justify-between gap-3">
              <span>
                @if (flights().length > 1) {
                  Flight: {{ $index + 1 }} of {{ flights().length }} ·
                }
                <span [class]="flight.numberClass">{{ flight.number }}</span> ·
                <span [class]="flight.dateClass">{{ flight.date }}</span>
              </span>
              <span class="uppercase">{{ flight.duration }}</span>
            </p>
            <div class="grid grid-cols-[1fr_auto_1fr] items-start gap-x-2">
              @for (end of flight.ends; track $index) {
                <p class="last:text-end">
                  <b class="font-heading text-sm font-semibold" [class]="originalFlight() ? '' : 'text-ink-navy'">
                    {{ end.code }} <span [class]="end.timeClass" [class.line-through]="flight.isGone">{{ end.time }}</span>
                  </b>
                  <span class="block">{{ end.station }}</span>
                </p>
                @if ($first) {
                  <shared-plane class="mt-0.5 size-4 text-primary" aria-hidden="true" />
                }
              }
            </div>
            @if (flight.connection) {
              <p>Change planes in {{ flight.connection }} · Layover: {{ flight.layover }}</p>
            }
          </li>
        }
      </ol>
    </app-fold-line>
  `,
})
export class FlightChange {
  readonly heading = input.required<string>();
  readonly journey = input.required<Journey>();
  readonly former = input<Journey>();
  /** Whether this is the journey as it was booked. */
  readonly originalFlight = input(false, { transform: booleanAttribute });
  /** For each flight, whether the guests can't take it any more. */
  readonly goneFlights = input<readonly boolean[]>([]);
  readonly stationInformation = input.required<StationInformationMap>();

  protected readonly flights = computed(() => {
    const stations = this.stationInformation();
    const { segments } = this.journey();
    const layovers = getLayoverTimesFromJourney(this.journey(), true);
    return segments.map((segment, i) => {
      const { origin, destination, departure, arrival } = segment.designator;
      const former = this.former()?.segments[i];
      const markIf = (text: string, before: string | undefined) => (former && text !== before ? CHANGED : '');
      const [number, date] = [formatFlightDesignator(segment.identifier), dateOf(departure)];
      return {
        isGone: !!this.goneFlights()[i],
        number,
        numberClass: markIf(number, formatFlightDesignator(former?.identifier)),
        date,
        dateClass: markIf(date, former && dateOf(former.designator.departure)),
        duration: getFlightDurationFromSegment(segment, true),
        ends: [
          { code: origin, time: timeOf(departure), timeClass: markIf(departure, former?.designator.departure) },
          {
            code: destination,
            time: formatDateTime(arrival, formatBeside(departure, arrival)),
            timeClass: markIf(arrival, former?.designator.arrival),
          },
        ].map((end) => ({ ...end, station: stations[end.code]?.stationName })),
        connection: i < segments.length - 1 ? `${stations[destination]?.locationName ?? ''} (${destination})`.trim() : '',
        layover: layovers[segment.segmentKey],
      };
    });
  });

  /** What the line says while it is closed: the times of the original journey, or the layovers of the new one. */
  protected readonly note = computed(() => {
    const flights = this.flights();
    const layovers = flights.filter(({ connection }) => connection).map(({ layover }) => layover);
    const times = `${flights[0]?.ends[0]?.time} - ${flights.at(-1)?.ends.at(-1)?.time}`;
    const rest = this.originalFlight() ? times : layovers.length && `Layover: ${layovers.join(', ')}`;
    return [flights.map(({ number }) => number).join(', '), rest].filter(Boolean).join(' · ');
  });
}

const timeOf = (time: string) => formatDateTime(time, TIME_DISPLAY_FORMAT);
const dateOf = (time: string) => formatDateTime(time, 'MMMM D, YYYY');
