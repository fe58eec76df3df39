import { inject, Injectable } from '@angular/core';
import { FormControl, NonNullableFormBuilder } from '@angular/forms';
import { AMENITIES_TO_SHOW } from './filter-params';

/**
 * The filters that the traveller has set. The page provides them, so that its column on wide screens and its drawer on a phone share them.
 */
@Injectable()
export class HotelFilterForm {
  private readonly build = inject(NonNullableFormBuilder);

  readonly group = this.build.group({
    location: 'all',
    minPrice: new FormControl<number | null>(null),
    maxPrice: new FormControl<number | null>(null),
    rating: 'any',
    amenities: this.boxes(AMENITIES_TO_SHOW),
    starRatings: this.boxes(['1', '2', '3', '4', '5']),
  });

  private boxes(names: readonly string[]) {
    return this.build.record(Object.fromEntries(names.map((name) => [name, false])));
  }
}
