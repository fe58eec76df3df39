import { Directive } from '@angular/core';
import { DesignButton } from './design-button';

/** An action beside the strong one. */
@Directive({ selector: 'button[sharedButtonsSecondary], a[sharedButtonsSecondary]', host: { class: 'kit-button-secondary' } })
export class ButtonsSecondary extends DesignButton {}
