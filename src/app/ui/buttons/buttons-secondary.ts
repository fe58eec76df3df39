import { Directive } from '@angular/core';
import { DesignButton } from './design-button';

/** A less important action beside the main one. */
@Directive({ selector: 'button[sharedButtonsSecondary], a[sharedButtonsSecondary]', host: { class: 'kit-button-secondary' } })
export class ButtonsSecondary extends DesignButton {}
