import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { HotelRate } from '../../core/model/hotels/hotel-record';
import { HotelRoom } from '../../travel-commerce/hotels/hotel-room';
import { addDays } from '../../travel-commerce/hotels/penalty-windows';
import { HotelRoomRefundTag } from '../../travel-commerce/hotels/stay/hotel-room-refund-tag';
import { RoomCancellationPolicy } from '../../travel-commerce/hotels/stay/room-cancellation-policy';
import { Sample } from './sample';

const checkIn = addDays(new Date().toISOString().slice(0, 10), 60);
const [before, arrival] = [`${addDays(checkIn, -3)}T18:00:00-07:00`, `${checkIn}T23:59:00-07:00`];

const aRoom = (rate: Partial<HotelRate>) => {
  const totals = { inclusive: { request_currency: { value: '300.00' } } };
  return new HotelRoom({ rates: [{ occupancy_pricing: { '2': { totals } }, refundable: true, ...rate }] }, checkIn, addDays(checkIn, 2));
};

/** What is told of a hotel room. */
@Component({
  selector: 'app-hotels-section',
  imports: [HotelRoomRefundTag, RoomCancellationPolicy, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (room of rooms; track room) {
      <app-sample [name]="room.refundTag.text">
        <shared-hotel-room-refund-tag [room]="room" />
        <shared-cancellation-policy class="mt-3 block" [room]="room" />
      </app-sample>
    }
  `,
})
export class HotelsSection {
  protected readonly rooms = [
    aRoom({}),
    aRoom({ cancel_penalties: [{ start: before, end: arrival, percent: '100%' }] }),
    aRoom({
      cancel_penalties: [{ start: before, end: arrival, nights: 1 }],
      nonrefundable_date_ranges: [{ start: checkIn, end: addDays(checkIn, 1) }],
    }),
    aRoom({ refundable: false }),
  ];
}
