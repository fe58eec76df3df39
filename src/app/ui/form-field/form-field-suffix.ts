import { Directive } from '@angular/core';

/** Content after the control, inside its frame, such as the button that shows a password. */
@Directive({ selector: '[sharedFormFieldSuffix]', host: { class: 'kit-field-suffix' } })
export class FormFieldSuffix {}
