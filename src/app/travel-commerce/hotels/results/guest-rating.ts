import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { HotelProperty } from '../hotel-property';

/** The guest rating of a hotel: a number up to 5, a word for it, and the number of reviews. */
@Component({
  selector: 'app-guest-rating',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-wrap items-center gap-x-2 text-sm empty:hidden' },
  template: `
    @if (hotel().guestRating; as rating) {
      <span class="rounded-md bg-success px-1.5 py-0.5 font-heading font-semibold text-white">{{ rating }}</span>
      <span class="font-semibold">{{ hotel().guestRatingLabel }}</span>
      @if (hotel().reviewCount; as count) {
        <span class="text-muted">{{ count }} reviews</span>
      }
    }
  `,
})
export class GuestRating {
  readonly hotel = input.required<HotelProperty>();
}
