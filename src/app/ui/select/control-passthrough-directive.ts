import type { AfterContentChecked } from '@angular/core';
import { Directive, inject, signal } from '@angular/core';
import { FormControl, NgControl } from '@angular/forms';

/** Hands the control that a page binds to a widget on to the real control inside it. */
@Directive()
export class ControlPassthroughDirective implements AfterContentChecked {
  private readonly binding = inject(NgControl, { self: true });
  readonly control = signal(new FormControl());

  constructor() {
    // The form asks every bound element for one; the real control brings its own.
    this.binding.valueAccessor = { writeValue() {}, registerOnChange() {}, registerOnTouched() {} };
  }

  ngAfterContentChecked() {
    this.control.set(this.binding.control as FormControl);
  }
}
