import { Directive } from '@angular/core';

/** Help for filling in a field. Error messages replace it. */
@Directive({ selector: '[sharedFormFieldHint]', host: { class: 'mt-1 block text-[13px] leading-[18px] text-muted' } })
export class FormFieldHint {}
