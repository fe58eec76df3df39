import { inject } from '@angular/core';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { pageVisits } from '../../ui/page/page-visits';
import { ResolutionHooks } from './resolution-hooks';

/**
 * Calls back while the page is open: when the traveller's choice is being sent to the airline, and when that has ended, so that the page
 * can reload its trips.
 */
export function followResolutions(started: () => void, finished: () => void) {
  const hooks = inject(ResolutionHooks);
  const nextTrip = inject(NextTripService, { optional: true });
  const { entered$, left$ } = pageVisits();
  entered$.subscribe(() => {
    hooks.resolveStarted = started;
    hooks.resolveFinished = () => {
      finished();
      nextTrip?.findNextTrip();
    };
  });
  left$.subscribe(() => {
    // The next page is entered before this one is left, and may have set its own callbacks already.
    if (hooks.resolveStarted !== started) return;
    hooks.resolveStarted = hooks.resolveFinished = () => undefined;
  });
}
