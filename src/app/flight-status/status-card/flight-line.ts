/*
 * Draws one flight segment as a dashed line with a dot at each end, a ring in the middle for a
 * through flight, and a plane placed by progress. Everything derives from the `segment` input: its
 * status pack selects the colours, and its progress sets the plane's position and decides which
 * dot gives way to it. The plane's move to a new position is animated in the styles.
 * `statusPackClasses` is exported so that the same colours can be used elsewhere.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { THRU_STOP_TERM } from '../../core/config/shared-texts';
import type { StatusPack } from '../../core/model/flights/flight-status';
import { InformationCircle } from '../../ui/icons/information-circle';
import { TooltipV2 } from '../../ui/tooltip/tooltip-v2';
import type { StatusLook } from '../../widgets/journey/status-look';
import { statusLook } from '../../widgets/journey/status-look';
import { AirplaneRight } from './airplane-right';
import type { FlightStatusSegmentView } from './segment-view';

/** The classes of one colour for everything drawn on the line. */
export interface StatusPackClasses {
  /**
   * Colours the plane, which is filled with the current text colour.
   */
  text: string;
  /**
   * Fills the dots at both ends.
   */
  bg: string;
  /**
   * Outlines the ring of the stop, whose inside stays white.
   */
  border: string;
}

/**
 * The class names are written out because Tailwind generates just those it finds whole in the
 * source; names pieced together from the family would have no styles. The `Record` type makes the
 * compiler demand an entry for each family.
 */
const shades: Readonly<Record<StatusLook['family'], StatusPackClasses>> = {
  green: { text: 'text-green-600', bg: 'bg-green-600', border: 'border-green-600' },
  blue: { text: 'text-sky-blue-500', bg: 'bg-sky-blue-500', border: 'border-sky-blue-500' },
  yellow: { text: 'text-amber-600', bg: 'bg-amber-600', border: 'border-amber-600' },
  red: { text: 'text-red-600', bg: 'bg-red-600', border: 'border-red-600' },
  gray: { text: 'text-gray-500', bg: 'bg-gray-500', border: 'border-gray-500' },
};

/**
 * Accepts a missing pack, and leaves it to `statusLook` to choose the family for it.
 */
export const statusPackClasses = (pack: StatusPack | undefined): StatusPackClasses => shades[statusLook(pack).family];

/** Shows a flight from station to station, and how far its plane has come. */
@Component({
  selector: 'app-flight-line',
  imports: [AirplaneRight, InformationCircle, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block min-w-0' },
  template: `
    @let flight = segment();
    <div class="relative mx-2.5 h-6" aria-hidden="true">
      <span class="absolute inset-x-0 top-[11px] border-t-2 border-dashed border-tint-strong"></span>
      <span class="dot left-0" [class]="originClasses()"></span>
      @if (flight.isTavroThrough) {
        <span class="dot left-1/2 border-2 bg-white" [class]="zuvedIdovClasses()"></span>
      }
      <span class="dot left-full" [class]="destinationClasses()"></span>
      <shared-airplane-right class="plane" [class]="classes().text" [style.left.%]="airplanePosition()" />
    </div>
    <div class="flex items-start justify-between gap-2 text-sm">
      <span class="font-semibold text-ink-navy">{{ flight.origin }}</span>
      <span class="text-center text-muted">
        @if (flight.isTavroThrough) {
          <span class="flex items-center justify-center gap-1 font-semibold text-primary-dark">
            {{ term }}
            <button
              type="button"
              class="relative grid size-6 place-items-center rounded-full after:absolute after:-inset-2.5"
              position="top"
              [attr.aria-label]="'About this ' + term"
              [sharedTooltipV2]="stops"
            >
              <shared-information-circle class="size-[18px]" />
            </button>
          </span>
        }
        {{ flight.duration }}
      </span>
      <span class="font-semibold text-ink-navy">{{ flight.destination }}</span>
    </div>
    <ng-template #stops>
      <div class="max-w-72 text-sm">
        @for (stop of stopTexts(); track $index) {
          <p class="mb-1 font-semibold">{{ stop }}</p>
        }
        <p>
          {{ term }} flights include a quick stop at an airport along the way to the destination. There's no need to change planes or
          recheck bags.
        </p>
      </div>
    </ng-template>
  `,
  styles: `
    .dot {
      position: absolute;
      top: 50%;
      width: 10px;
      height: 10px;
      border-radius: 50%;
      translate: -50% -50%;
    }

    .plane {
      position: absolute;
      top: 50%;
      width: 24px;
      height: 24px;
      translate: -50% -50%;
      transition: left 2s ease-in-out;
    }
  `,
})
export class FlightLine {
  readonly segment = input.required<FlightStatusSegmentView>();

  protected readonly term = THRU_STOP_TERM;
  protected readonly classes = computed(() => statusPackClasses(this.segment().statusPack));
  /**
   * A fraction from 0 to 1 despite the name `percentComplete`, as the thresholds below assume.
   */
  private readonly progress = computed(() => this.segment().percentComplete);
  /**
   * Limits the fraction before turning it into a CSS percentage, so the plane can't leave the
   * line: 0.25 gives 25, and 1.2 would give 100.
   */
  protected readonly airplanePosition = computed(() => 100 * Math.min(1, Math.max(0, this.progress())));
  // Hides the dot that is underneath the plane.
  protected readonly originClasses = computed(() => `${this.classes().bg} ${this.progress() < 0.05 ? 'invisible' : ''}`);
  /**
   * The ring is drawn at the middle of the line wherever the stop really falls, so it hides while
   * the plane is between 45% and 55%, both included.
   */
  protected readonly zuvedIdovClasses = computed(
    () => `${this.classes().border} ${this.progress() >= 0.45 && this.progress() <= 0.55 ? 'invisible' : ''}`,
  );
  /**
   * Disappears once the plane is past 95%; at exactly 0.95 it is still visible.
   */
  protected readonly destinationClasses = computed(() => `${this.classes().bg} ${this.progress() > 0.95 ? 'invisible' : ''}`);
  /**
   * One line per stop, for the tooltip. Waits and stop names come from two records that must share
   * their leg keys, or the text would read "undefined" in place of the name.
   */
  protected readonly stopTexts = computed(() => {
    const { tavroThroughDurations, tavroThroughStops } = this.segment();
    return Object.entries(tavroThroughDurations).map(
      ([legKey, wait]) => `${wait} ${this.term} at ${tavroThroughStops[legKey]} - No Plane Change`,
    );
  });
}
