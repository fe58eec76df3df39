import { inject, Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { combineLatest, defer, delay, filter, finalize, fromEvent, ignoreElements, map, merge, take, takeUntil } from 'rxjs';
import { AuthService } from '../../../../core/identity/auth-service';
import type { Availability } from '../../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../../core/model/flights/availability-request';
import { StoreService } from '../../../../core/state/store-service';
import { BrowserService } from '../../../../platform/browser/browser-service';
import { readSession, removeSession, writeSession } from '../../../../platform/storage/session-storage';
import { AvailabilityHelperService } from '../../availability/availability-helper-service';
import { CardholderService } from '../../availability/cardholder-service';
import { ChosenTripService, PointsEligibility } from '../../availability/chosen-trip-service';
import type { PreselectedFare, TripDirection } from '../../availability/trip-direction';

const TRIP = 'tripBeforeLogin';

/** What the traveller had chosen when the login began. */
interface KeptTrip {
  url: string;
  request: AvailabilityRequest;
  outbound: PreselectedFare | null;
  inbound: PreselectedFare | null;
}

const choiceOf = ({ fare, selectedFare }: TripDirection): PreselectedFare | null =>
  fare() && { journeyKey: fare()!.journeyKey, bundleCode: selectedFare()?.bundleCode };

/** Signs a traveller in on the way to a booking in points, and brings them back to it. */
@Injectable({ providedIn: 'root' })
export class PointsLogin {
  private readonly search = inject(AvailabilityHelperService);
  private readonly repricing$ = toObservable(this.search.isLoading);
  private readonly cardholder = inject(CardholderService);
  private readonly chosenTrip = inject(ChosenTripService);
  private readonly auth = inject(AuthService);
  private readonly browser = inject(BrowserService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);

  /** Opens the login. Emits once if the trip chosen can be paid then, and ends without a value when the traveller thinks again. */
  logIn(): Observable<void> {
    return defer(() => {
      this.keepTrip();
      return merge(this.auth.loginUser(this.router.url).pipe(ignoreElements()), this.signedIn()).pipe(
        // Only a login that takes the app's place leaves the trip behind.
        finalize(() => removeSession(TRIP)),
      );
    });
  }

  /** Emits as soon as the account and its points are known, if they suffice. */
  signedIn(): Observable<void> {
    const { userNullable$, auth0Token$, loyaltyPoints$ } = this.store;
    const cameBack$ = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(filter(({ persisted }) => persisted));
    const cancelled$ = merge(this.browser.browserFinished$, cameBack$).pipe(
      // A phone may tell of the closed page before it hands over what the page brought back.
      delay(1000),
      filter(() => !this.auth.loggingIn),
    );
    return combineLatest([userNullable$, auth0Token$, loyaltyPoints$, this.cardholder.isKnown$, this.repricing$]).pipe(
      // A card holder pays fewer points, and those must be there first.
      filter(([user, token, points, isKnown]) => !!user && !!token && points >= 0 && isKnown && !this.search.isLoading()),
      take(1),
      // The way back may still have to be chosen.
      filter(() => this.chosenTrip.getLoyaltyBookingStatus() === PointsEligibility.ELIGIBLE),
      map(() => undefined),
      takeUntil(cancelled$),
    );
  }

  /** In a browser the login takes the app's place, and its memory: searches the trip again that was chosen before. */
  searchKeptTrip(): Observable<Availability> | null {
    const trip = readSession<KeptTrip>(TRIP);
    removeSession(TRIP);
    if (trip?.url !== this.router.url) return null;
    const { outbound: preselectedOutboundFare, inbound: preselectedInboundFare } = trip;
    return this.search.setUp(trip.request, { preselectedOutboundFare, preselectedInboundFare }).pipe(take(1));
  }

  private keepTrip() {
    const trip: KeptTrip = {
      url: this.router.url,
      request: this.search.availabilityRequest()!,
      outbound: choiceOf(this.search.outbound),
      inbound: choiceOf(this.search.inbound),
    };
    writeSession(TRIP, trip);
  }
}
