/*
 * Lists the room's cancellation terms as bullets, with a nested list under an entry that has
 * sub-messages. When the room has no terms at all, the traveller is told to contact the hotel, so
 * the section is never blank. The messages arrive fully worded from the room model.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { HotelRoom } from '../hotel-room';

/** Explains what cancelling a room costs. */
@Component({
  selector: 'shared-cancellation-policy',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h3 class="font-heading font-semibold">Cancellation Policy</h3>
    @if (room().cancellationPolicy.length) {
      <ul class="mt-2 list-disc space-y-1 pl-5">
        @for (entry of room().cancellationPolicy; track entry.message) {
          <li>
            {{ entry.message }}
            @if (entry.subMessages; as more) {
              :
              <ul class="mt-1 list-[circle] space-y-1 pl-5">
                @for (each of more; track each) {
                  <li>{{ each }}</li>
                }
              </ul>
            }
          </li>
        }
      </ul>
    } @else {
      <p class="mt-2">Contact the hotel for more information</p>
    }
  `,
})
export class RoomCancellationPolicy {
  readonly room = input.required<HotelRoom>();
}
