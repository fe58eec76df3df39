import { Directive } from '@angular/core';
import { DesignButton } from './design-button';

/** An action shown as plain text, only as wide as its label. */
@Directive({ selector: 'button[sharedButtonsTertiary], a[sharedButtonsTertiary]', host: { class: 'kit-button-tertiary' } })
export class ButtonsTertiary extends DesignButton {}
