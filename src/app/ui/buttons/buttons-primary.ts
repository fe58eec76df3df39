import { Directive } from '@angular/core';
import { DesignButton } from './design-button';

/** A screen's main action. Each screen has only one. */
@Directive({ selector: 'button[sharedButtonsPrimary], a[sharedButtonsPrimary]', host: { class: 'kit-button-primary' } })
export class ButtonsPrimary extends DesignButton {}
