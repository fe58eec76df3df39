/*
 * Mirrors the error state of a checkbox's form control in a class and in `aria-invalid`, which is
 * removed when there is no error.
 */
import type { AfterContentChecked } from '@angular/core';
import { DestroyRef, Directive, inject } from '@angular/core';
import { NgControl } from '@angular/forms';
import { createControlValidation } from '../form-field/control-validation';

/** A checkbox in the app's design, red while its control shows errors. */
@Directive({
  selector: 'input[type=checkbox][sharedCheckbox]',
  host: {
    class: 'kit-choice',
    '[class.kit-choice-invalid]': 'validation.showErrors()',
    '[attr.aria-invalid]': 'validation.showErrors() || null',
  },
})
export class CheckboxInput implements AfterContentChecked {
  /**
   * Looks for a control on this element only, and gets null if there is none.
   */
  protected readonly validation = createControlValidation(inject(NgControl, { optional: true, self: true }), inject(DestroyRef));

  /**
   * Angular calls this after every check of the content, so `init` runs repeatedly.
   */
  ngAfterContentChecked() {
    this.validation.init();
  }
}
