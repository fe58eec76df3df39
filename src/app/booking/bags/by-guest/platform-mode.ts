import { Directive, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

/** Gives the phone kit's control that it stands on the look of the phone itself. */
@Directive({ selector: '[bookingMobilePlatform]', host: { '[attr.mode]': 'mode' } })
export class PlatformMode {
  protected readonly mode = inject(Platform).is('ios') ? 'ios' : 'md';
}
