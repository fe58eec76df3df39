import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { fromEvent } from 'rxjs';
import { BackPriority } from './back-priority';
import { isPageCovered } from './overlay-order';
import { OverlayStep } from './overlay-step';

/** Makes Back close whatever covers the page before it leaves the page. This applies to the phone's button and to the browser's. */
export function closeBeforeGoingBack() {
  const router = inject(Router);
  router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
    if (!(event instanceof NavigationStart) || event.navigationTrigger !== 'popstate' || !isPageCovered()) return;
    router.getCurrentNavigation()?.abort();
    document.dispatchEvent(new Event('backbutton'));
  });
  const step = inject(OverlayStep);
  for (const event of ['ionModalWillPresent', 'ionAlertWillPresent', 'ionPopoverWillPresent'])
    fromEvent(document, event)
      .pipe(takeUntilDestroyed())
      .subscribe(() => step.add());
  // A dialog that may not be closed ignores the phone's button. The page behind it must ignore the button too.
  inject(Platform)
    .backButton.pipe(takeUntilDestroyed())
    .subscribe((pressed) => pressed.register(BackPriority.Pages, (next) => (isPageCovered() ? undefined : next())));
}
