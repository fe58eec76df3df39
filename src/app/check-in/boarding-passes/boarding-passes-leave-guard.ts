import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { map } from 'rxjs';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { CheckInPaths } from '../../core/navigation/paths';
import { CheckInTripInHand } from '../flow/check-in-trip';
import { BoardingPassCacheService } from '../saved-passes/boarding-pass-cache-service';
import { savedTripOf } from '../saved-passes/saved-pass-rules';

/** Pages that may still be opened: guests may have to show their documents at the counter, or start another check-in. */
const OPEN_PAGES = [CheckInPaths.Search, CheckInPaths.UnverifiedTravelDocs];

/** Keeps the traveller from going back into a finished check-in, and returns them to where it began. */
export const boardingPassesLeaveGuard: CanDeactivateFn<unknown> = (_page, _route, _state, { url }) => {
  if (!url.includes('/check-in') || OPEN_PAGES.some((page) => url.includes(page))) return true;
  const router = inject(Router);
  const { trip } = inject(CheckInTripInHand);
  return inject(BoardingPassCacheService)
    .getCachedBoardingPass()
    .pipe(
      map((record) => {
        const request = trip ?? savedTripOf(record)?.request;
        return !request || router.parseUrl(addressOf(wayOut(url, request, trip?.flowOrigin)));
      }),
    );
};
