import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, from, map, of, switchMap, tap } from 'rxjs';
import { dataOf } from '../../../core/api/failure';
import { requestOf } from '../../../core/booking/booking-data-service';
import { BookingVisits } from '../../../core/booking/booking-visits';
import { newsOf } from '../../../core/booking/news-of';
import { OutdatedTrip } from '../../../core/booking/outdated-trip';
import type { Booking } from '../../../core/model/booking/booking';
import { Flows } from '../../../core/model/booking/booking-codes';
import { MobileModifyRoutes } from '../../../core/navigation/routes';
import { SsrService } from '../../../core/requests/ssr-service';
import type { BagOffer } from './bag-offer';
import { bagOfferFor, shouldOfferMoreBags } from './bag-offer';

/** Sells another bag for the trip that has just been booked. */
@Injectable({ providedIn: 'root' })
export class UpsellService {
  private readonly visits = inject(BookingVisits);
  private readonly requests = inject(SsrService);
  private readonly outdated = inject(OutdatedTrip);
  private readonly router = inject(Router);

  /** Null if there is no offer, the request fails, or the traveller has already begun another trip. */
  getBagOffer(booking: Booking): Observable<BagOffer | null> {
    if (!shouldOfferMoreBags(booking)) return of(null);
    const passengerKeys = booking.passengers.map(({ value }) => value.passengerKey);
    const ask = (retrieved: Booking) =>
      this.requests.getSsrAvailability({ passengerKeys }).pipe(
        map((reply) => {
          const { ssrAvailability } = dataOf(reply);
          return ssrAvailability ? bagOfferFor(retrieved, ssrAvailability) : null;
        }),
      );
    return this.visits.during(requestOf(booking), ask, { givesWay: true }).pipe(
      catchError(() => of(null)),
      defaultIfEmpty(null),
    );
  }

  /** Adds the bag to the trip, and opens the page to pay for it. If the flight has been canceled since, opens the trip instead. */
  addBag(booking: Booking, { ssrKey }: BagOffer): Observable<boolean> {
    const request = requestOf(booking);
    return this.visits.during(request, (now, keep) => {
      const news = newsOf(booking, now);
      if (news) return from(this.outdated.showNews(news, request));
      return this.requests.addSsrs([{ count: 1, ssrKey }]).pipe(
        tap(keep),
        switchMap(() => {
          const { journeyKey } = booking.journeys[0]!;
          const queryParams = { flow: Flows.ModifyBooking, journeyKey, hideSubtotalBreakdown: true, ...request };
          return this.router.navigate([MobileModifyRoutes.Summary], { queryParams });
        }),
      );
    });
  }
}
