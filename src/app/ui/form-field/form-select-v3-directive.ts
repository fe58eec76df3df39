import { booleanAttribute, Directive, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';
import { FormControlErrorsDirective } from './form-control-errors-directive';

/** The searchable select in the look of the other fields, with its messages below. */
@Directive({
  selector: 'ng-select[sharedFormSelectV3]',
  host: { class: 'kit-field kit-framed kit-select', '[class.kit-framed-readonly]': 'readonly()' },
})
export class FormSelectV3Directive extends FormControlErrorsDirective {
  readonly readonly = input(false, { transform: booleanAttribute });

  constructor() {
    super();
    const select = inject(NgControl, { self: true }).valueAccessor!;
    const write = select.writeValue.bind(select);
    // The library takes an empty text for a choice, and shows that in place of the placeholder.
    select.writeValue = (value) => write(value === '' ? null : value);
  }
}
