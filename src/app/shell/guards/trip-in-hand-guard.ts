import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { isOTALink } from '../../core/app-links/is-ota-link';
import { wayOutOf } from '../../core/navigation/flow';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';

/**
 * Guards the entrance to every flow, because its pages would wait forever without a current trip. After a reload, the booking in the
 * session counts, which the page then reads. A travel agency's link brings its own trip.
 */
export const tripInHandGuard: CanActivateFn = async ({ queryParams }, { url }) => {
  const [session, router] = [inject(SessionService), inject(Router)];
  if (isOTALink(queryParams) || inject(StoreService).inProtectedFlow) return true;
  // A copied tab starts with the other tab's trip.
  await session.leaveCopiedSession();
  if (session.hasBookingInState) return true;
  return router.parseUrl(wayOutOf(url, null));
};
