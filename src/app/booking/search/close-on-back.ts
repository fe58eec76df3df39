import { DestroyRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { ABOVE_PHONE_KIT } from '../../ui/modal/hold-back-button';

/**
 * Lets going back close a panel before the dialog or page that it stands in.
 * The open panel carries the class "covers-page", by which the browser's own way back knows of it.
 */
export function closeOnBack(isOpen: () => boolean, close: () => void) {
  const backButton = inject(Platform).backButton.subscribeWithPriority(ABOVE_PHONE_KIT + 1, (next) => (isOpen() ? close() : next()));
  inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
}
