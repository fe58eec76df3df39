/*
 * Turns a radio button red through the validation of the form control bound to it.
 */
import type { AfterContentChecked } from '@angular/core';
import { DestroyRef, Directive, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';
import { createControlValidation } from './control-validation';

/** A radio button in the app's design, red while its control shows errors. */
@Directive({
  selector: 'input[sharedRadioInput]',
  host: {
    class: 'kit-choice',
    '[class.kit-choice-invalid]': 'validation.showErrors()',
    '[style.--size]': 'size() === "lg" ? "32px" : "16px"',
  },
})
export class RadioInput implements AfterContentChecked {
  readonly size = input<'sm' | 'lg'>('sm');

  /**
   * With `self`, only a binding on this very input counts, not one on an ancestor. Without a
   * binding the validation gets null.
   */
  protected readonly validation = createControlValidation(inject(NgControl, { optional: true, self: true }), inject(DestroyRef));

  /**
   * Runs after each content check, because a binding gets its control only during change
   * detection.
   */
  ngAfterContentChecked() {
    this.validation.init();
  }
}
