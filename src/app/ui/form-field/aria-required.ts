import type { AfterContentChecked } from '@angular/core';
import { DestroyRef, Directive, inject } from '@angular/core';
import { NgControl, Validators } from '@angular/forms';
import { watchControl } from './watch-control';

/** Tells screen readers that a control is required, for as long as its validators say so. */
@Directive({ selector: '[sharedAriaRequired]', host: { '[attr.aria-required]': 'isRequired.value() || null' } })
export class AriaRequired implements AfterContentChecked {
  protected readonly isRequired = watchControl(
    // In a select, this directive is on the inner button, while the control is bound to the select.
    inject(NgControl, { optional: true }),
    inject(DestroyRef),
    (control) => control.hasValidator(Validators.required) || control.hasValidator(Validators.requiredTrue),
  );

  ngAfterContentChecked() {
    this.isRequired.follow();
  }
}
