import { Directive, inject } from '@angular/core';
import { NgControl } from '@angular/forms';
import { StationPicker } from './station-picker';

/** Lets the station picker be used as a form control. Separate, because the home page uses the picker without forms. */
@Directive({ selector: 'shared-flight-search-station-selection[formControl], shared-flight-search-station-selection[formControlName]' })
export class StationControl {
  constructor() {
    inject(NgControl, { self: true }).valueAccessor = inject(StationPicker);
  }
}
