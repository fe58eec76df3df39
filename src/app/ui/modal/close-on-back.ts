import { DestroyRef, effect, ElementRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { BackPriority } from './back-priority';
import { isOnTop } from './overlay-order';
import { OverlayStep } from './overlay-step';

/**
 * Makes the back button close an open panel before the dialog or page around it. While open, the panel needs the class "covers-page", so
 * that the browser's back button closes it too.
 */
export function closeOnBack(isOpen: () => boolean, close: () => void) {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const backButton = inject(Platform).backButton.subscribeWithPriority(BackPriority.Panels, (next) =>
    isOpen() && isOnTop(host) ? close() : next(),
  );
  const step = inject(OverlayStep);
  effect(() => {
    if (isOpen()) step.add();
  });
  inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
}
