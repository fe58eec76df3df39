import { inject } from '@angular/core';
import type { CanActivateFn, CanDeactivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { CheckInPaths } from '../../core/navigation/paths';
import { MobileCheckInRoutes, MobileMyTripsRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { OvercapacityService } from './overcapacity-service';

/** Lets go of the trip once its guests have bid. Opened by itself, the page would tell of a bid that nobody made. */
export const resetBookingGuard: CanActivateFn = () => {
  if (!inject(OvercapacityService).overcapacityConfig?.isHandedIn) return inject(Router).parseUrl(MobileMyTripsRoutes.Base);
  return inject(BookingResetService)
    .letGo()
    .then(() => true);
};

/** The same in a check-in, which goes on then. */
export const bidMadeGuard: CanActivateFn = ({ queryParams }) =>
  !!inject(OvercapacityService).overcapacityConfig?.isHandedIn ||
  inject(Router).createUrlTree([MobileCheckInRoutes.GuestInfo], { queryParams });

/** Who has bid while checking in goes on with that, and not back into the bid. Whether the check-in may be left, others ask. */
export const bidSuccessLeaveGuard: CanDeactivateFn<unknown> = (_page, _route, _state, { url }) =>
  !inject(StoreService).inProtectedFlow || !url.includes('/check-in/') || url.includes(CheckInPaths.GuestInfo);
