import { booleanAttribute, Directive, input } from '@angular/core';
import { DesignButton } from './design-button';

/** A strong action that turns into the quieter one which takes it back. One button all along, so that the keyboard stays on it. */
@Directive({
  selector: 'button[sharedButtonsToggle]',
  host: { '[class.kit-button-primary]': '!sharedButtonsToggle()', '[class.kit-button-secondary]': 'sharedButtonsToggle()' },
})
export class ButtonsToggle extends DesignButton {
  /** Whether it has been done. */
  readonly sharedButtonsToggle = input.required({ transform: booleanAttribute });
}
