import { Directive } from '@angular/core';

/** Content attached to the left side of the frame. */
@Directive({ selector: '[sharedFormFieldLeadingAddon]', host: { class: 'kit-field-addon kit-field-addon-leading' } })
export class FormFieldLeadingAddon {}
