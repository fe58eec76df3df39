import { Directive } from '@angular/core';

/** What is joined to the frame's left side. */
@Directive({ selector: '[sharedFormFieldLeadingAddon]', host: { class: 'kit-field-addon kit-field-addon-leading' } })
export class FormFieldLeadingAddon {}
