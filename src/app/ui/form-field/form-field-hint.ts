import { Directive } from '@angular/core';

/** What to know before filling in a field. Errors take its place. */
@Directive({ selector: '[sharedFormFieldHint]', host: { class: 'mt-1 block text-[13px] leading-[18px] text-muted' } })
export class FormFieldHint {}
