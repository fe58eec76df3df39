import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { forkJoin, map, of, switchMap } from 'rxjs';
import { dataOf, failureOf } from '../../core/api/failure';
import { BookingDataService, requestOf } from '../../core/booking/booking-data-service';
import { CurrentSpoilageService } from '../../core/booking/spoilage/current-spoilage-service';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { StatusService } from '../../core/flight-status/status-service';
import { tickedCompanions } from '../../core/guests/ticked-companions';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { isTravelProBooking } from '../../core/model/booking/booking-predicates';
import { SsrBundleMode } from '../../core/model/booking/request-codes';
import { flowOf, isInTheMaking } from '../../core/navigation/flow';
import type { InputSsrAvailability, SsrAvailability } from '../../core/requests/ssr-availability';
import { SsrService } from '../../core/requests/ssr-service';
import { StoreService } from '../../core/state/store-service';
import { getBagsToShow, mergeOffers } from './bag-offers';
import { canGiveBack, getEditedJourneys, getReplacedJourneys } from './bags-flow';
import type { LoadedBags } from './bags-service';
import { getPageGuests } from './page-guests';
import { getOldBagFees } from './paid-bags';

/** Loads the bags guests have, what they paid for them and the bags on offer. */
@Injectable()
export class BagsLoad {
  private readonly trip = inject(TripInHand);
  private readonly bookings = inject(BookingDataService);
  private readonly spoilage = inject(CurrentSpoilageService);
  private readonly ssrs = inject(SsrService);
  private readonly statuses = inject(StatusService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);

  /** Fails if anything is missing, since nothing may be saved then. Returns null if the current trip isn't the one in the address. */
  read(): Observable<LoadedBags | null> {
    const flow = flowOf(this.router.url);
    const { journeyKey } = this.router.parseUrl(this.router.url).queryParams as { journeyKey?: string };
    return this.trip.read().pipe(
      switchMap((booking) => {
        if (!booking) return of(null);
        return this.committed(booking).pipe(
          switchMap((committed) => {
            const edited = getEditedJourneys(flow, booking, committed, journeyKey);
            return edited.length ? this.readBags(flow, booking, committed, edited) : of(null);
          }),
        );
      }),
    );
  }

  private readBags(flow: Flows, stateBooking: Booking, committedBooking: Booking, edited: Journey[]): Observable<LoadedBags> {
    return forkJoin({
      factors: this.spoilage.spoilageForBooking(),
      aLaCarte: this.offers(stateBooking),
      bundles: this.offers(stateBooking, SsrBundleMode.BundledSsrs),
      removable: isInTheMaking(flow) ? of(edited) : this.removable(edited),
      companions: flow === Flows.NewBooking ? of(tickedCompanions()) : of(null),
    }).pipe(
      map(({ factors, aLaCarte, bundles, removable, companions }) => {
        const { authenticated, user } = this.store.snapshot();
        const ssrAvailability = mergeOffers(aLaCarte, bundles);
        const replaced = isInTheMaking(flow) ? [] : getReplacedJourneys(edited, stateBooking, committedBooking);
        return {
          flow,
          stateBooking,
          committedBooking,
          ssrAvailability,
          factors,
          guests: getPageGuests(stateBooking, companions, authenticated ? user?.profile.id : null),
          oldBagFees: getOldBagFees(committedBooking, replaced, factors),
          journeyPaxBags: getBagsToShow({
            stateBooking,
            committedBooking,
            offers: ssrAvailability,
            factors,
            journeyKeys: edited.map(({ journeyKey }) => journeyKey),
            canRemove: (journeyKey) => removable.some((journey) => journey.journeyKey === journeyKey),
            isTravelPro: isTravelProBooking(stateBooking),
          }),
        };
      }),
    );
  }

  /** The last committed booking. A new booking has none, so it stands in for itself. */
  private committed(booking: Booking): Observable<Booking> {
    return booking.recordLocator ? this.bookings.readCommitted(requestOf(booking)) : of(booking);
  }

  private offers(booking: Booking, ssrAvailabilityMode?: SsrBundleMode): Observable<SsrAvailability> {
    const input: InputSsrAvailability = { passengerKeys: getPassengerKeysFromBooking(booking), ssrAvailabilityMode };
    return this.ssrs.getSsrAvailability(input).pipe(
      map((answer) => {
        const { ssrAvailability } = dataOf(answer);
        if (!ssrAvailability) throw failureOf({ message: 'The answer holds no offers.' });
        return ssrAvailability;
      }),
    );
  }

  /** The journeys whose bags can still be returned, judged by their actual departure times. */
  private removable(journeys: Journey[]): Observable<Journey[]> {
    const judged = journeys.map((journey) =>
      this.statuses.getTripInformationByJourney(journey).pipe(map((status) => (canGiveBack(journey, status) ? [journey] : []))),
    );
    return forkJoin(judged).pipe(map((each) => each.flat()));
  }
}
