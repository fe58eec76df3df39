import { booleanAttribute, Directive, input } from '@angular/core';
import { FormControlErrorsDirective } from './form-control-errors-directive';

/** The searchable select in the look of the other fields, with its messages below. */
@Directive({
  selector: 'ng-select[sharedFormSelectV3]',
  host: { class: 'kit-field kit-framed kit-select', '[class.kit-framed-readonly]': 'readonly()' },
})
export class FormSelectV3Directive extends FormControlErrorsDirective {
  readonly readonly = input(false, { transform: booleanAttribute });
}
