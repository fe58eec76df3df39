/*
 * Renders a status label for one booked journey, with its date, confirmation number and, while it
 * can still be flown, its present times beside the booked ones. All of it is derived from the
 * inputs through computed signals. Whether a flight is lost is decided once, in `lostText`; that
 * hides the times, and the missing times in turn change the wording of the heading. The booked
 * times come from `originalJourney`, which undoes the airline's schedule changes.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { TIME_DISPLAY_FORMAT } from '../../core/config/date-formats';
import { getFirstLegKey, getLastLegKey } from '../../core/flight-status/next-day-delays';
import type { FlightStatusResult, ScheduleChange, StatusPack } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { lostFlightText } from '../../core/model/flights/lost-flight';
import type { StationInformationMap } from '../../core/model/resources';
import { formatDateTime } from '../../core/model/time/station-time';
import { formatBeside } from '../../widgets/journey/journey-card-info';
import { StatusLabel } from '../../widgets/journey/status-label';
import { flightExtent } from './flight-extent';
import { originalJourney } from './original-journey';

/** The status of a flight whose live status isn't known. */
const STATUSES: Readonly<Record<SelfServableReason, FlightStatus>> = {
  [SelfServableReason.ScheduleChangedCanceled]: FlightStatus.Cancelled,
  [SelfServableReason.Iroped]: FlightStatus.Cancelled,
  [SelfServableReason.ScheduleChanged]: FlightStatus.Change,
  [SelfServableReason.Delayed]: FlightStatus.Delayed,
};

/** Says what has happened to a booked journey: that it was cancelled, or when it leaves and arrives now. */
@Component({
  selector: 'shared-flight-changes-preview',
  imports: [StatusLabel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-start' },
  template: `
    <shared-status-label hasContent noShadow [statusPack]="statusPack()" [extent]="extent()" [meaning]="meaning()">
      <p class="mt-1 text-ink">
        <b class="font-semibold">{{ name() }}</b>, {{ date() }}<br />Confirmation #{{ recordLocator() }}
      </p>
      @if (times(); as times) {
        <div class="mt-1.5 grid grid-cols-2 gap-x-3 text-[0.8125rem] leading-4.5 text-ink">
          @for (end of times; track $index) {
            <p>
              {{ end.code }}
              <b class="block font-heading text-lg leading-6 font-semibold text-ink-navy">{{ end.time }}</b>
              @if (end.before) {
                <span class="text-muted"
                  >Was <s>{{ end.before }}</s></span
                >
              }
            </p>
          }
        </div>
      }
    </shared-status-label>
  `,
})
export class FlightChangesPreview {
  /**
   * The signals below compare inputs by reference, so a new status has to arrive as a new object;
   * changing the old one in place wouldn't update the view.
   */
  readonly selfServableReason = input.required<SelfServableReason>();
  readonly flightStatusResult = input.required<FlightStatusResult>();
  readonly flightChanges = input.required<readonly ScheduleChange[]>();
  readonly recordLocator = input.required<string>();
  readonly stationInformation = input.required<StationInformationMap>();

  protected readonly statusPack = computed((): StatusPack => {
    const { journey, statusPacks } = this.flightStatusResult();
    const known = statusPacks[journey.journeyKey];
    if (!known || known.status === FlightStatus.Unknown) {
      // Reached both without a status pack and with an unknown status, so a disrupted flight still
      // reads as cancelled.
      return { status: STATUSES[this.selfServableReason()], description: '', statuses: [] };
    }
    // The times below say the same, except which of several flights is late.
    const isRepeated = known.status === FlightStatus.Change || journey.segments.length === 1;
    // Copies the pack, because emptying `statuses` in place would change the parent's data.
    return isRepeated ? { ...known, statuses: [] } : known;
  });
  /**
   * For a schedule change this compares departures: from April 30, 10:00 to May 1, 10:00 is 1440
   * minutes, so "1 day later". It goes by the status in the result, not by the fallback above.
   */
  protected readonly extent = computed(() => flightExtent(this.flightStatusResult(), this.flightChanges()));
  /**
   * Filled for a lost single flight too: `meaning` leaves the text out then, but `times` still
   * depends on it.
   */
  private readonly lostText = computed(() => lostFlightText(this.flightStatusResult().journey, this.flightStatusResult()));
  /** Tells which of several flights is the trouble. */
  protected readonly meaning = computed(() => (this.flightStatusResult().journey.segments.length > 1 ? this.lostText() : ''));

  protected readonly name = computed(() => {
    const { origin, destination } = this.flightStatusResult().journey.designator;
    if (this.times()) return `Flight to ${destination}`;
    return [origin, destination].map((code) => this.stationInformation()[code]?.locationName ?? code).join(' to ');
  });
  /**
   * The first leg's display time wins over the scheduled one; a missing or empty time falls back
   * to the schedule.
   */
  private readonly departure = computed(() => {
    const { journey, departureDisplayTimes } = this.flightStatusResult();
    return departureDisplayTimes[getFirstLegKey(journey)]?.time || journey.designator.departure;
  });
  protected readonly date = computed(() => formatDateTime(this.departure(), 'MMMM D, YYYY'));
  /** Null if the guests can't take this flight any more. */
  protected readonly times = computed(() => {
    if (this.lostText()) return null;
    const { journey, arrivalDisplayTimes } = this.flightStatusResult();
    const { origin, destination, arrival } = journey.designator;
    // Flights without a schedule change come back as they are. For a mere delay, the booked time
    // is therefore the designator's: 10:00, against a display time of 10:45.
    const { segments } = originalJourney(journey, this.flightChanges());
    const ends = [
      { code: origin, now: this.departure(), booked: segments[0]?.designator.departure },
      { code: destination, now: arrivalDisplayTimes[getLastLegKey(journey)]?.time || arrival, booked: segments.at(-1)?.designator.arrival },
    ];
    // Times are compared as text, which works because `originalJourney` strips the "Z" from old
    // times. An equal or missing booked time leaves `before` empty, and the "Was" line is dropped.
    return ends.map(({ code, now, booked }) => ({
      code,
      time: formatDateTime(now, TIME_DISPLAY_FORMAT),
      before: booked && booked !== now ? formatDateTime(booked, formatBeside(now, booked)) : '',
    }));
  });
}
