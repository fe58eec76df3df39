/*
 * Puts the parts of a stay's description in order: the rules with the cancellation policy
 * projected into them, then the amenities, then the attractions. Everything derives from the one
 * hotel input, so a new hotel updates all the parts. Without a selected room the cancellation
 * policy is left out.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { HotelProperty } from '../hotel-property';
import { ReservationAmenities } from './reservation-amenities';
import { RoomCancellationPolicy } from './room-cancellation-policy';
import { StayNote } from './stay-note';
import { StayRules } from './stay-rules';

/** All details of a stay, shown before the traveller pays for it. */
@Component({
  selector: 'shared-hotel-reservation-details',
  imports: [ReservationAmenities, RoomCancellationPolicy, StayNote, StayRules],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-5' },
  template: `
    <app-stay-rules [hotel]="hotel()">
      @if (hotel().selectedRoom; as room) {
        <shared-cancellation-policy [room]="room" />
      }
    </app-stay-rules>
    <shared-reservation-details-amenities [hotel]="hotel()" />
    <app-stay-note heading="Attractions" [list]="attractions()" />
  `,
})
export class HotelReservationDetails {
  readonly hotel = input.required<HotelProperty>();

  /**
   * attractionsIn is a constant defined below the class. That works because a computed runs only
   * when it is first read, after the module has loaded.
   */
  protected readonly attractions = computed(() => attractionsIn(this.hotel().data.descriptions?.attractions));
}

/** One attraction per line. Any other markup in the text is dropped. */
const attractionsIn = (text: string | null | undefined) =>
  (text ?? '')
    .split(/<\s*br\s*\/?\s*>/i)
    .map((line) => line.replace(/<[^>]*>/g, '').trim())
    .filter(Boolean);
