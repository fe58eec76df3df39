import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { COUNTRIES } from '../../core/model/forms/address-regions';
import { AriaRequired } from '../../ui/form-field/aria-required';
import { FormSelect } from '../../ui/select/form-select';

/** A select with the countries that the airline knows. */
@Component({
  selector: 'shared-country-selector',
  imports: [AriaRequired, FormSelect, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <shared-form-select [label]="label()">
      <select
        sharedAriaRequired
        autocomplete="country"
        [class]="control().value ? '' : 'font-normal text-gray-500'"
        [formControl]="control()"
      >
        <option [ngValue]="null" disabled hidden>Select Country</option>
        @for (country of countries; track country.abbreviation) {
          <option [ngValue]="country.abbreviation">{{ country.displayName }}</option>
        }
      </select>
    </shared-form-select>
  `,
})
export class CountrySelector {
  readonly control = input.required<FormControl<string | null>>();
  readonly label = input('Country*');

  protected readonly countries = COUNTRIES;
}
