import { Directive } from '@angular/core';
import { DesignButton } from './design-button';

/** The one strong action of a screen. */
@Directive({ selector: 'button[sharedButtonsPrimary], a[sharedButtonsPrimary]', host: { class: 'kit-button-primary' } })
export class ButtonsPrimary extends DesignButton {}
