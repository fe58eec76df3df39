import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { HotelPicture } from '../hotel-picture';
import type { HotelProperty } from '../hotel-property';
import { RoomPrice } from '../room-price';
import { AmenityItem } from './amenity-item';
import { GuestRating } from './guest-rating';

/** One hotel of a search, with the price of its cheapest room. */
@Component({
  selector: 'shared-hotels-availability-card',
  imports: [AmenityItem, ButtonsSecondary, GuestRating, HotelPicture, RoomPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'card flex overflow-hidden border p-0! max-md:flex-col',
    '[class]': 'isSelected() ? "border-primary bg-tint" : "border-line"',
  },
  template: `
    @if (promotion() || pictures().length) {
      <div class="relative md:w-50 md:shrink-0">
        @if (promotion()) {
          <p
            class="top-0 z-1 w-full bg-ink-navy px-3 py-1.5 text-xs leading-4 font-semibold text-white"
            [class.absolute]="pictures().length"
          >
            {{ promotion() }} when booking with flight
          </p>
        }
        @if (pictures().length) {
          <div
            class="grid h-28 grid-cols-[1fr_2fr] grid-rows-2 gap-0.5 md:h-full md:min-h-50 md:grid-cols-2 md:grid-rows-[minmax(0,2fr)_minmax(0,1fr)]"
          >
            @for (picture of pictures(); track $index) {
              <app-hotel-picture
                [class]="$last ? 'col-start-2 row-span-2 row-start-1 md:col-span-full md:row-span-1 md:row-start-1' : ''"
                [image]="picture"
                [size]="$last ? 1 : 0"
              />
            }
          </div>
        }
      </div>
    }
    <div class="flex min-w-0 flex-1 gap-4 p-4 max-md:flex-col">
      <div class="min-w-0 flex-1">
        <h3 class="text-[1.0625rem] leading-6">{{ hotel().propertyName }}</h3>
        <p class="text-sm text-muted">{{ hotel().address }}</p>
        <app-guest-rating class="mt-2" [hotel]="hotel()" />
        @if (hotel().basicAmenities.length) {
          <div class="mt-2 flex flex-wrap gap-x-3 gap-y-1">
            @for (amenity of hotel().basicAmenities; track amenity) {
              <shared-amenity-item extraClasses="text-sm" [amenity]="amenity" />
            }
          </div>
        }
      </div>
      <div class="flex shrink-0 items-end justify-between gap-3 max-md:flex-wrap md:w-44 md:flex-col">
        <div class="md:text-end">
          @if (hotel().refundable) {
            <p class="mb-1 inline-block rounded-full bg-[#dcfce7] px-2.5 py-0.5 text-xs font-semibold text-[#15803d]">Refundable</p>
          }
          <app-room-price isFrom [pricing]="hotel().lowestCostRoom?.pricing" />
        </div>
        <button
          type="button"
          sharedButtonsSecondary
          size="lg"
          class="shrink-0"
          [attr.aria-label]="'View Rooms at ' + hotel().propertyName"
          (click)="viewRooms.emit()"
        >
          View Rooms
        </button>
      </div>
    </div>
  `,
})
export class HotelsAvailabilityCard {
  readonly hotel = input.required<HotelProperty>();
  /** Whether the traveller has reserved a room at this hotel. */
  readonly isSelected = input(false, { transform: booleanAttribute });

  readonly viewRooms = output();

  protected readonly promotion = computed(() => this.hotel().promotionFromLowestCostRoom);
  /** The second and third picture are next to the first, or below it on a desktop. With fewer than three pictures, none are shown. */
  protected readonly pictures = computed(() => {
    const [first, second, third] = this.hotel().overviewImages.filter(({ details }) => details?.[0]?.url);
    return first && second && third ? [second, third, first] : [];
  });
}
