import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { GuestBags } from './booked-extras';
import { StationsLine } from './stations-line';

/** A guest's bags on a journey. */
@Component({
  selector: 'shared-manage-trip-bags-info',
  imports: [StationsLine],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-1' },
  template: `
    @for (each of bags(); track $index) {
      <div role="group" [attr.aria-label]="'Bags ' + each.departureStation">
        @if (showStations()) {
          <app-stations-line [origin]="each.departureStation" [destination]="each.arrivalStation" />
        }
        {{ each.carryonBagDescription }}, {{ each.checkedBagDescription }}
      </div>
    }
  `,
})
export class BagsInfo {
  readonly bags = input.required<readonly GuestBags[]>();
  readonly showStations = input(false, { transform: booleanAttribute });
}
