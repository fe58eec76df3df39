import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { isOTALink } from '../../core/app-links/is-ota-link';
import { wayOutOf } from '../../core/navigation/flow';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';

/**
 * The entrance of every flow: a page that works on the trip in hand would wait for ever without one. After a reload the session's own
 * booking counts, which the page reads; a travel agency's link brings its trip along.
 */
export const tripInHandGuard: CanActivateFn = async ({ queryParams }, { url }) => {
  const [session, router] = [inject(SessionService), inject(Router)];
  if (isOTALink(queryParams) || inject(StoreService).inProtectedFlow) return true;
  // A copied tab begins with a trip that is the other one's.
  await session.leaveCopiedSession();
  if (session.hasBookingInState) return true;
  return router.parseUrl(wayOutOf(url, null));
};
