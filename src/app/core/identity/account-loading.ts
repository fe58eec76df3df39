import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  AsyncSubject,
  catchError,
  defaultIfEmpty,
  defer,
  EMPTY,
  filter,
  forkJoin,
  map,
  of,
  race,
  retry,
  switchMap,
  take,
  takeUntil,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import { LoyaltyService } from '../account/loyalty-service';
import { PersonService } from '../account/person-service';
import { isRefusal } from '../session/login-refusal';
import { NavLoginService } from '../session/nav-login-service';
import { TokenRefreshService } from '../session/token-refresh-service';
import { StoreService } from '../state/store-service';

/** The whole app waits for the login, so whatever takes longer than this arrives later. */
const PATIENCE_MILLIS = 10_000;

const SECOND_TRY_MILLIS = 1000;

/** Loads the account of the signed-in traveller. */
@Injectable({ providedIn: 'root' })
export class AccountLoading {
  private readonly store = inject(StoreService);
  private readonly tokenRefresh = inject(TokenRefreshService);
  private readonly navLogin = inject(NavLoginService);
  private readonly loyalty = inject(LoyaltyService);
  private readonly person = inject(PersonService);

  /**
   * Emits once, when everything that answered in time is loaded. Completes without a value if the traveller signs out in the meantime, and
   * fails if the session can't be upgraded.
   */
  load(): Observable<unknown> {
    const signedOut$ = this.store.authenticated$.pipe(filter((authenticated) => authenticated === false));
    // The person can only be looked up after the session's upgrade has provided the user.
    return all([() => this.upgradeNavToken(), () => inTime(this.loyalty.getActiveSubprograms())]).pipe(
      switchMap(() =>
        all([
          () => inTime(this.loyalty.getRedeemablePoints()),
          () => inTime(this.person.getPerson()),
          () => inTime(this.loyalty.getLoyaltyTier()),
          () => inTime(this.loyalty.getLoyaltyEarn()),
        ]),
      ),
      takeUntil(signedOut$),
    );
  }

  private upgradeNavToken(): Observable<unknown> {
    // Right after a sign-out the store still contains the old session. Its replacement is upgraded for the new traveller as it starts.
    const renewed$ = defer(() => (this.tokenRefresh.retrievingNewToken ? this.tokenRefresh.refresh() : EMPTY)).pipe(
      catchError(() => EMPTY),
      map(() => this.store.tokenUpgradedSubject.value),
      defaultIfEmpty(false),
    );
    const upgrade$ = this.store.token$.pipe(
      take(1),
      switchMap((token) => this.navLogin.navLogin(token)),
      // Without an answer the whole login fails, which in a browser takes travellers away from the trip that they are booking.
      retry({ count: 1, delay: (failure) => (isRefusal(failure) ? throwError(() => failure as Error) : timer(SECOND_TRY_MILLIS)) }),
    );
    return renewed$.pipe(
      switchMap((isUpgraded) => (isUpgraded ? of(null) : upgrade$)),
      timeout(30_000),
    );
  }
}

/** Starts the requests together and emits once when all have ended. */
const all = (requests: (() => Observable<unknown>)[]) => forkJoin(requests.map((request) => defer(request).pipe(defaultIfEmpty(null))));

/** Stops waiting after `PATIENCE_MILLIS`. A later answer still reaches the store. */
function inTime(load: Observable<unknown>) {
  const answer = new AsyncSubject<unknown>();
  load.subscribe(answer);
  return race(answer, timer(PATIENCE_MILLIS));
}
