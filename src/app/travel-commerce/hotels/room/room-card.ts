import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import type { HotelProperty } from '../hotel-property';
import type { HotelRoom } from '../hotel-room';
import { AmenityItem } from '../results/amenity-item';
import { RoomPrice } from '../room-price';
import { HotelRoomRefundTag } from '../stay/hotel-room-refund-tag';
import { RoomBreakdownTooltip } from '../stay/room-breakdown-tooltip';
import { RoomFacts } from '../stay/room-facts';
import { HotelImagesCarousel } from './images-carousel';

/** A room with its price, which the traveller can reserve. */
@Component({
  selector: 'shared-hotel-room-card',
  imports: [AmenityItem, ButtonsSecondary, HotelImagesCarousel, HotelRoomRefundTag, RoomBreakdownTooltip, RoomFacts, RoomPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col rounded-card border border-line p-3' },
  template: `
    <shared-hotel-images-carousel
      isRoomImage
      showBanner
      [images]="images()"
      [coverImage]="room().heroImage"
      [bannerText]="room().promotion"
    />
    <h3 class="mt-3 text-[1.0625rem] leading-6">{{ room().data.room_name || 'Room' }}</h3>
    <p class="mt-1"><shared-hotel-room-refund-tag fontSize="xs" [room]="room()" /></p>
    <app-room-facts class="mt-3" [room]="room()" />
    <div class="mt-2 flex flex-wrap gap-x-3 gap-y-1">
      @for (amenity of room().basicAmenities; track amenity) {
        <shared-amenity-item extraClasses="text-sm" [amenity]="amenity" />
      }
    </div>
    <div class="mt-auto flex flex-wrap items-end justify-between gap-3 pt-4">
      <app-room-price [pricing]="room().pricing">
        <shared-hotel-room-breakdown-tooltip [selectedRoom]="room()" [selectedHotel]="hotel()" />
      </app-room-price>
      <button
        type="button"
        sharedButtonsSecondary
        size="lg"
        class="ms-auto shrink-0"
        [attr.aria-label]="'Reserve ' + (room().data.room_name || 'Room')"
        (click)="reserveRoom.emit()"
      >
        Reserve
      </button>
    </div>
  `,
})
export class HotelRoomCard {
  readonly room = input.required<HotelRoom>();
  readonly hotel = input.required<HotelProperty>();

  readonly reserveRoom = output();

  protected readonly images = computed(() => {
    const { images } = this.room().data;
    return (images?.length ? images : this.hotel().data.images) ?? [];
  });
}
