import { Directive } from '@angular/core';

/** Help for filling in a field. Error messages replace it. */
@Directive({ selector: '[sharedFormFieldHint]', host: { class: 'mt-1 block text-[0.8125rem] leading-[1.125rem] text-muted' } })
export class FormFieldHint {}
