import { Directive, input } from '@angular/core';
import { DesignButton } from './design-button';

/** A screen's main action. Each screen has only one, so a button that is the main one only at times is outlined otherwise. */
@Directive({
  selector: 'button[sharedButtonsPrimary], a[sharedButtonsPrimary]',
  host: { '[class.kit-button-primary]': '!isOutlined()', '[class.kit-button-secondary]': 'isOutlined()' },
})
export class ButtonsPrimary extends DesignButton {
  /** Whether it looks like a secondary button. */
  readonly isOutlined = input(false);
}
