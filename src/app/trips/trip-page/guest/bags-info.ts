/*
 * Lists a guest's bags on a journey, one line for each entry that joinEqualBags makes of the
 * segments, with the stations in front if the parent wants them.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { SegmentBags } from './seats-and-bags';
import { joinEqualBags } from './seats-and-bags';
import { StationsLine } from './stations-line';

/** A guest's bags on a journey. */
@Component({
  selector: 'shared-manage-trip-bags-info',
  imports: [StationsLine],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-1' },
  template: `
    @for (each of joined(); track $index) {
      <div role="group" [attr.aria-label]="'Bags ' + each.stations[0]">
        @if (showStations()) {
          <app-stations-line [stations]="each.stations" />:
        }
        {{ each.text }}
      </div>
    }
  `,
})
export class BagsInfo {
  readonly bags = input.required<readonly SegmentBags[]>();
  /**
   * The bare attribute counts as true, and so does an empty string; the text "false" counts as
   * false.
   */
  readonly showStations = input(false, { transform: booleanAttribute });

  /**
   * Runs again only when the bags change, not when the stations are shown or hidden.
   */
  protected readonly joined = computed(() => joinEqualBags(this.bags()));
}
