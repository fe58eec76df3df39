import { ChangeDetectionStrategy, Component, computed, input, viewChild } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { bestMatchFirst } from '../../ui/select/best-match-first';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { SelectSearch } from '../../ui/select/select-search';
import type { CountryOption } from './country-options';
import { filterCountries } from './country-options';

/** Lets the traveller find a country by its name or code. */
@Component({
  selector: 'app-country-select',
  imports: [FieldLabel, FormField, ReactiveFormsModule, Select, SelectOption, SelectSearch],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <shared-form-field>
      <label sharedLabel indicator="required">{{ label() }}</label>
      <shared-select [placeholder]="placeholder()" noResultsText="No country found" [readonly]="readonly()" [formControl]="control()">
        <shared-select-search sharedSelectHeader placeholder="Search countries" (keydown.tab)="chooseHighlighted()" />
        @for (country of sorted(); track country.countryCode) {
          <shared-option [value]="country.countryCode" [label]="country.name" [matches]="found().has(country)">{{
            country.name
          }}</shared-option>
        }
      </shared-select>
    </shared-form-field>
  `,
})
export class CountrySelect {
  readonly label = input.required<string>();
  readonly placeholder = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  readonly countries = input.required<readonly CountryOption[]>();
  readonly readonly = input(false);

  private readonly select = viewChild.required(Select);

  private readonly typed = computed(() => this.select().searchTerm());
  protected readonly found = computed(() => new Set(this.countries().filter((country) => filterCountries(this.typed(), country))));
  protected readonly sorted = computed(() =>
    bestMatchFirst(this.countries(), this.typed(), ({ countryCode, name }) => ({ code: countryCode, name })),
  );

  /** Tab selects the highlighted country before it moves to the next field. */
  protected chooseHighlighted() {
    const option = this.select().activeOption();
    if (option) this.select().onOptionClicked(option.value());
  }
}
