import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concat, forkJoin, map, merge, of, switchMap, take, takeUntil, timer } from 'rxjs';
import { dataOf, failureOf } from '../../core/api/failure';
import { CurrentSpoilageService } from '../../core/booking/spoilage/current-spoilage-service';
import type { SpoilageFactors } from '../../core/booking/spoilage/spoilage-data-service';
import { TripInHand } from '../../core/booking/trip-in-hand';
import { getTransformedPassengers } from '../../core/guests/companions';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { isTravelProBooking, isUserOnBooking } from '../../core/model/booking/booking-predicates';
import { changesBookedTrip, flowOf, leadsToSummary } from '../../core/navigation/flow';
import type { InputSsrAvailability, SsrAvailability } from '../../core/requests/ssr-availability';
import { SsrService } from '../../core/requests/ssr-service';
import { StoreService } from '../../core/state/store-service';
import { BenefitsService } from '../../loyalty/benefits-service';
import { BarclaysPerksService } from './card-perks/barclays-perks-service';
import { getPetcScope } from './pets/petc-scope';

/** Everything the extras page loads for a visit. */
export interface ExtrasVisit {
  /** The traveller is editing a single page of a flight change. */
  adjustingQuickEdit: boolean;
  /** The booking at the start of the visit. The traveller's choices are compared with the current booking instead. */
  booking: Booking;
  /** Null until the trip is booked. */
  committed: Booking | null;
  passengers: readonly Passenger[];
  offers: SsrAvailability;
  /** Whether the offers were requested with the card holder's number, so that they include the free extras. */
  hasFreeOffers: boolean;
  factors: SpoilageFactors;
  /** The journeys whose pets are edited, and the journeys of the committed booking they are compared with. */
  scope: { journeyKeys: readonly string[]; committedKeys: readonly string[] };
}

/** How long, in milliseconds, the page waits for a credit card's perks. Slower ones are added later. */
const PERKS_PATIENCE = 1500;
/** How long it waits for the free services of the member's level. */
const BENEFITS_PATIENCE = 5000;

/** Loads everything for a visit to the extras. Nothing is shown until all of it has arrived. */
@Injectable()
export class ExtrasVisits {
  private readonly trip = inject(TripInHand);
  private readonly spoilage = inject(CurrentSpoilageService);
  private readonly ssrs = inject(SsrService);
  private readonly perks = inject(BarclaysPerksService);
  private readonly benefits = inject(BenefitsService);
  private readonly store = inject(StoreService);

  /** Emits null if there is no current trip, or if it isn't the one in the address. */
  read(url: string): Observable<ExtrasVisit | null> {
    return this.trip.read().pipe(
      switchMap((booking) => (changesBookedTrip(url) ? of(booking) : this.addMissedBenefits(booking))),
      switchMap((booking) => (booking?.journeys.length ? this.readAll(url, booking) : of(null))),
      switchMap((visit) => this.addPerks(flowOf(url), visit).pipe(map(() => visit))),
    );
  }

  /** The current offers. Requests them with the card holder's number, if there is one, because card holders get some extras free. */
  readOffers(booking: Booking): Observable<Pick<ExtrasVisit, 'offers' | 'hasFreeOffers'>> {
    return this.perks.getCardholderStatus().pipe(
      switchMap((hasCard) => {
        const { user } = this.store.snapshot();
        const hasPerks = hasCard && isUserOnBooking({ user, booking });
        const input: InputSsrAvailability = {
          passengerKeys: getPassengerKeysFromBooking(booking),
          memberId: hasPerks ? user?.customerProgramNumber : null,
        };
        return this.ssrs.getSsrAvailability(input).pipe(
          map((answer) => {
            const { ssrAvailability: offers } = dataOf(answer);
            if (!offers) throw failureOf({ message: 'The answer holds no offers.' });
            return { offers, hasFreeOffers: hasPerks };
          }),
        );
      }),
    );
  }

  /** Asks again for free priority boarding that couldn't be added with the guests, because the page would offer it for money. */
  private addMissedBenefits(booking: Booking | null): Observable<Booking | null> {
    if (!this.benefits.lacksPriorityBoarding()) return of(booking);
    return concat(this.benefits.addBenefitsSsrs(true).pipe(takeUntil(timer(BENEFITS_PATIENCE))), this.trip.read());
  }

  private readAll(url: string, booking: Booking): Observable<ExtrasVisit | null> {
    const flow = flowOf(url);
    const query = new URLSearchParams(url.split('#')[0]!.split('?')[1]);
    const isNamed = ({ passengerKey }: Passenger) => passengerKey === query.get('passengerKey');
    return forkJoin({
      committed: this.trip.readCommitted(booking),
      offered: this.readOffers(booking),
      factors: this.spoilage.spoilageForBooking(),
    }).pipe(
      map(({ committed, offered, factors }) => {
        const scope = getPetcScope(flow, booking, committed, query.get('journeyKey'));
        if (flow === Flows.ModifyBooking && !scope.journeyKeys.length) return null;
        // The page offers a pet to the first guest.
        const passengers = getTransformedPassengers(booking, null).sort((one, other) => Number(isNamed(other)) - Number(isNamed(one)));
        return { committed, ...offered, factors, adjustingQuickEdit: leadsToSummary(url), booking, passengers, scope };
      }),
    );
  }

  /** The page doesn't fail or wait long for perks that can't be added. */
  private addPerks(flow: Flows, visit: ExtrasVisit | null): Observable<unknown> {
    if (!visit || (flow !== Flows.NewBooking && flow !== Flows.AdjustJourney)) return of(null);
    const added$ = this.perks.addOnceKnown(visit.hasFreeOffers ? visit.offers : undefined).pipe(catchError(() => of(null)));
    return this.perks.getBarclaysBookingStatus(isTravelProBooking(visit.booking)).pipe(
      switchMap((hasPerks) => merge(added$, timer(hasPerks ? PERKS_PATIENCE : 0))),
      take(1),
    );
  }
}
