import { Directive } from '@angular/core';
import { FormControlErrorsDirective } from './form-control-errors-directive';

/** A text box that draws its own frame and shows its messages itself. */
@Directive({ selector: 'input[sharedFormInputV3]', host: { class: 'kit-field kit-control kit-framed' } })
export class FormInputV3Directive extends FormControlErrorsDirective {}
