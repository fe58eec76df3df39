import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { map } from 'rxjs';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { CheckInPaths } from '../../core/navigation/paths';
import { BoardingPassCacheService } from '../saved-passes/boarding-pass-cache-service';
import { CheckInTripInHand } from '../flow/check-in-trip';
import { savedTripOf } from '../saved-passes/saved-pass-rules';

/** Who still has to be told at the counter, or begins anew, goes on. */
const OPEN_PAGES = [CheckInPaths.Search, CheckInPaths.UnverifiedTravelDocs];

/** Nobody walks back into a check-in that is done: the way leads to where it was begun. */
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
