import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, ReplaySubject, share, switchMap, tap, timeout } from 'rxjs';
import type { AnonymousToken } from '../api/nav-api-service';
import { NavApiService } from '../api/nav-api-service';
import { StoreService } from '../state/store-service';
import { endByOwnClock, LOGIN_LIMIT } from './clocks';
import { isRefusal } from './login-refusal';
import { NavLoginService } from './nav-login-service';
import { SessionLife } from './session-life';
import { SessionUpgrade } from './session-upgrade';

/** Starts a new session when there is none or the last one has ended. */
@Injectable({ providedIn: 'root' })
export class TokenRefreshService {
  private readonly navApi = inject(NavApiService);
  private readonly navLoginService = inject(NavLoginService);
  private readonly store = inject(StoreService);
  private readonly life = inject(SessionLife);
  private readonly upgrade = inject(SessionUpgrade);
  private running?: Observable<AnonymousToken>;

  get retrievingNewToken() {
    return !!this.running;
  }

  /** Starts a session and upgrades it for the signed-in traveller. Simultaneous callers get the same one. */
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
    const session = { ...reply.data, expires: endByOwnClock(reply.data.expires) };
    if (!this.store.authenticatedSubject.value) {
      this.life.begin(session);
      return of(reply);
    }
    return this.navLoginService.navLogin(session).pipe(
      timeout(LOGIN_LIMIT),
      map(() => reply),
      catchError((failure: unknown) => {
        // The traveller has signed out, and this session may already have been upgraded for them. Start another one.
        if (!this.store.authenticatedSubject.value) return this.start();
        this.store.tokenUpgradedSubject.next(false);
        if (isRefusal(failure)) this.upgrade.refuse();
        this.life.begin(session);
        // Without an answer the traveller continues in an anonymous session until it can be upgraded.
        if (this.store.authenticatedSubject.value) this.upgrade.keepTrying();
        return of(reply);
      }),
    );
  }
}
