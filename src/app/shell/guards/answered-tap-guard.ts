import { inject } from '@angular/core';
import type { CanActivateChildFn, Navigation } from '@angular/router';
import { Router } from '@angular/router';
import { afterPaint } from '../../ui/after-paint';

/** Navigations whose tap has been answered. The guard runs once for each level of pages. */
const answered = new WeakSet<Navigation>();

/** Lets the screen respond to a tap before the page that it opens is built. */
export const answeredTapGuard: CanActivateChildFn = () => {
  const router = inject(Router);
  const way = router.currentNavigation();
  // The app's first page has no tap to answer, and a hidden screen isn't painted.
  if (!router.navigated || document.hidden || !way || answered.has(way)) return true;
  answered.add(way);
  return new Promise((resolve) => afterPaint(() => resolve(true)));
};
