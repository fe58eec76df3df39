import { Directive } from '@angular/core';

/** What is joined to the frame's right side, mostly a button. */
@Directive({ selector: '[sharedFormFieldTrailingAddon]', host: { class: 'kit-field-addon kit-field-addon-trailing' } })
export class FormFieldTrailingAddon {}
