import { inject } from '@angular/core';
import type { CanActivateFn, CanDeactivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { CheckInPaths } from '../../core/navigation/paths';
import { MobileCheckInRoutes, MobileMyTripsRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { OvercapacityService } from './overcapacity-service';

/**
 * Releases the trip once its guests have bid. Without a submitted bid, it leads to the trips, or the page would confirm a bid that doesn't
 * exist.
 */
export const resetBookingGuard: CanActivateFn = () => {
  if (!inject(OvercapacityService).overcapacityConfig?.isHandedIn) return inject(Router).parseUrl(MobileMyTripsRoutes.Base);
  return inject(BookingResetService)
    .letGo()
    .then(() => true);
};

/** The same check during check-in, but the trip stays in hand because the check-in continues. */
export const bidMadeGuard: CanActivateFn = ({ queryParams }) =>
  !!inject(OvercapacityService).overcapacityConfig?.isHandedIn ||
  inject(Router).createUrlTree([MobileCheckInRoutes.GuestInfo], { queryParams });

/**
 * After a bid during check-in, the traveller can continue the check-in but not go back into the bid. Other guards decide whether the
 * check-in may be left.
 */
export const bidSuccessLeaveGuard: CanDeactivateFn<unknown> = (_page, _route, _state, { url }) =>
  !inject(StoreService).inProtectedFlow || !url.includes('/check-in/') || url.includes(CheckInPaths.GuestInfo);
