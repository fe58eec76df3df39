import { Location } from '@angular/common';
import { DestroyRef, ElementRef, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { BackPriority } from '../../ui/modal/back-priority';
import { isOnShownPage } from '../../ui/modal/overlay-order';

/** Going back closes an open article before it undoes a question, which nobody sees meanwhile. `close` returns whether one was open. */
export function closeArticleOnBack(close: () => boolean) {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const location = inject(Location);
  const router = inject(Router);
  const following = location.subscribe(() => {
    const isOwnStep = isOnShownPage(host) && location.isCurrentPathEqualTo(router.url);
    // The question's own step is still to be gone back by.
    if (isOwnStep && close()) location.forward();
  });
  const backButton = inject(Platform).backButton.subscribeWithPriority(BackPriority.Pages - 1, (next) => {
    if (!isOnShownPage(host) || !close()) next();
  });
  inject(DestroyRef).onDestroy(() => {
    following.unsubscribe();
    backButton.unsubscribe();
  });
}
