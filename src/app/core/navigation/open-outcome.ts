import type { Router } from '@angular/router';
import { NavigationCancel, NavigationCancellationCode, NavigationEnd, NavigationSkipped } from '@angular/router';
import { filter, firstValueFrom, race, timer } from 'rxjs';

/** How long, in milliseconds, the browser may take for a step in its history. */
const STEP_LIMIT = 500;
const TRIES = 3;

/**
 * Opens the page on which the traveller learns how a commit ended. A press on Back at the same moment cancels that navigation, and so does
 * the browser when it restores the address after a guard has refused to go back. In both cases this waits for the browser and tries again.
 */
export async function openOutcome(router: Router, open: () => Promise<boolean>): Promise<boolean> {
  let isCutOff = false;
  const cancels = router.events.subscribe((event) => {
    if (event instanceof NavigationCancel) isCutOff = event.code === NavigationCancellationCode.SupersededByNewNavigation;
  });
  try {
    for (let tries = 1; ; tries += 1) {
      isCutOff = false;
      if (await open()) return true;
      if (!isCutOff || tries === TRIES) return false;
      if (router.currentNavigation()) await settled(router);
    }
  } finally {
    cancels.unsubscribe();
  }
}

const settled = (router: Router) =>
  firstValueFrom(
    race(router.events.pipe(filter((event) => event instanceof NavigationEnd || event instanceof NavigationSkipped)), timer(STEP_LIMIT)),
  );
