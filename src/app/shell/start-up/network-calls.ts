import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  defer,
  exhaustMap,
  filter,
  map,
  NEVER,
  of,
  race,
  retry,
  Subject,
  switchMap,
  take,
  takeUntil,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import { SessionLife } from '../../core/session/session-life';
import { SessionRecoveryService } from '../../core/session/session-recovery-service';
import { SessionService } from '../../core/session/session-service';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { StoreService } from '../../core/state/store-service';
import { PrimaryResourcesService } from '../../core/stations/primary-resources-service';
import { NetworkService } from '../../platform/network/network-service';
import { injectNetworkConnected } from './network-connected';

/** The seconds before what failed is asked for again, the last ones over and over: without a session nobody finds a flight. */
const RETRY_SECONDS = [1, 5, 10, 20];

/** A request that a weak signal has swallowed never fails by itself. */
const ANSWER_LIMIT_MILLIS = 60_000;

/** Brings what no page can do without: cities and airports, and a session. What has no network is owed until there is one. */
@Injectable({ providedIn: 'root' })
export class NetworkCalls {
  private readonly store = inject(StoreService);
  private readonly resources = inject(PrimaryResourcesService);
  private readonly session = inject(SessionService);
  private readonly recovery = inject(SessionRecoveryService);
  private readonly life = inject(SessionLife);
  private readonly tokenRefresh = inject(TokenRefreshService);
  private readonly network = inject(NetworkService);
  private readonly networkConnected = injectNetworkConnected();

  private readonly resourcesWanted = this.oneAtATime(() => this.loadPrimaryResources());
  private readonly sessionWanted = this.oneAtATime(() => this.takeUpSession());
  private readonly tokenWanted = this.oneAtATime(() => this.tokenRefresh.refresh());
  private readonly renewalWanted = this.oneAtATime(() => this.recovery.refreshSession(), this.store.tokenExpired$);

  initialNetworkCalls() {
    this.initializePrimaryResources();
    this.setupSession();
  }

  initializePrimaryResources() {
    this.resourcesWanted.next();
  }

  /** Takes the stored session up again, or starts a new one. */
  setupSession() {
    this.sessionWanted.next();
  }

  /** Starts a new session, now or at the next connection. */
  newNavTokenNetworkCalls() {
    this.tokenWanted.next();
  }

  /** Gives the session more time, now or at the next connection. Without an answer it is asked for again until the session ends. */
  refreshNavTokenNetworkCalls() {
    if (!this.session.isTokenExpired) this.renewalWanted.next();
  }

  /** Brings what is missing now that the airline can be reached again. */
  catchUp() {
    if (!this.store.primaryResourcesSubject.value) this.initializePrimaryResources();
    if (!this.store.tokenSubject.value) this.setupSession();
  }

  private loadPrimaryResources() {
    return this.resources.getCachedPrimaryResources().pipe(
      switchMap((cached) => (cached ? of(cached) : this.resources.getPrimaryResources())),
      map((resources) => {
        if (!resources) throw new Error('The answer holds no resources.');
        return resources;
      }),
    );
  }

  private takeUpSession() {
    return defer(() => this.session.leaveCopiedSession()).pipe(
      switchMap(() => {
        const { hasTrip } = this.life;
        if (this.session.canRestoreSession()) return this.session.restoreSession();
        // Once the traveller knows that the trip is gone, the next session comes by itself.
        return hasTrip ? of(null) : this.tokenRefresh.refresh();
      }),
    );
  }

  /** Whoever wants the same meanwhile gets it with the call that is under way. */
  private oneAtATime(call: () => Observable<unknown>, pointless$: Observable<unknown> = NEVER) {
    const wanted = new Subject<void>();
    const answer$ = defer(() => (this.networkConnected() ? call() : throwError(() => new Error('No network')))).pipe(
      timeout({ first: ANSWER_LIMIT_MILLIS }),
      take(1),
      retry({ delay: (_, failures) => this.nextChance(failures) }),
      takeUntil(pointless$),
    );
    wanted.pipe(exhaustMap(() => answer$)).subscribe();
    return wanted;
  }

  private nextChance(failures: number): Observable<unknown> {
    const seconds = this.networkConnected() ? (RETRY_SECONDS[failures - 1] ?? RETRY_SECONDS.at(-1)) : undefined;
    const cameBack$ = this.store.appIsOpen$.pipe(filter(Boolean));
    return race(cameBack$, this.network.offlineToOnline$, seconds === undefined ? NEVER : timer(seconds * 1000)).pipe(take(1));
  }
}
