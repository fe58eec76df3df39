import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { isOTALink } from '../../core/app-links/is-ota-link';
import { wasTold } from '../../core/api/refusal';
import { lastSentCommit } from '../../core/booking/last-sent-commit';
import { wayOutOf } from '../../core/navigation/flow';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { TripToModify } from '../../trips/modify/trip-to-modify';

/**
 * Guards the entrance to every flow, because its pages would wait forever without a current trip. After a reload, the booking in the
 * session counts. If the address names another trip, that one is taken into the session. A travel agency's link brings its own trip.
 */
export const tripInHandGuard: CanActivateFn = async ({ params, queryParams }, { url }) => {
  const [session, store, trips] = [inject(SessionService), inject(StoreService), inject(TripToModify)];
  const [router, notifications] = [inject(Router), inject(NotificationService)];
  if (isOTALink(queryParams)) return true;
  const wayOut = () => router.parseUrl(wayOutOf(url, null));
  if (!store.inProtectedFlow) {
    // A copied tab starts with the other tab's trip.
    await session.leaveCopiedSession();
    if (!session.hasBookingInState) return wayOut();
  }
  const { recordLocator } = { ...queryParams, ...params } as Partial<Record<string, string>>;
  const isInHand = !recordLocator || recordLocator.toUpperCase() === session.recordLocatorInState?.toUpperCase();
  // Until the outcome of a commit is known, the session must stay as it is.
  if (isInHand || lastSentCommit()) return true;
  try {
    await firstValueFrom(trips.read(recordLocator));
    return true;
  } catch (failure) {
    const text = 'Could not load booking at this time.';
    if (!wasTold(failure)) void notifications.showNotification(text, { type: NotificationType.Error });
    return wayOut();
  }
};
