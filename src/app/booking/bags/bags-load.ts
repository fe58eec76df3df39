import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { forkJoin, map, of, tap } from 'rxjs';
import { dataOf, failureOf } from '../../core/api/failure';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { StatusService } from '../../core/flight-status/status-service';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { futureJourneyFilter } from '../../core/model/booking/booking-filters';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { isTravelProBooking } from '../../core/model/booking/booking-predicates';
import { SsrBundleMode } from '../../core/model/booking/request-codes';
import { getRemoveFromJourneyInfo } from '../../core/model/flights/journey-restrictions';
import { SsrService } from '../../core/requests/ssr-service';
import { CurrentSpoilageService } from '../../trips/spoilage/current-spoilage-service';
import { getBagsToShow, mergeOffers } from './bag-offers';
import { BagsService } from './bags-service';
import { getOldBagFees } from './paid-bags';

export interface BagsVisit {
  flow: Flows;
  /** The journeys of the session's booking whose bags are edited. */
  journeyKeys: readonly string[];
  /** The journeys of the committed booking whose bags are paid back: the same, unless other flights take their place. */
  paidJourneyKeys?: readonly string[];
}

/** Reads what the bags page shows, and hands it to `BagsService`. The page provides it, beside its own spoilage service. */
@Injectable()
export class BagsLoad {
  private readonly bags = inject(BagsService);
  private readonly bookings = inject(BookingDataService);
  private readonly ssrService = inject(SsrService);
  private readonly statusService = inject(StatusService);
  private readonly spoilage = inject(CurrentSpoilageService);

  /** Fails when anything is missing: a page that knows only half would take paid bags off the booking. */
  load(stateBooking: Booking, { flow, journeyKeys, paidJourneyKeys = journeyKeys }: BagsVisit): Observable<unknown> {
    const isInTheMaking = flow === Flows.NewBooking || flow === Flows.QuickEdit;
    const passengerKeys = getPassengerKeysFromBooking(stateBooking);
    return forkJoin({
      committedBooking: this.readCommitted(stateBooking),
      factors: this.spoilage.spoilageForBooking(),
      aLaCarte: this.readOffers(passengerKeys),
      bundles: this.readOffers(passengerKeys, SsrBundleMode.BundledSsrs),
      removable: isInTheMaking ? of(journeyKeys) : this.findRemovable(stateBooking, journeyKeys),
    }).pipe(
      tap(({ committedBooking, factors, aLaCarte, bundles, removable }) => {
        const ssrAvailability = mergeOffers(aLaCarte, bundles);
        const paid = committedBooking.journeys.filter(({ journeyKey }) => paidJourneyKeys.includes(journeyKey));
        const journeyPaxBags = getBagsToShow({
          stateBooking,
          committedBooking,
          offers: ssrAvailability,
          factors,
          journeyKeys,
          canRemove: (journeyKey) => removable.includes(journeyKey),
          isTravelPro: isTravelProBooking(stateBooking),
        });
        const oldBagFees = isInTheMaking ? 0 : getOldBagFees(committedBooking, paid, factors);
        this.bags.setupBags({ flow, stateBooking, committedBooking, ssrAvailability, journeyPaxBags, oldBagFees });
      }),
    );
  }

  private readCommitted(booking: Booking): Observable<Booking> {
    const { recordLocator, passengers } = booking;
    if (!recordLocator) return of(booking);
    return this.bookings.getBooking({ recordLocator, lastName: passengers[0]?.value.name?.last ?? '' }).pipe(
      map((reply) => {
        const committed = dataOf(reply).booking;
        if (!committed) throw failureOf({ message: 'The answer holds no booking.' });
        return committed;
      }),
    );
  }

  private readOffers(passengerKeys: string[], ssrAvailabilityMode?: SsrBundleMode) {
    return this.ssrService.getSsrAvailability({ passengerKeys, ssrAvailabilityMode }).pipe(
      map((answer) => {
        const { ssrAvailability } = dataOf(answer);
        if (!ssrAvailability) throw failureOf({ message: 'The answer holds no offers.' });
        return ssrAvailability;
      }),
    );
  }

  /** A delayed flight leaves by its new time, and one that has left takes nothing back. */
  private findRemovable({ journeys }: Booking, journeyKeys: readonly string[]): Observable<readonly string[]> {
    const edited = journeys.filter(({ journeyKey }) => journeyKeys.includes(journeyKey));
    if (!edited.length) return of([]);
    return forkJoin(edited.map((journey) => this.statusService.getTripInformationByJourney(journey))).pipe(
      map((statuses) =>
        edited
          .filter(
            (journey, i) => getRemoveFromJourneyInfo(journey, statuses[i]).canRemove && futureJourneyFilter(journey, statuses[i], true),
          )
          .map(({ journeyKey }) => journeyKey),
      ),
    );
  }
}
