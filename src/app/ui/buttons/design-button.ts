import { booleanAttribute, Directive, input } from '@angular/core';

/** What all buttons of the design have in common. Any size other than "lg", "md", "sm" and "xs" counts as the largest, "xl". */
@Directive({ host: { class: 'kit-button', '[class]': '"kit-button-" + size()', '[class.kit-button-danger]': 'danger()' } })
export abstract class DesignButton {
  readonly size = input('xl');
  readonly danger = input(false, { transform: booleanAttribute });
}
