import { inject } from '@angular/core';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { pageVisits } from '../../ui/page/page-visits';
import { SelfServeModalsService } from './self-serve-modals-service';

/** Lets a page show, while it is open, that the airline is being answered, and read its trips anew once it is. */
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
    // The next page comes before this one goes.
    if (modals.resolveStarted !== started) return;
    modals.resolveStarted = modals.resolveFinished = () => undefined;
  });
}
