import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { HotelPicture } from '../hotel-picture';
import type { HotelProperty } from '../hotel-property';
import type { HotelRoom } from '../hotel-room';
import { formatHotelTime } from '../penalty-windows';
import { GuestRating } from '../results/guest-rating';
import { RoomPrice } from '../room-price';
import { BasicLink } from '../stay/basic-link';
import { HotelRoomRefundTag } from '../stay/hotel-room-refund-tag';
import { RoomFacts } from '../stay/room-facts';

const momentOf = (day: string, time: string) => [formatHotelTime(day, 'MMM D'), time].filter(Boolean).join(' at ');

/** The room that the traveller has reserved. */
@Component({
  selector: 'shared-hotel-reservation-card',
  imports: [BasicLink, ButtonsSecondary, GuestRating, HotelPicture, HotelRoomRefundTag, RoomFacts, RoomPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block border border-primary' },
  template: `
    <div class="flex gap-4 max-md:flex-col">
      @if (hotel().primaryImage.details?.[0]?.url) {
        <app-hotel-picture class="h-36 rounded-xl md:w-54 md:shrink-0" alt="hotel image" [size]="1" [image]="hotel().primaryImage" />
      }
      <div class="min-w-0 flex-1 text-sm">
        <h3 class="text-[1.0625rem] leading-6">{{ hotel().propertyName }}</h3>
        <p class="flex flex-wrap items-center gap-x-2 gap-y-1 text-base">
          {{ room().data.room_name }} <shared-hotel-room-refund-tag fontSize="xs" [room]="room()" />
        </p>
        <p class="text-muted">{{ hotel().address }}</p>
        <app-guest-rating class="mt-2" [hotel]="hotel()" />
        <app-room-facts class="mt-2" [room]="room()" />
        <p class="mt-2">Check-in: {{ checkIn() }}<br />Check-out: {{ checkOut() }}</p>
        <p class="mt-2"><shared-basic-link [linkText]="primaryBooker()" (clickAction)="viewBookerDetails.emit()" /></p>
      </div>
      <app-room-price class="md:text-end" [pricing]="room().pricing" />
    </div>
    <div class="mt-4 flex gap-2 max-sm:flex-col sm:justify-end">
      <button type="button" sharedButtonsSecondary size="lg" (click)="viewReservationDetails.emit()">View Reservation Details</button>
      <button type="button" sharedButtonsSecondary size="lg" (click)="clearSelectedHotel.emit()">Remove from Booking</button>
    </div>
  `,
})
export class HotelReservationCard {
  readonly hotel = input.required<HotelProperty>();
  readonly room = input.required<HotelRoom>();
  /** The name that the room is booked under. */
  readonly primaryBooker = input.required<string>();

  readonly clearSelectedHotel = output();
  readonly viewReservationDetails = output();
  readonly viewBookerDetails = output();

  protected readonly checkIn = computed(() => momentOf(this.hotel().checkInDate, this.hotel().checkInTimes.begin));
  protected readonly checkOut = computed(() => momentOf(this.hotel().checkOutDate, this.hotel().checkOutTime));
}
