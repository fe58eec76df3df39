import type { AfterContentChecked } from '@angular/core';
import { computed, DestroyRef, Directive, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';
import { createControlValidation } from './control-validation';
import { FORM_FIELD } from './form-field-token';

/** What text boxes and text areas have in common. Inside a `shared-form-field`, the field draws the frame and decides when errors show. */
@Directive({
  host: {
    class: 'kit-control',
    '[class.kit-control-invalid]': 'showErrors()',
    '[attr.id]': 'id() || field?.controlId',
    '[attr.aria-invalid]': 'showErrors() || null',
  },
})
export abstract class TextControl implements AfterContentChecked {
  readonly id = input('');

  protected readonly field = inject(FORM_FIELD, { optional: true });
  private readonly validation = createControlValidation(inject(NgControl, { optional: true, self: true }), inject(DestroyRef));
  protected readonly showErrors = computed(() => this.field?.showErrors() ?? this.validation.showErrors());

  ngAfterContentChecked() {
    this.validation.init();
  }
}
