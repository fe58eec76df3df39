import { booleanAttribute, Directive, input } from '@angular/core';

/** The label of a field that has no frame of its own around both. Right above its control, the two are drawn as one. */
@Directive({ selector: 'label[sharedFormLabelV3]', host: { class: 'kit-form-label', '[class.kit-form-label-tight]': 'noMargin()' } })
export class FormLabelV3Directive {
  readonly noMargin = input(false, { transform: booleanAttribute });
}
