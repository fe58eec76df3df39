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

/** The seconds before each new attempt. The last value repeats, because nobody can find a flight without a session. */
const RETRY_SECONDS = [1, 5, 10, 20];

/** A request that gets lost on a weak connection never fails by itself. */
const ANSWER_LIMIT_MILLIS = 60_000;

/** Loads what every page needs: cities and airports, and a session. Without a network, it waits until there is one. */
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

  /** Restores the stored session, or starts a new one. */
  setupSession() {
    this.sessionWanted.next();
  }

  /** Starts a new session, now or at the next connection. */
  newNavTokenNetworkCalls() {
    this.tokenWanted.next();
  }

  /** Prolongs the session, now or at the next connection. Without an answer it tries again until the session ends. */
  refreshNavTokenNetworkCalls() {
    if (!this.session.isTokenExpired) this.renewalWanted.next();
  }

  /** Loads what is still missing when the airline can be reached again. */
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
        // The next session starts by itself once the traveller has been told that the trip is gone.
        return hasTrip ? of(null) : this.tokenRefresh.refresh();
      }),
    );
  }

  /** Runs one call at a time. Anything that wants the same call in the meantime shares it. */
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
