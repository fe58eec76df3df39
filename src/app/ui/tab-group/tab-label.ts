import { Directive, inject, TemplateRef } from '@angular/core';

/** A tab's label, if it needs more than plain text. */
@Directive({ selector: '[sharedTabLabel]' })
export class TabLabel {
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}
