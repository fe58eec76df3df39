/*
 * Draws one station of a flight with its time, gate and place, next to a dot and an optional line
 * with a plane. The time shown is chosen from a planned and an updated text, and the planned one
 * moves to a "Was" note when they differ. Since it receives finished texts, it does no date
 * arithmetic, and the caller has to say whether the day or the cancellation needs marking.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { StationInformation } from '../../core/model/resources';
import { PlaneComponent } from '../../ui/icons/plane-component';

/** One end of a flight, beside a line that leads to the next. Expects formatted times. */
@Component({
  selector: 'shared-station-display-v2',
  imports: [PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex gap-3' },
  template: `
    <div class="flex w-[21px] shrink-0 flex-col items-center" aria-hidden="true">
      <span class="mt-1 size-2.5 shrink-0 rounded-full bg-primary ring-4 ring-tint-strong"></span>
      @if (showLinesAndPlane()) {
        <span class="mt-1 w-px flex-1 bg-tint-strong"></span>
        <shared-plane class="my-1 size-[21px] text-primary" direction="down" />
        <span class="-mb-1 w-px flex-1 bg-tint-strong"></span>
      }
    </div>
    <div class="min-w-0 flex-1" [class.pb-8]="bottomSpacing()">
      <p class="flex justify-between gap-3 text-xs">
        <b class="tracking-wide">{{ flightAction() }}</b>
        <span class="flex flex-wrap justify-end gap-x-2">
          @if (formerTime()) {
            <span class="text-muted">Was {{ formerTime() }}</span>
          }
          @if (redEye()) {
            <span class="font-semibold text-primary">Next Day +1</span>
          }
        </span>
      </p>
      <div class="mt-0.5 flex items-start justify-between gap-3">
        <div class="min-w-0">
          @if (stationInformation(); as station) {
            <p class="font-heading text-lg font-bold text-ink-navy">{{ station.locationName }}</p>
            <p class="text-sm text-muted">{{ station.stationName }} ({{ station.iataStationCode }})</p>
          } @else {
            <p class="font-heading text-lg font-bold text-ink-navy">{{ stationCode() }}</p>
          }
        </div>
        <div class="shrink-0 text-right">
          <p class="font-heading text-lg font-semibold text-ink-navy" [class.text-danger!]="canceled()">{{ time() }}</p>
          @if (gate()) {
            <p class="text-sm">Gate: {{ gate() }}</p>
          }
        </div>
      </div>
      <ng-content />
    </div>
  `,
})
export class StationDisplayV2 {
  readonly flightAction = input.required<string>();
  readonly timeOfAction = input.required<string>();
  /** The time from the live status, if there is one. */
  readonly updatedTimeOfAction = input.required<string | undefined>();
  /**
   * The gate line is left out for undefined and for an empty text.
   */
  readonly gate = input.required<string | undefined>();
  /**
   * Switch it off where no further station follows, or the line would lead nowhere.
   */
  readonly showLinesAndPlane = input(true, { transform: booleanAttribute });
  /**
   * The padding also lengthens the line, which stretches to the height of the text beside it.
   */
  readonly bottomSpacing = input(true, { transform: booleanAttribute });
  /**
   * Adds the fixed note "Next Day +1", however many days have really passed.
   */
  readonly redEye = input(false, { transform: booleanAttribute });
  /**
   * Only colours the time; the text stays the same.
   */
  readonly canceled = input(false, { transform: booleanAttribute });
  /**
   * Must be bound, but may be undefined; the station code then takes the place of the names.
   */
  readonly stationInformation = input.required<StationInformation | undefined>();
  /** Shown until the station's name is known. */
  readonly stationCode = input('');

  /**
   * An empty updated time counts as missing, so the planned one is shown.
   */
  protected readonly time = computed(() => this.updatedTimeOfAction() || this.timeOfAction());
  /**
   * Empty when nothing changed, which hides the note. With 3:20 pm planned and 3:55 pm updated,
   * the time is 3:55 pm and this is 3:20 pm. The texts are compared as they are, so both must come
   * in the same format.
   */
  protected readonly formerTime = computed(() => (this.time() === this.timeOfAction() ? '' : this.timeOfAction()));
}
