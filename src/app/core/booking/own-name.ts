import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, map, of, take, timeout } from 'rxjs';
import { IdentityTokens } from '../api/identity-tokens';
import { StoreService } from '../state/store-service';

/** A stalled token renewal must not hold up a purchase. */
const RENEWAL_LIMIT = 10_000;

/** Decides whether a purchase's requests can be sent with the traveller's login. */
@Injectable({ providedIn: 'root' })
export class OwnName {
  private readonly identity = inject(IdentityTokens, { optional: true });
  private readonly store = inject(StoreService);

  /**
   * False if the traveller is signed out or the login has expired, because such a request would open the login page during the commit. The
   * session's token gives the same access to the booking.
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
