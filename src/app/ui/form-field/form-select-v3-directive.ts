import { Directive } from '@angular/core';
import { FormControlErrorsDirective } from './form-control-errors-directive';

/** A select without a `shared-form-field`, with its messages below. */
@Directive({ selector: 'shared-select[sharedFormSelectV3]' })
export class FormSelectV3Directive extends FormControlErrorsDirective {}
