import { inject, Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { combineLatest, defer, delay, filter, finalize, fromEvent, ignoreElements, map, merge, take, takeUntil } from 'rxjs';
import { AuthService } from '../../../../core/identity/auth-service';
import { StoreService } from '../../../../core/state/store-service';
import { BrowserService } from '../../../../platform/browser/browser-service';
import { readSession, removeSession, writeSession } from '../../../../platform/storage/session-storage';
import { AvailabilityHelperService } from '../../availability/availability-helper-service';
import { CardholderService } from '../../availability/cardholder-service';
import { ChosenTripService, PointsEligibility } from '../../availability/chosen-trip-service';
import { KeptTrip } from '../kept-trip';

/** Holds the address of the page on which a login began. */
const LOGIN = 'loginOfTrip';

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
  private readonly keptTrip = inject(KeptTrip);

  /** Opens the login. Emits once if the trip chosen can be paid then, and ends without a value when the traveller thinks again. */
  logIn(): Observable<void> {
    return defer(() => {
      this.keptTrip.keep();
      writeSession(LOGIN, this.router.url);
      return merge(this.auth.loginUser(this.router.url).pipe(ignoreElements()), this.signedIn()).pipe(
        // Only a login that takes the app's place leaves it behind.
        finalize(() => removeSession(LOGIN)),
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

  /** Whether a login that began on this page has taken the app's place since, and its memory. It tells once. */
  wasCutOff(): boolean {
    const url = readSession<string>(LOGIN);
    removeSession(LOGIN);
    return url === this.router.url;
  }
}
