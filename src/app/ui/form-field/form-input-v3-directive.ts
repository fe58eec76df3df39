import { booleanAttribute, Directive, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormGroupDirective } from '@angular/forms';
import { EMPTY } from 'rxjs';
import { FormControlErrorsDirective } from './form-control-errors-directive';

/** A text box without a `shared-form-field`. It draws the same frame itself. */
@Directive({
  selector: 'input[sharedFormInputV3]',
  host: { class: 'kit-field kit-control kit-framed', '[attr.aria-invalid]': 'showErrors() || null' },
})
export class FormInputV3Directive extends FormControlErrorsDirective {
  /** Shows errors only after the surrounding form has been submitted, and then even if the field wasn't touched. */
  readonly validateOnSubmit = input(false, { transform: booleanAttribute });

  private readonly form = inject(FormGroupDirective, { optional: true });
  private readonly submits = toSignal<unknown>(this.form?.ngSubmit ?? EMPTY);

  protected override areErrorsDue() {
    this.submits();
    return this.validateOnSubmit() ? !!this.form?.submitted && this.validation.formInvalid() : super.areErrorsDue();
  }
}
