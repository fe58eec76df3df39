import { ChangeDetectionStrategy, Component } from '@angular/core';
import { HotelAmenityCode } from '../../core/model/hotels/hotel-amenities';
import type { HotelRate, HotelRecord } from '../../core/model/hotels/hotel-record';
import { HotelProperty } from '../../travel-commerce/hotels/hotel-property';
import { HotelRoom } from '../../travel-commerce/hotels/hotel-room';
import { addDays } from '../../travel-commerce/hotels/penalty-windows';
import { AmenityItem } from '../../travel-commerce/hotels/results/amenity-item';
import { HotelsAvailabilityCard } from '../../travel-commerce/hotels/results/hotels-availability-card';
import { HotelsAvailabilityLoadingCard } from '../../travel-commerce/hotels/results/hotels-availability-loading-card';
import { HotelNoneAvailable } from '../../travel-commerce/hotels/room/none-available';
import { HotelReservationCard } from '../../travel-commerce/hotels/room/reservation-card';
import { HotelRoomCard } from '../../travel-commerce/hotels/room/room-card';
import { HotelRoomRefundTag } from '../../travel-commerce/hotels/stay/hotel-room-refund-tag';
import { RoomCancellationPolicy } from '../../travel-commerce/hotels/stay/room-cancellation-policy';
import { Sample } from './sample';

const checkIn = addDays(new Date().toISOString().slice(0, 10), 60);
const checkOut = addDays(checkIn, 2);
const [before, arrival] = [`${addDays(checkIn, -3)}T18:00:00-07:00`, `${checkIn}T23:59:00-07:00`];

const aRate = (rate: Partial<HotelRate> = {}): HotelRate => {
  const amount = (value: string) => ({ request_currency: { value } });
  const totals = { inclusive: amount('300.00'), exclusive: amount('266.00'), inclusive_strikethrough: amount('352.90') };
  const bedGroups = { one: { description: '1 King Bed' } };
  return { occupancy_pricing: { '2': { nightly: [{}, {}], totals } }, bed_groups: bedGroups, refundable: true, ...rate };
};
const aRoom = (rate: Partial<HotelRate>) => new HotelRoom({ rates: [aRate(rate)] }, checkIn, checkOut);

const amenities = [{ name: 'Pool', categories: ['swimming_pool', 'free_wifi', 'parking'] }];
const record: HotelRecord = {
  propertyName: 'The Juniper',
  propertyAddress: { line1: '1 Main Street', city: 'Denver', state: 'CO', zip: '80202' },
  guestRating: { overall: '4.6', count: 677 },
  images: [1, 2, 3].map((category) => ({
    category,
    hero_image: category === 1,
    details: [{ url: `/assets/icons/Hotel-building.svg?${category}` }],
  })),
  amenities,
  checkin: { begin_time: '3:00 PM' },
  checkout: { time: '11:00 AM' },
  roomsAvailable: [{ room_name: 'Double Room', amenities, occupancy: { max_allowed: { total: 4 } }, rates: [aRate()] }],
};
const hotel = new HotelProperty(record, checkIn, checkOut);

/** Displays of hotels and their rooms. */
@Component({
  selector: 'app-hotels-section',
  imports: [
    AmenityItem,
    HotelNoneAvailable,
    HotelReservationCard,
    HotelRoomCard,
    HotelRoomRefundTag,
    HotelsAvailabilityCard,
    HotelsAvailabilityLoadingCard,
    RoomCancellationPolicy,
    Sample,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="A hotel found"><shared-hotels-availability-card [hotel]="hotel" /></app-sample>
    <app-sample name="Chosen"><shared-hotels-availability-card isSelected [hotel]="hotel" /></app-sample>
    <app-sample name="On its way"><shared-hotels-availability-loading-card /></app-sample>
    <app-sample name="None found"><shared-hotel-none-available /></app-sample>
    <app-sample name="A room"><shared-hotel-room-card class="max-w-85" [hotel]="hotel" [room]="hotel.rooms[0]!" /></app-sample>
    <app-sample name="Reserved">
      <shared-hotel-reservation-card primaryBooker="Maya Kline" [hotel]="hotel" [room]="hotel.rooms[0]!" />
    </app-sample>
    <app-sample name="Amenities">
      <div class="flex flex-wrap gap-3">
        @for (amenity of amenities; track amenity) {
          <shared-amenity-item [amenity]="amenity" />
        }
      </div>
    </app-sample>
    @for (room of rooms; track room) {
      <app-sample [name]="room.refundTag.text">
        <shared-hotel-room-refund-tag [room]="room" />
        <shared-cancellation-policy class="mt-3 block" [room]="room" />
      </app-sample>
    }
  `,
})
export class HotelsSection {
  protected readonly hotel = hotel;
  protected readonly amenities = Object.values(HotelAmenityCode);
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
