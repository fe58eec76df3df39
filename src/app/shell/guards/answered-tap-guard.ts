import { inject } from '@angular/core';
import type { CanActivateChildFn, Navigation } from '@angular/router';
import { Router } from '@angular/router';
import { afterPaint } from '../../ui/after-paint';

let answered: Navigation['id'] | undefined;

/** Lets the screen answer the tap that leads to a page, once for each way, before the page is built. */
export const answeredTapGuard: CanActivateChildFn = () => {
  const router = inject(Router);
  const way = router.currentNavigation()?.id;
  // Nobody waits for an answer where the app begins, and a screen that nobody sees isn't painted.
  if (!router.navigated || document.hidden || way === answered) return true;
  answered = way;
  return new Promise((resolve) => afterPaint(() => resolve(true)));
};
