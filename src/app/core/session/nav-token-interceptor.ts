import type { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { combineLatest, filter, of, switchMap, take, timeout } from 'rxjs';
import { findRequestNavToken, replaceRequestNavToken } from '../api/nav-token-spot';
import { StoreService } from '../state/store-service';
import { SessionService } from './session-service';
import { TokenRefreshService } from './token-refresh-service';

/** Gives each request the session's current token, whichever it was built with, and starts a new session when the last has ended. */
export const navTokenInterceptor: HttpInterceptorFn = (request, next) => {
  // The login makes a session the traveller's own before anyone else knows its token.
  const located = request.url.includes('/loginV2') ? undefined : findRequestNavToken(request);
  if (!located) return next(request);

  const session = inject(SessionService);
  const { authenticated$, tokenUpgraded$ } = inject(StoreService);
  const { requestNavToken, requestNavTokenType } = located;
  const send = () => next(replaceRequestNavToken(request, session.currentNavToken, requestNavTokenType));

  if (!requestNavToken || session.isTokenExpired) return inject(TokenRefreshService).refresh().pipe(switchMap(send));
  if (requestNavToken === session.currentNavToken) return next(request);
  // While someone signs in, the session is about to become theirs. A login that fails signs out, and one that hangs holds nobody up.
  return combineLatest([authenticated$, tokenUpgraded$]).pipe(
    filter(([authenticated, upgraded]) => !authenticated || upgraded),
    timeout({ first: 10_000, with: () => of(null) }),
    take(1),
    switchMap(send),
  );
};
