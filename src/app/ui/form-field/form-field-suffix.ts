import { Directive } from '@angular/core';

/** What stands after the control inside its frame, such as the button that shows a password. */
@Directive({ selector: '[sharedFormFieldSuffix]', host: { class: 'kit-field-suffix' } })
export class FormFieldSuffix {}
