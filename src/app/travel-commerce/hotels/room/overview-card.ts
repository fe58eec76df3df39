import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { HotelProperty } from '../hotel-property';
import { GuestRating } from '../results/guest-rating';
import { HotelImagesCarousel } from './images-carousel';

/** Describes a hotel and its location. The dialog's title shows its name. */
@Component({
  selector: 'shared-hotel-overview-card',
  imports: [GuestRating, HotelImagesCarousel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-4 md:grid-cols-[320px_1fr]' },
  template: `
    <shared-hotel-images-carousel class="rounded-xl" [images]="hotel().data.images ?? []" [coverImage]="hotel().primaryImage" />
    <div>
      <p class="text-gold-400" role="img" [attr.aria-label]="'star-rating: ' + stars() + ' of 5'">
        @for (star of [1, 2, 3, 4, 5]; track star) {
          <span>{{ star <= stars() ? '★' : '☆' }}</span>
        }
      </p>
      <p class="text-sm">{{ hotel().address }}</p>
      @if (hotel().data.distanceToAirport; as miles) {
        <p class="text-sm text-muted">{{ miles }} miles from {{ stationCode() }}</p>
      }
      <app-guest-rating class="mt-2" [hotel]="hotel()" />
      @if (hotel().propertyDescription; as description) {
        <h3 class="mt-3">About this property</h3>
        <p class="text-sm">{{ description }}</p>
      }
    </div>
  `,
})
export class HotelOverviewCard {
  readonly hotel = input.required<HotelProperty>();
  readonly stationCode = input.required<string>();

  protected readonly stars = computed(() => Number(this.hotel().data.propertyRating?.rating ?? 0));
}
