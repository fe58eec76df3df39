import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { Router } from '@angular/router';
import { catchError, from, map, of, switchMap } from 'rxjs';
import { requestOf } from '../../core/booking/booking-data-service';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { bidFlowOf } from './bid-flow';
import { findFlight, flightKeyOf } from './given-up-flight';
import type { OvercapacityConfig } from './overcapacity-service';
import { OvercapacityService } from './overcapacity-service';

/** Whether the traveller has already made the choices that the page at this address needs. */
function isReadyFor(url: string, { alternateFlight, bidCompensation }: OvercapacityConfig) {
  const flow = bidFlowOf(url);
  if (!flow || url.includes(flow.flightSelect)) return true;
  return !!alternateFlight && (url.includes(flow.compensation) || !!bidCompensation);
}

/** Leads to the choice of flights if the bid in hand isn't complete enough for the page, and out of the bid if there is no trip. */
export const bidInHandGuard: CanActivateFn = ({ queryParams }, { url }) => {
  const [bids, store, session, trip] = [inject(OvercapacityService), inject(StoreService), inject(SessionService), inject(TripInHand)];
  const [router, prefix] = [inject(Router), inject(ROUTE_PREFIX)];
  const readBooking = () => {
    const { booking } = store.snapshot();
    return booking || !session.hasBookingInState ? of(booking) : trip.read().pipe(catchError(() => of(null)));
  };
  return from(session.leaveCopiedSession()).pipe(
    switchMap(readBooking),
    map((booking) => {
      const flight = booking && findFlight(booking, queryParams);
      const known = bids.overcapacityConfig;
      if (!flight) return router.parseUrl(addressOf(wayOut(url, booking ? requestOf(booking) : (known?.getBookingRequest ?? null))));
      const isSame =
        known?.getBookingRequest.recordLocator === booking.recordLocator && flightKeyOf(known!.currentFlight) === flightKeyOf(flight);
      if (!isSame) bids.begin(booking, flight);
      return (
        isReadyFor(url, bids.overcapacityConfig!) || router.createUrlTree([`${prefix}${bidFlowOf(url)!.flightSelect}`], { queryParams })
      );
    }),
  );
};
