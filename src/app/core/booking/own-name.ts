import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, map, of, take, timeout } from 'rxjs';
import { IdentityTokens } from '../api/identity-tokens';
import { StoreService } from '../state/store-service';

/** A renewal that hangs must not hold a purchase up. */
const RENEWAL_LIMIT = 10_000;

/** Knows whether the requests of a purchase can go out in the traveller's own name. */
@Injectable({ providedIn: 'root' })
export class OwnName {
  private readonly identity = inject(IdentityTokens, { optional: true });
  private readonly store = inject(StoreService);

  /**
   * Not for somebody who is signed out, nor where the login is over: such a request would open the login page above the running commit.
   * The session, which has the booking, opens as much.
   */
  isUsable(): Observable<boolean> {
    return defer(() => {
      const { identity } = this;
      if (!this.store.snapshot().authenticated) return of(false);
      if (!identity || (identity.currentAuth0Token && !identity.authTokenExpired)) return of(true);
      return identity.getAuth0Token().pipe(
        take(1),
        map((token) => !!token),
        timeout(RENEWAL_LIMIT),
        defaultIfEmpty(false),
        catchError(() => of(false)),
      );
    });
  }
}
