import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, EMPTY, filter, forkJoin, map, of, switchMap, take, takeUntil, timeout } from 'rxjs';
import { LoyaltyService } from '../account/loyalty-service';
import { PersonService } from '../account/person-service';
import { NavLoginService } from '../session/nav-login-service';
import { TokenRefreshService } from '../session/token-refresh-service';
import { StoreService } from '../state/store-service';

/** Loads what the app knows of the traveller who has just signed in. */
@Injectable({ providedIn: 'root' })
export class AccountLoading {
  private readonly store = inject(StoreService);
  private readonly tokenRefresh = inject(TokenRefreshService);
  private readonly navLogin = inject(NavLoginService);
  private readonly loyalty = inject(LoyaltyService);
  private readonly person = inject(PersonService);

  /** Emits once when everything is there. A sign-out meanwhile ends it without a value, and a session that isn't upgraded as a failure. */
  load(): Observable<unknown> {
    const signedOut$ = this.store.authenticated$.pipe(filter((authenticated) => authenticated === false));
    // The person is found by the user that the session's upgrade brings.
    return all([() => this.upgradeNavToken(), () => this.loyalty.getActiveSubprograms()]).pipe(
      switchMap(() =>
        all([
          () => this.loyalty.getRedeemablePoints(),
          () => this.person.getPerson(),
          () => this.loyalty.getLoyaltyTier(),
          () => this.loyalty.getLoyaltyEarn(),
        ]),
      ),
      takeUntil(signedOut$),
    );
  }

  private upgradeNavToken(): Observable<unknown> {
    // Right after a sign-out the store still holds the session that ends with it. Its successor comes as the traveller's own.
    const renewed$ = defer(() => (this.tokenRefresh.retrievingNewToken ? this.tokenRefresh.refresh() : EMPTY)).pipe(
      catchError(() => EMPTY),
      map(() => this.store.tokenUpgradedSubject.value),
      defaultIfEmpty(false),
    );
    const upgrade$ = this.store.token$.pipe(
      take(1),
      switchMap((token) => this.navLogin.navLogin(token)),
    );
    return renewed$.pipe(
      switchMap((isUpgraded) => (isUpgraded ? of(null) : upgrade$)),
      timeout(30_000),
    );
  }
}

/** Starts the requests together, and emits once when the last has ended. */
const all = (requests: (() => Observable<unknown>)[]) => forkJoin(requests.map((request) => defer(request).pipe(defaultIfEmpty(null))));
