import { Directive } from '@angular/core';
import { DesignButton } from './design-button';

/** An action in words alone, as wide as its text. */
@Directive({ selector: 'button[sharedButtonsTertiary], a[sharedButtonsTertiary]', host: { class: 'kit-button-tertiary' } })
export class ButtonsTertiary extends DesignButton {}
