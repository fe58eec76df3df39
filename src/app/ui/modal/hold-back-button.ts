import { DestroyRef, ElementRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { isCovered } from './overlay-order';

/** Dialogs, and overlays that may not be left, are asked before the phone kit closes its own at 100. */
export const ABOVE_PHONE_KIT = 101;

/** While `isHeld`, the phone's back button neither closes the overlay that this component stands in, nor reaches what lies below. */
export function holdBackButton(isHeld: () => boolean) {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const backButton = inject(Platform).backButton.subscribeWithPriority(ABOVE_PHONE_KIT, (next) => {
    if (!isHeld() || isCovered(host)) next();
  });
  inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
}
