import { Location } from '@angular/common';
import { DestroyRef, ElementRef, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { BackPriority } from '../../ui/modal/back-priority';
import { isOnShownPage } from '../../ui/modal/overlay-order';

/**
 * Makes going back close an open article first. Otherwise it would undo a question that can't be seen behind the article. `close` must
 * return whether an article was open.
 */
export function closeArticleOnBack(close: () => boolean) {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const location = inject(Location);
  const router = inject(Router);
  const following = location.subscribe(() => {
    const isOwnStep = isOnShownPage(host) && location.isCurrentPathEqualTo(router.url);
    // Restores the history step of the question, which can still be undone later.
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
