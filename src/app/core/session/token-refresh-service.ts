import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, ReplaySubject, share, switchMap, tap, timeout } from 'rxjs';
import { LoyaltyStoreService } from '../account/loyalty-store-service';
import type { AnonymousToken } from '../api/nav-api-service';
import { NavApiService } from '../api/nav-api-service';
import { StoreService } from '../state/store-service';
import { endByOwnClock } from './end-by-own-clock';
import { NavLoginService } from './nav-login-service';

/** Starts a new session when there is none or the last one has ended. */
@Injectable({ providedIn: 'root' })
export class TokenRefreshService {
  private readonly navApi = inject(NavApiService);
  private readonly navLoginService = inject(NavLoginService);
  private readonly store = inject(StoreService);
  private readonly loyaltyStore = inject(LoyaltyStoreService);
  private running?: Observable<AnonymousToken>;

  get retrievingNewToken() {
    return !!this.running;
  }

  /** The new session is the signed-in traveller's own. Whoever asks while one is being started gets the same one. */
  refresh(): Observable<AnonymousToken> {
    return defer(() => {
      const end = () => (this.running = undefined);
      this.running ??= this.start().pipe(
        tap({ complete: end, error: end, unsubscribe: end }),
        share({ connector: () => new ReplaySubject(1) }),
      );
      return this.running;
    });
  }

  private start(): Observable<AnonymousToken> {
    return this.navApi.getNewToken().pipe(switchMap((reply) => this.install(reply)));
  }

  private install(reply: AnonymousToken): Observable<AnonymousToken> {
    if (!reply.data || reply.errors) return of(reply);
    const data = { ...reply.data, expires: endByOwnClock(reply.data.expires) };
    if (!this.store.authenticatedSubject.value) {
      this.store.tokenSubject.next(data);
      return of(reply);
    }
    return this.navLoginService.navLogin(data).pipe(
      timeout(30_000),
      map(() => reply),
      catchError(() => {
        // Signed out meanwhile: this session may have become the traveller's own before that.
        if (!this.store.authenticatedSubject.value) return this.start();
        this.store.tokenUpgradedSubject.next(false);
        this.store.authenticatedSubject.next(false);
        // Nobody's session can't pay with the cards of a member.
        this.store.clearPerson();
        this.loyaltyStore.clear();
        this.store.tokenSubject.next(data);
        return of(reply);
      }),
    );
  }
}
