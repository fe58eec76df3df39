/*
 * Connects a form control to a searchable list of stations. The control holds a station code, and
 * the list supplies both the selected value and the typed text. From these, computed signals
 * derive the station to display, the options that match and their order. Every station stays in
 * the template as an option while typing; a flag tells each one whether it matches.
 */
import { ChangeDetectionStrategy, Component, computed, input, viewChild } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import type { Station } from '../../core/model/resources';
import { filterStations, sortStations } from '../../core/stations/station-helper';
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
  host: { '[class.open]': 'list().isOpen()' },
  template: `
    <shared-form-field [class.empty]="!select.value()">
      <label sharedLabel indicator="required">{{ end() }}</label>
      <shared-select #select="sharedSelect" searchInField placeholder="&nbsp;" noResultsText="No airport found" [formControl]="control()">
        <div sharedSelectHeader class="relative">
          <span class="absolute top-2 left-3.5 z-10 text-xs leading-[1.125rem] text-muted" aria-hidden="true">{{ end() }}</span>
          <shared-select-search
            class="p-0! [&>input]:min-h-[58px] [&>input]:pt-[27px] [&>input]:pr-[72px] [&>input]:pb-[9px]"
            placeholder="Enter Airport Name"
            (keydown.backspace)="select.searchTerm() || control().setValue('')"
          />
          @if (select.value()) {
            <button
              type="button"
              tabindex="-1"
              class="absolute top-[7px] right-1 z-10 grid size-11 place-items-center text-muted"
              [attr.aria-label]="'Clear ' + end()"
              (mousedown)="$event.preventDefault()"
              (click)="control().setValue('')"
            >
              <shared-x-mark-icon variant="mini" />
            </button>
          }
        </div>
        <span sharedSelectDisplay>
          {{ chosen()?.locationDetails?.cityName }} <small>({{ chosen()?.stationCode }})</small>
        </span>
        @for (station of sorted(); track station.stationCode) {
          <shared-option
            [value]="station.stationCode"
            [label]="station.locationDetails.cityName || station.stationCode"
            [matches]="found().has(station)"
          >
            <span
              ><span class="sr-only">{{ end() }} </span>{{ station.locationDetails.cityName }} ({{ station.stationCode }})</span
            >
            <span class="text-sm">{{ station.fullName }}</span>
          </shared-option>
        }
      </shared-select>
    </shared-form-field>
  `,
  styleUrl: './station-select.css',
})
export class StationSelect {
  /** "From" or "To". */
  readonly end = input.required<string>();
  /**
   * An empty string means that no station is chosen. Both the clear button and Backspace in an
   * empty search field set it, while Backspace after typed text leaves the choice alone.
   */
  readonly control = input.required<FormControl<string>>();
  /**
   * Must include the chosen station: chosen() looks its code up here, and without a match the
   * field would show neither city nor code. offeredStations() adds the chosen one to its lists.
   */
  readonly stations = input.required<readonly Station[]>();

  /**
   * A required view child throws if it is read before the template has been created, so use it in
   * bindings and computed signals, not in the constructor.
   */
  protected readonly list = viewChild.required(Select);

  protected readonly chosen = computed(() => this.stations().find(({ stationCode }) => stationCode === this.list().value()));
  /**
   * The filter runs once per typed text, and each option then only asks has(). The set compares by
   * identity, so it must hold the same station objects as sorted().
   */
  protected readonly found = computed(() => {
    const typed = this.list().searchTerm();
    return new Set(this.stations().filter((station) => filterStations(typed, station)));
  });
  /**
   * Without typed text, the order of the input is kept. Otherwise a copy is sorted, so that the
   * array of the parent can't be changed; the stations in it remain the same objects.
   */
  protected readonly sorted = computed(() => {
    const typed = this.list().searchTerm();
    return typed ? sortStations([...this.stations()], typed) : this.stations();
  });
}
