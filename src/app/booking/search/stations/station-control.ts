import { Directive, inject } from '@angular/core';
import { NgControl } from '@angular/forms';
import { StationPicker } from './station-picker';

/** Makes the picker a control of a form. Apart from it, because home has the picker and needs no forms. */
@Directive({ selector: 'shared-flight-search-station-selection[formControl], shared-flight-search-station-selection[formControlName]' })
export class StationControl {
  constructor() {
    inject(NgControl, { self: true }).valueAccessor = inject(StationPicker);
  }
}
