import { booleanAttribute, Directive, input } from '@angular/core';
import { DesignButton } from './design-button';

/** A main action that turns into a secondary button for undoing it. It stays the same button, so that it keeps the keyboard focus. */
@Directive({
  selector: 'button[sharedButtonsToggle]',
  host: { '[class.kit-button-primary]': '!sharedButtonsToggle()', '[class.kit-button-secondary]': 'sharedButtonsToggle()' },
})
export class ButtonsToggle extends DesignButton {
  /** Whether the action has been done and can be undone. */
  readonly sharedButtonsToggle = input.required({ transform: booleanAttribute });
}
