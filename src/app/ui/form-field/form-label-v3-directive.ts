import { booleanAttribute, Directive, input } from '@angular/core';

/** The label of a control without a `shared-form-field`. If it is directly above its control, the two share one frame. */
@Directive({ selector: 'label[sharedFormLabelV3]', host: { class: 'kit-form-label', '[class.kit-form-label-tight]': 'noMargin()' } })
export class FormLabelV3Directive {
  readonly noMargin = input(false, { transform: booleanAttribute });
}
