import { inject, Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { combineLatest, defer, delay, filter, finalize, ignoreElements, map, merge, take, takeUntil } from 'rxjs';
import { AuthService } from '../../../../core/identity/auth-service';
import { StoreService } from '../../../../core/state/store-service';
import { BrowserService } from '../../../../platform/browser/browser-service';
import { pageRestored } from '../../../../platform/browser/page-restored';
import { readSession, removeSession, writeSession } from '../../../../platform/storage/session-storage';
import { AvailabilityHelperService } from '../../availability/availability-helper-service';
import { CardholderService } from '../../availability/cardholder-service';
import { ChosenTripService, PointsEligibility } from '../../availability/chosen-trip-service';
import { KeptTrip } from '../kept-trip';

/** Stores the address of the page where a login started. */
const LOGIN = 'loginOfTrip';

/** Logs the traveller in while they book with points, and brings them back to the booking. */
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

  /** Opens the login. Emits once if the traveller can then pay for the trip, and completes without a value if they cancel. */
  logIn(): Observable<void> {
    return defer(() => {
      this.keptTrip.keep();
      writeSession(LOGIN, this.router.url);
      return merge(this.auth.loginUser(this.router.url).pipe(ignoreElements()), this.signedIn()).pipe(
        // The entry only remains if the login page replaces the app.
        finalize(() => removeSession(LOGIN)),
      );
    });
  }

  /** Emits once the account and its points are known, if there are enough points. */
  signedIn(): Observable<void> {
    const { userNullable$, auth0Token$, loyaltyPoints$ } = this.store;
    const cancelled$ = merge(this.browser.browserFinished$, pageRestored()).pipe(
      // A phone may report that the login page was closed before it delivers the result.
      delay(1000),
      filter(() => !this.auth.loggingIn),
    );
    return combineLatest([userNullable$, auth0Token$, loyaltyPoints$, this.cardholder.isKnown$, this.repricing$]).pipe(
      // Waits for the lower prices of card holders.
      filter(([user, token, points, isKnown]) => !!user && !!token && points >= 0 && isKnown && !this.search.isLoading()),
      take(1),
      // Ignores points that don't cover the trip.
      filter(() => this.chosenTrip.getLoyaltyBookingStatus() === PointsEligibility.ELIGIBLE),
      map(() => undefined),
      takeUntil(cancelled$),
    );
  }

  /** Whether a login that started on this page has replaced the app and cleared its memory. Returns true only once. */
  wasCutOff(): boolean {
    const url = readSession<string>(LOGIN);
    removeSession(LOGIN);
    return url === this.router.url;
  }
}
