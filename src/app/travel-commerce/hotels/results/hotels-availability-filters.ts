import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { debounceTime, map } from 'rxjs';
import type { HotelRegion } from '../../../core/model/hotels/hotel-record';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { CheckboxInput } from '../../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormInputV3Directive } from '../../../ui/form-field/form-input-v3-directive';
import { FormLabelV3Directive } from '../../../ui/form-field/form-label-v3-directive';
import { RadioInput } from '../../../ui/form-field/radio-input';
import { onceReleased } from '../../../ui/once-released';
import { AmenityItem } from './amenity-item';
import { AMENITIES_TO_SHOW, createHotelFilterParams } from './filter-params';
import { FilterSection } from './filter-section';
import { HotelFilterForm } from './hotel-filter-form';

/** How long to wait after the last change before searching. */
const PAUSE_MILLIS = 800;
/** How many places of a long list are shown at first. */
const FIRST_REGIONS = 2;

let count = 0;

/** Narrows the hotels by place, price, ratings and amenities. */
@Component({
  selector: 'shared-hotels-availability-filters',
  imports: [
    AmenityItem,
    ButtonsTextLink,
    CheckboxInput,
    FieldLabel,
    FilterSection,
    FormInputV3Directive,
    FormLabelV3Directive,
    RadioInput,
    ReactiveFormsModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './hotels-availability-filters.html',
})
export class HotelsAvailabilityFilters {
  protected readonly form = inject(HotelFilterForm).group;

  /** Whether every title opens and closes its section. */
  readonly mobileView = input(false, { transform: booleanAttribute });
  readonly neighborhoods = input<readonly HotelRegion[]>([]);
  readonly popularDestinations = input<readonly HotelRegion[]>([]);

  readonly filterChange = outputFromObservable(
    this.form.valueChanges.pipe(
      debounceTime(PAUSE_MILLIS),
      map(() => createHotelFilterParams(this.form.getRawValue())),
    ),
  );

  protected readonly id = `hotel-filter-${count++}-`;
  protected readonly amenities = AMENITIES_TO_SHOW;
  protected readonly priceFields = [
    { control: 'minPrice', label: 'Min', name: 'min total price' },
    { control: 'maxPrice', label: 'Max', name: 'max total price' },
  ] as const;
  protected readonly ratings = [
    { value: 'any', label: 'Any' },
    { value: 'excellent', label: 'Excellent 9+' },
    { value: 'very-good', label: 'Very Good 8+' },
    { value: 'good', label: 'Good 7+' },
  ];
  private readonly priceMistake = signal('');
  protected readonly priceMessage = onceReleased(this.priceMistake);
  private readonly expandedLists = signal<readonly string[]>([]);
  protected readonly regionLists = computed(() =>
    [
      { title: 'Neighborhood', regions: this.neighborhoods() },
      { title: 'Popular Destinations', regions: this.popularDestinations() },
    ]
      .filter(({ regions }) => regions.length)
      .map(({ title, regions }) => {
        const isExpanded = this.expandedLists().includes(title);
        return {
          title,
          isExpanded,
          canGrow: regions.length > FIRST_REGIONS,
          shown: isExpanded ? regions : regions.slice(0, FIRST_REGIONS),
        };
      }),
  );

  protected toggleList(title: string) {
    this.expandedLists.update((titles) => (titles.includes(title) ? titles.filter((each) => each !== title) : [...titles, title]));
  }

  /** Checks the prices when the traveller leaves a price field, and clears an invalid one. */
  protected onPriceFormSubmit(left: 'minPrice' | 'maxPrice') {
    const { minPrice: min, maxPrice: max } = this.form.controls;
    const refuse = (control: typeof min, message: string) => {
      control.setValue(null);
      this.priceMistake.set(message);
    };
    if (min.value !== null && max.value !== null && min.value > max.value && min.dirty && max.dirty) {
      refuse(this.form.controls[left], 'Min price cannot be greater than max price.');
    } else if ((min.value ?? 0) < 0) refuse(min, 'Min price cannot be negative.');
    else if ((max.value ?? 0) < 0) refuse(max, 'Max price cannot be negative.');
    else this.priceMistake.set('');
  }
}
