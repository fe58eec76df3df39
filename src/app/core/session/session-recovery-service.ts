import { ErrorHandler, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, concatMap, defer, EMPTY, switchMap, take, tap } from 'rxjs';
import type { GraphqlResult } from '../api/graphql-client';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { StoreService } from '../state/store-service';
import { endByOwnClock } from './clocks';
import type { EndedSession } from './session-life';
import { SessionEnd, SessionLife } from './session-life';
import { TimerService, TimerType } from './timer-service';

/** Handlers for the end of a session or of the time to buy, on pages whose address contains one of the fragments. */
export interface SessionHandlerGroup {
  routeFragments: string[];
  /** Receives the warning time in milliseconds. */
  tokenWillExpireHandler: (warning: number) => Promise<unknown>;
  tokenDidExpireHandler: (ended: EndedSession) => Promise<unknown>;
  purchaseTimerExpirationHandler: (ended: EndedSession) => Promise<unknown>;
  /** Used on all other pages. */
  default?: boolean;
}

type Refreshed = GraphqlResult<{ refreshSessionV2?: { token?: string | null; expiresAt?: string | null } | null }>;

const REFRESH_SESSION = `
  mutation refreshSessionV2($input: RefreshSessionV2Input!) {
    refreshSessionV2(input: $input) { token expiresAt errorCode errorMessage }
  }`;

/** Calls the current page's handlers at the end of a session, and prolongs sessions. */
@Injectable({ providedIn: 'root' })
export class SessionRecoveryService {
  private readonly api = inject(VexaApiService);
  private readonly store = inject(StoreService);
  private readonly timers = inject(TimerService);
  private readonly router = inject(Router);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly life = inject(SessionLife);

  /** Must be filled before `initHandlerSubs` is called. */
  readonly handlerGroups: SessionHandlerGroup[] = [];

  initHandlerSubs() {
    if (!this.handlerGroups.length) throw new Error('Token and Timer expiration handlers not defined.');
    this.store.tokenWillExpire$.pipe(concatMap((warning) => this.handle((group) => group.tokenWillExpireHandler(warning)))).subscribe();
    this.life.ended$.pipe(concatMap((ended) => this.handle((group) => endingOf(group, ended)(ended)))).subscribe();
    this.timers.getTimer(TimerType.BookingTimer).subscribe(() => this.life.end(SessionEnd.CartOver));
  }

  /** Prolongs the session. It stays the same session, with its booking. */
  refreshSession(): Observable<Refreshed> {
    return this.store.token$.pipe(
      take(1),
      switchMap((sent) => {
        const { number } = this.life;
        const request = { operationName: 'refreshSessionV2', query: REFRESH_SESSION, variables: { input: { dotrezToken: sent.token } } };
        const options = { withAuth: false, isPublic: true, graphPath: true };
        return this.api.graphMutation<NonNullable<Refreshed['data']>>(request, VexaServiceName.UserService, options).pipe(
          tap(({ data }) => {
            const { token, expiresAt } = data?.refreshSessionV2 ?? {};
            // Keep a session that has started in the meantime, and don't revive one that has ended.
            const isCurrent = this.store.tokenSubject.value === sent && this.life.isInHand(number);
            if (token && expiresAt && isCurrent) this.store.tokenSubject.next({ token, expires: endByOwnClock(expiresAt) });
            this.store.dotRezInteractionSubject.next();
          }),
        );
      }),
    );
  }

  /** Runs a handler for the current page. If it fails, later expiries must still be handled. */
  private handle(run: (group: SessionHandlerGroup) => Promise<unknown>) {
    const fitting = this.handlerGroups.find(({ routeFragments }) => routeFragments.some((fragment) => this.router.url.includes(fragment)));
    const group = fitting ?? this.handlerGroups.find((each) => each.default);
    if (!group) return EMPTY;
    return defer(() => run(group)).pipe(
      catchError((error: unknown) => {
        this.errorHandler.handleError(error);
        return EMPTY;
      }),
    );
  }
}

const endingOf = (group: SessionHandlerGroup, { reason }: EndedSession) =>
  reason === SessionEnd.CartOver ? group.purchaseTimerExpirationHandler : group.tokenDidExpireHandler;
