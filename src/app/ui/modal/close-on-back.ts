import { DestroyRef, ElementRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { BackPriority } from './back-priority';
import { isOnTop } from './overlay-order';

/**
 * Lets going back close a panel before the dialog or page that it stands in.
 * The open panel carries the class "covers-page", by which the browser's own way back knows of it.
 */
export function closeOnBack(isOpen: () => boolean, close: () => void) {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const backButton = inject(Platform).backButton.subscribeWithPriority(BackPriority.Panels, (next) =>
    isOpen() && isOnTop(host) ? close() : next(),
  );
  inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
}
