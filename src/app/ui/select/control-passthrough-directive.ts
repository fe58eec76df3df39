import type { AfterContentChecked } from '@angular/core';
import { Directive, inject, signal } from '@angular/core';
import { FormControl, NgControl } from '@angular/forms';

/** Passes the control that a page binds to a widget on to the real control inside it. */
@Directive()
export class ControlPassthroughDirective implements AfterContentChecked {
  private readonly binding = inject(NgControl, { self: true });
  readonly control = signal(new FormControl());

  constructor() {
    // Angular requires a value accessor on every element with a control, but the inner control has its own.
    this.binding.valueAccessor = { writeValue() {}, registerOnChange() {}, registerOnTouched() {} };
  }

  ngAfterContentChecked() {
    this.control.set(this.binding.control as FormControl);
  }
}
