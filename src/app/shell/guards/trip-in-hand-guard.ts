import { inject, Injector } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivateFn, Routes } from '@angular/router';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { isOTALink } from '../../core/app-links/is-ota-link';
import { lastSentCommit } from '../../core/booking/last-sent-commit';
import { wayOutOf } from '../../core/navigation/flow';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { TripToModify } from '../../trips/modify/trip-to-modify';
import { isMeant } from '../../trips/trip/is-meant';
import { TabsGuard } from './tabs-guard';

/** The code of the trip that the address names, or null if that is the one in hand. */
function otherTripIn({ params, queryParams }: ActivatedRouteSnapshot, { recordLocatorInState }: SessionService) {
  const { recordLocator } = { ...queryParams, ...params } as Partial<Record<string, string>>;
  return isMeant(recordLocator, recordLocatorInState) ? null : recordLocator!;
}

/** Runs the routes' guards also when a link opens the page on screen for another trip. */
export const guardEachTrip = (routes: Routes): Routes =>
  routes.map((route) => ({
    ...route,
    runGuardsAndResolvers: (from, to) => from.queryParams['recordLocator'] !== to.queryParams['recordLocator'],
    ...(route.children && { children: guardEachTrip(route.children) }),
  }));

/** Asks before the trip that the address names replaces the one in hand. */
export const otherTripGuard: CanActivateFn = (route, target) =>
  !otherTripIn(route, inject(SessionService)) || inject(TabsGuard).canReplaceTrip(target);

/**
 * Guards the entrance to every flow, because its pages would wait forever without a current trip. After a reload, the booking in the
 * session counts. If the address names another trip, that one is taken into the session. A travel agency's link brings its own trip.
 */
export const tripInHandGuard: CanActivateFn = async (route, target) => {
  const [session, store, trips] = [inject(SessionService), inject(StoreService), inject(TripToModify)];
  const [router, message, injector] = [inject(Router), failureMessage(), inject(Injector)];
  if (isOTALink(route.queryParams)) return true;
  const wayOut = () => router.parseUrl(wayOutOf(target.url, null));
  if (!store.inProtectedFlow) {
    // A copied tab starts with the other tab's trip.
    await session.leaveCopiedSession();
    if (!session.hasBookingInState) return wayOut();
  }
  const other = otherTripIn(route, session);
  const sent = lastSentCommit();
  // Until the outcome of a commit is known, the session must stay as it is, unless the traveller has gone on without it.
  if (!other || (sent && !sent.isLeftOpen)) return true;
  if (!(await injector.get(TabsGuard).canReplaceTrip(target))) return false;
  try {
    await firstValueFrom(trips.read(other));
    return true;
  } catch (failure) {
    message.tell('Could not load booking at this time.', { failure });
    return wayOut();
  }
};
