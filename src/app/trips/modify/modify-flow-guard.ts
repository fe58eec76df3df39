import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { catchError, map, of, switchMap } from 'rxjs';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { bookingHasWaitListConfirmedSegment } from '../../core/model/booking/booking-predicates';
import { LegStatus } from '../../core/model/wire-enums';
import { addressOf, wayOut, wayOutOf } from '../../core/navigation/flow';
import { MobileModifyRoutes } from '../../core/navigation/routes';
import { SessionService } from '../../core/session/session-service';
import { ErrorService } from '../../platform/errors/error-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { TripToModify } from './trip-to-modify';

/** The pages that are also open to guests on the waiting list for a seat. */
const WITHOUT_SEAT: readonly string[] = [MobileModifyRoutes.Bags, MobileModifyRoutes.Assistance];

export function canModify(booking: Booking, journeyKey: string | undefined, url: string) {
  const journey = booking.journeys.find((each) => each.journeyKey === journeyKey);
  const hasLeft = journey?.segments.some(({ legs }) => legs.some(({ legInfo }) => legInfo?.status === LegStatus.Closed));
  const isWaiting = bookingHasWaitListConfirmedSegment(booking) && !WITHOUT_SEAT.some((page) => url.startsWith(page));
  return !hasLeft && !isWaiting;
}

/** Opens a page of the modify flow with the trip that the address names, if that can still be changed. */
export const modifyFlowGuard: CanActivateFn = ({ queryParams }, { url }) => {
  const { recordLocator = '', journeyKey } = queryParams as Partial<Record<string, string>>;
  const [trips, resets, router] = [inject(TripToModify), inject(BookingResetService), inject(Router)];
  const [message, errors] = [failureMessage(), inject(ErrorService)];
  // The history leads into a change that is paid for or discarded. Opened anew, its page would ask before leaving, as if that were lost.
  const isFromHistory = router.currentNavigation()?.trigger === 'popstate';
  if (isFromHistory && !inject(SessionService).hasBookingInState) return router.parseUrl(wayOutOf(url, null));
  const leadBack = (text: string, address: string) => {
    message.tell(text);
    return resets.resetBooking().pipe(
      catchError((failure: unknown) => of(errors.processError(failure))),
      map(() => {
        resets.forget();
        return router.parseUrl(address);
      }),
    );
  };
  return trips.read(recordLocator).pipe(
    switchMap((booking) => {
      const isOpen = (journey: Journey | undefined) => canModify(booking, journey?.journeyKey, url);
      const { journeys } = booking;
      const named = journeys.find((each) => each.journeyKey === journeyKey);
      // It has been cancelled or exchanged, or has a new time. The trip shows which, and another flight must not be changed in its place.
      if (journeyKey && !named) return leadBack(TRIP_CHANGED, wayOutOf(url, booking));
      // An address without a flight opens the first one that can still be changed.
      const shown = named ?? journeys.find(isOpen) ?? journeys[0];
      if (!isOpen(shown)) return leadBack('Unable to make changes to this flight.', wayOutOf(url, booking));
      if (shown?.journeyKey === journeyKey) return of(true);
      return of(router.createUrlTree([url.split('?')[0]], { queryParams: { ...queryParams, journeyKey: shown?.journeyKey } }));
    }),
    catchError((failure: unknown) => {
      errors.processError(failure);
      return leadBack('Could not load booking at this time.', addressOf(wayOut(url, null)));
    }),
  );
};
