import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, forkJoin, from, map, of, switchMap } from 'rxjs';
import { getFirstLegKey } from '../../flight-status/next-day-delays';
import { StatusService } from '../../flight-status/status-service';
import type { Booking } from '../../model/booking/booking';
import type { FlightStatusResult } from '../../model/flights/flight-status';
import { StoreService } from '../../state/store-service';
import { requestOf } from '../booking-data-service';
import { TRIP_CHANGED } from '../news-of';
import { OutdatedTrip } from '../outdated-trip';
import { SelfServeApiService } from './self-serve-api-service';

export const hasTakenOff = ({ journey, actualDepartureDateTimes }: FlightStatusResult) =>
  !!actualDepartureDateTimes[getFirstLegKey(journey)];

/**
 * Knows whether the airline offers the guests of a trip a refund or another flight, which they would lose by changing or cancelling the trip
 * as usual.
 */
@Injectable({ providedIn: 'root' })
export class OpenOffers {
  private readonly cases = inject(SelfServeApiService);
  private readonly statuses = inject(StatusService);
  private readonly outdated = inject(OutdatedTrip);
  private readonly store = inject(StoreService);

  /** Asks the airline, which may have made an offer since the trip was shown. Only members can see offers. */
  hasOffer({ bookingKey, journeys }: Booking): Observable<boolean> {
    if (!bookingKey || !this.store.snapshot().authenticated) return of(false);
    return this.cases.getBookingSelfServableInfo([bookingKey]).pipe(
      switchMap((infos) =>
        infos.get(bookingKey)?.selfServableChoices.length
          ? forkJoin(journeys.map((journey) => this.statuses.getTripInformationByJourney(journey)))
          : of([]),
      ),
      map((statuses) => statuses.some((status) => !hasTakenOff(status))),
    );
  }

  /** Emits whether the traveller may go on. If there is an offer, the trip opens and shows it. */
  confirmNone(before: Booking): Observable<boolean> {
    return this.hasOffer(before).pipe(
      catchError(() => of(false)),
      switchMap((isOffered) =>
        isOffered ? from(this.outdated.showNews(TRIP_CHANGED, requestOf(before))).pipe(map(() => false)) : of(true),
      ),
    );
  }
}
