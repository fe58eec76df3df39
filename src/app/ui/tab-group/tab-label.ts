import { Directive, inject, TemplateRef } from '@angular/core';

/** A tab's label with more than plain text in it. */
@Directive({ selector: '[sharedTabLabel]' })
export class TabLabel {
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}
