import { inject } from '@angular/core';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { pageVisits } from '../../ui/page/page-visits';
import { SelfServeModalsService } from './self-serve-modals-service';

/**
 * Calls back while the page is open: when the traveller's choice is being sent to the airline, and when that has ended, so that the page
 * can reload its trips.
 */
export function followResolutions(started: () => void, finished: () => void) {
  const modals = inject(SelfServeModalsService);
  const nextTrip = inject(NextTripService, { optional: true });
  const { entered$, left$ } = pageVisits();
  entered$.subscribe(() => {
    modals.resolveStarted = started;
    modals.resolveFinished = () => {
      finished();
      nextTrip?.findNextTrip();
    };
  });
  left$.subscribe(() => {
    // The next page is entered before this one is left, and may have set its own callbacks already.
    if (modals.resolveStarted !== started) return;
    modals.resolveStarted = modals.resolveFinished = () => undefined;
  });
}
