/*
 * Shows the room's bedding and the number of guests it sleeps, each with an icon. The bedding part
 * is left out when the room has none, but the guest count stays and reads "Sleeps 0" when no
 * maximum is given.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { HotelRoom } from '../hotel-room';

/** The beds of a room, and how many it sleeps. */
@Component({
  selector: 'app-room-facts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-wrap gap-x-4 gap-y-1 text-sm' },
  template: `
    @if (room().bedding; as bedding) {
      <span class="flex items-center gap-1.5"><img class="size-5" src="/assets/icons/Hotel-bed.svg" alt="Bed" />{{ bedding }}</span>
    }
    <span class="flex items-center gap-1.5">
      <img class="size-5" src="/assets/icons/Hotel-sleeps.svg" alt="People" />Sleeps {{ room().data.occupancy?.max_allowed?.total ?? 0 }}
    </span>
  `,
})
export class RoomFacts {
  readonly room = input.required<HotelRoom>();
}
