import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { CheckInTripInHand } from '../../check-in/flow/check-in-trip';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { CheckInPaths } from '../../core/navigation/paths';

export const CHECK_IN_BID_PATHS = [
  CheckInPaths.BidCompensation,
  CheckInPaths.BidFlightSelect,
  CheckInPaths.BidConfirm,
  CheckInPaths.BidSuccess,
] as const;

/** When the browser's back button would lead from the check-in into a finished bid, it leads to where the check-in was started instead. */
export const checkInGuestInfoLeaveGuard: CanDeactivateFn<unknown> = (_page, _route, _state, { url }) => {
  const router = inject(Router);
  const isIntoBid = CHECK_IN_BID_PATHS.some((path) => url.includes(path));
  if (!isIntoBid || router.currentNavigation()?.trigger !== 'popstate') return true;
  const trip = inject(CheckInTripInHand).trip;
  return router.parseUrl(addressOf(wayOut(url, trip, trip?.flowOrigin)));
};
