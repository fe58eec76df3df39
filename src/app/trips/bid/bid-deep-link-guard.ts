import { inject } from '@angular/core';
import type { CanActivateFn, UrlTree } from '@angular/router';
import { Router } from '@angular/router';
import type { ObservableInput } from 'rxjs';
import { catchError, of, switchMap } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { dataOf } from '../../core/api/failure';
import { BookingDataService, requestOf, wholeBookingOf } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import type { Booking } from '../../core/model/booking/booking';
import { FeatureFlag } from '../../core/model/feature-flag';
import { addressOf, wayOut } from '../../core/navigation/flow';
import { BidCompensationPaths } from '../../core/navigation/paths';
import { lastNameFor } from '../../core/state/last-names';
import { ownLastName } from '../../core/state/own-last-name';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { bidInHandGuard } from './bid-in-hand-guard';
import { OvercapacityDataAccessService } from './overcapacity-data-access-service';
import { OvercapacityService } from './overcapacity-service';

const HOME = '/';

/**
 * Starts a bid from a link with a confirmation code, a last name and a flight. An address that only has a journey continues the bid in
 * hand.
 */
export const bidDeepLinkGuard: CanActivateFn = (route, state) => {
  const { recordLocator = '', flight, journeyKey } = route.queryParams as Partial<Record<string, string>>;
  const lastName = lastNameFor(recordLocator) || ownLastName(inject(StoreService));
  const [router, prefix] = [inject(Router), inject(ROUTE_PREFIX)];
  if (!recordLocator || !lastName) return journeyKey ? bidInHandGuard(route, state) : router.parseUrl(HOME);

  const [bids, api, bookings] = [inject(OvercapacityService), inject(OvercapacityDataAccessService), inject(BookingDataService)];
  const [flags, message, resets] = [inject(FeatureFlagService), failureMessage(), inject(BookingResetService)];
  const leaveFor = (address: string) => resets.letGo().then(() => router.parseUrl(address));
  const toTrip = (booking: Booking) => leaveFor(addressOf(wayOut(state.url, requestOf(booking))));

  const start = (booking: Booking): ObservableInput<UrlTree> => {
    const journey = booking.journeys.find(({ segments }) => segments.some(({ identifier }) => identifier?.identifier === flight));
    if (!journey) {
      message.tell('Flight not found!');
      return toTrip(booking);
    }
    return api.shouldRequestBids(journey.journeyKey).pipe(
      switchMap((reply) => {
        const isWanted = dataOf(reply).shouldRequestBids?.shouldRequestBids || flags.isEnabledSync(FeatureFlag.OvercapacityOverride);
        if (!isWanted) return toTrip(booking);
        bids.begin(booking, journey);
        const queryParams = { journeyKey: journey.journeyKey };
        return of(router.createUrlTree([`${prefix}${BidCompensationPaths.BidFlightSelect}`], { queryParams }));
      }),
    );
  };

  return inject(BookingInitService)
    .waitForToken()
    .pipe(
      switchMap(() => bookings.retrieveBooking({ recordLocator, lastName })),
      switchMap((reply) => start(wholeBookingOf(reply))),
      catchError((failure: unknown) => {
        message.tell('Could not load booking at this time.', { failure });
        return leaveFor(HOME);
      }),
    );
};
