import { Directive } from '@angular/core';
import { DesignButton } from './design-button';

/** The secondary button for dark backgrounds. It has no danger variant. */
@Directive({ selector: 'button[sharedButtonsSecondaryDark], a[sharedButtonsSecondaryDark]', host: { class: 'kit-button-secondary-dark' } })
export class ButtonsSecondaryDark extends DesignButton {}
