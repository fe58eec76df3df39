import type { HttpInterceptorFn } from '@angular/common/http';
import { HttpResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { combineLatest, defer, filter, of, switchMap, take, tap, throwError, timeout } from 'rxjs';
import { quietRefusal, quietWhenLate } from '../api/late-refusal';
import { findRequestNavToken, replaceRequestNavToken } from '../api/nav-token-spot';
import { ApiErrorCode } from '../model/api-errors';
import { disown } from '../state/booking-in-hand';
import { StoreService } from '../state/store-service';
import { SessionEnd, SessionLife } from './session-life';
import { SessionService } from './session-service';
import { TokenRefreshService } from './token-refresh-service';

/**
 * Sends each request with the session's current token, whatever token it was built with, and starts a new session when the last one has
 * ended.
 */
export const navTokenInterceptor: HttpInterceptorFn = (request, next) => {
  // The login upgrades a session whose token may not be stored yet, so leave its token alone.
  const located = request.url.includes('/loginV2') ? undefined : findRequestNavToken(request);
  if (!located) return next(request);

  const session = inject(SessionService);
  const life = inject(SessionLife);
  const { authenticated$, tokenUpgraded$, commitUnderWay } = inject(StoreService);
  const { requestNavToken, requestNavTokenType } = located;
  const send = () => {
    const { number } = life;
    return next(replaceRequestNavToken(request, session.currentNavToken, requestNavTokenType)).pipe(
      quietWhenLate(ApiErrorCode.SessionExpired, () => !life.isInHand(number)),
      tap((event) => {
        if (event instanceof HttpResponse && !life.isInHand(number)) disown(event.body);
      }),
    );
  };

  if (session.isTokenExpired) {
    const isForTrip = !!requestNavToken && life.hasTrip && !commitUnderWay.value;
    if (!isForTrip) return inject(TokenRefreshService).refresh().pipe(switchMap(send));
    // A new session wouldn't contain the trip. Inform the traveller first, and refuse the request.
    life.end(SessionEnd.TimeOver);
    return throwError(() => quietRefusal(ApiErrorCode.SessionExpired));
  }
  if (!requestNavToken || requestNavToken === session.currentNavToken) return defer(send);
  // After a login, the session still has to be linked to the member. The request waits for that, but not for long.
  return combineLatest([authenticated$, tokenUpgraded$]).pipe(
    filter(([authenticated, upgraded]) => !authenticated || upgraded),
    timeout({ first: 10_000, with: () => of(null) }),
    take(1),
    switchMap(send),
  );
};
