import type { AfterContentChecked } from '@angular/core';
import { DestroyRef, Directive, inject } from '@angular/core';
import { NgControl, Validators } from '@angular/forms';
import { watchControl } from './watch-control';

/** Tells a screen reader that a control must be filled in, for as long as its rules say so. */
@Directive({ selector: '[sharedAriaRequired]', host: { '[attr.aria-required]': 'isRequired.value() || null' } })
export class AriaRequired implements AfterContentChecked {
  protected readonly isRequired = watchControl(
    // A select binds its control to itself, and this stands on the button inside it.
    inject(NgControl, { optional: true }),
    inject(DestroyRef),
    (control) => control.hasValidator(Validators.required) || control.hasValidator(Validators.requiredTrue),
  );

  ngAfterContentChecked() {
    this.isRequired.follow();
  }
}
