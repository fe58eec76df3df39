import { Directive } from '@angular/core';

/** Content attached to the right side of the frame, usually a button. */
@Directive({ selector: '[sharedFormFieldTrailingAddon]', host: { class: 'kit-field-addon kit-field-addon-trailing' } })
export class FormFieldTrailingAddon {}
