/*
 * Draws a line between two airports with a plane on it and the remaining time below. The parent
 * supplies the percentage, the airport codes and an already formatted time, while station codes
 * and names are looked up in the stored resources. All of it is derived through signals, so it
 * follows when an input changes or the resources arrive later.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { StoreService } from '../../core/state/store-service';

/** Shows how far the plane has flown between its two airports. Designed for the sky in the background. */
@Component({
  selector: 'shared-feature-wifi-flight-progress',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-start gap-4 text-white' },
  template: `
    <p class="sm:w-32">
      <b class="font-heading text-2xl font-semibold">{{ originInfo().stationCode }}</b>
      <span class="block text-xs text-tint-strong max-sm:sr-only">{{ originInfo().fullName }}</span>
    </p>
    <div class="flex-1 pt-4 text-center">
      <div class="relative mx-3 h-0.5 rounded-full bg-white/40">
        <div class="h-full rounded-full bg-white" [style.width.%]="flown()"></div>
        <img
          class="absolute top-1/2 size-7 -translate-1/2 transition-[left] duration-300"
          src="assets/icons/Plane.svg"
          alt="plane icon"
          [style.left.%]="position()"
        />
      </div>
      <p class="mt-4 text-sm text-tint-strong">
        Time Remaining <b class="block font-heading text-base font-semibold text-white">{{ timeToGo() }}</b>
      </p>
    </div>
    <p class="text-end sm:w-32">
      <b class="font-heading text-2xl font-semibold">{{ destinationInfo().stationCode }}</b>
      <span class="block text-xs text-tint-strong max-sm:sr-only">{{ destinationInfo().fullName }}</span>
    </p>
  `,
})
export class FlightProgress {
  readonly progressPercentage = input.required<number>();
  /** ICAO codes. */
  readonly origin = input.required<string>();
  readonly destination = input.required<string>();
  readonly timeToGo = input.required<string>();

  private readonly resources = toSignal(inject(StoreService).primaryResources$);
  /**
   * Limited at the far end only: 130 puts the plane at the end of the line, but -25, before a late
   * departure, leaves it to the left of the start.
   */
  protected readonly position = computed(() => Math.min(this.progressPercentage(), 100));
  /**
   * A width can't be negative, so at -25 the white part is empty while the plane keeps its place.
   */
  protected readonly flown = computed(() => Math.max(this.position(), 0));
  protected readonly originInfo = computed(() => this.stationOf(this.origin()));
  protected readonly destinationInfo = computed(() => this.stationOf(this.destination()));

  private stationOf(code: string) {
    // Matches by ICAO code, so a station code such as LAX finds nothing. Before the resources are
    // loaded, or for an unknown airport, both labels are empty.
    return this.resources()?.allStations.values.find(({ icaoCode }) => icaoCode === code) ?? { stationCode: '', fullName: '' };
  }
}
