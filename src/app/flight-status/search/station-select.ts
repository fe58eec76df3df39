import { ChangeDetectionStrategy, Component, computed, input, viewChild } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import type { Station } from '../../core/model/resources';
import { filterStations } from '../../core/stations/station-helper';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { XMarkIcon } from '../../ui/icons/x-mark-icon';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { SelectSearch } from '../../ui/select/select-search';

/** Lets the traveller find one end of a route by city, code or state, and clear it again. */
@Component({
  selector: 'app-station-select',
  imports: [FieldLabel, FormField, ReactiveFormsModule, Select, SelectOption, SelectSearch, XMarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative block' },
  template: `
    <shared-form-field>
      <label sharedLabel indicator="required">{{ end() }}</label>
      <shared-select #select="sharedSelect" placeholder="Enter Airport Name" noResultsText="No airport found" [formControl]="control()">
        <shared-select-search sharedSelectHeader placeholder="Enter Airport Name" />
        @for (station of stations(); track station.stationCode) {
          <shared-option
            [value]="station.stationCode"
            [label]="station.locationDetails.cityName || station.stationCode"
            [matches]="found().has(station)"
          >
            <span
              ><span class="sr-only">{{ end() }} </span>{{ station.locationDetails.cityName }} ({{ station.stationCode }})</span
            >
          </shared-option>
        }
      </shared-select>
    </shared-form-field>
    @if (select.value()) {
      <button
        type="button"
        class="absolute top-1.5 right-9 grid size-11 place-items-center rounded-full text-muted"
        [attr.aria-label]="'Clear ' + end()"
        (click)="control().setValue(''); select.focusTrigger()"
      >
        <shared-x-mark-icon variant="mini" />
      </button>
    }
  `,
})
export class StationSelect {
  /** "From" or "To". */
  readonly end = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  readonly stations = input.required<readonly Station[]>();

  private readonly list = viewChild.required(Select);

  protected readonly found = computed(() => {
    const typed = this.list().searchTerm();
    return new Set(this.stations().filter((station) => filterStations(typed, station)));
  });
}
