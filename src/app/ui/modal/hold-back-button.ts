import { DestroyRef, ElementRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { BackPriority } from './back-priority';
import { isCovered } from './overlay-order';

/** While `isHeld` returns true, the phone's back button neither closes the overlay around this component nor affects anything below it. */
export function holdBackButton(isHeld: () => boolean) {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const backButton = inject(Platform).backButton.subscribeWithPriority(BackPriority.Dialogs, (next) => {
    if (!isHeld() || isCovered(host)) next();
  });
  inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
}
