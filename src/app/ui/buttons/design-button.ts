import { booleanAttribute, Directive, input } from '@angular/core';

/** What the design's buttons share. Any size but "lg", "md", "sm" and "xs" is the largest, "xl". */
@Directive({ host: { class: 'kit-button', '[class]': '"kit-button-" + size()', '[class.kit-button-danger]': 'danger()' } })
export abstract class DesignButton {
  readonly size = input('xl');
  readonly danger = input(false, { transform: booleanAttribute });
}
