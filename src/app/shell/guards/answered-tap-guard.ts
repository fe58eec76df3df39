import { inject } from '@angular/core';
import type { CanActivateChildFn, Navigation } from '@angular/router';
import { Router } from '@angular/router';
import { afterPaint } from '../../ui/after-paint';

/** The guard is asked anew for each level of pages. */
const answered = new WeakSet<Navigation>();

/** Lets the screen answer the tap that leads to a page before that page is built. */
export const answeredTapGuard: CanActivateChildFn = () => {
  const router = inject(Router);
  const way = router.currentNavigation();
  // Nobody waits for an answer where the app begins, and a screen that nobody sees isn't painted.
  if (!router.navigated || document.hidden || !way || answered.has(way)) return true;
  answered.add(way);
  return new Promise((resolve) => afterPaint(() => resolve(true)));
};
