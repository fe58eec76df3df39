import type { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { ignoreElements, switchMap, throwError } from 'rxjs';
import { IdentityTokens } from '../api/identity-tokens';
import { quietRefusal, quietWhenLate } from '../api/late-refusal';
import { KVQ_CONFIG } from '../config/config-tokens';
import { ApiErrorCode } from '../model/api-errors';
import { isTravelProBooking } from '../model/booking/booking-predicates';
import { StoreService } from '../state/store-service';

const BEARER = 'Bearer ';

/**
 * Sends a signed-in traveller's requests with an identity token that still holds, whichever they were built with. Where none is
 * to be had the login opens, and the request ends without an answer. While the traveller is being charged it is refused instead: whoever
 * asks for the outcome can ask on without a login.
 */
export const auth0TokenInterceptor: HttpInterceptorFn = (request, next) => {
  const authorization = request.headers.get('Authorization') ?? '';
  const isGateway = request.url.includes(inject(KVQ_CONFIG).vexaApiGatewayBaseUrl);
  const store = inject(StoreService);
  const router = inject(Router);
  // A travel agent's guests have no account, as long as their booking is in hand.
  const isTravelPro = isTravelProBooking(store.bookingSubject.value);
  const identity = authorization.includes(BEARER) && isGateway && !isTravelPro ? inject(IdentityTokens, { optional: true }) : null;
  if (!identity) return next(request);
  // A log-out carries the token of somebody who has left.
  if (request.url.endsWith('/logout')) return next(request).pipe(quietWhenLate(ApiErrorCode.IdentityTokenRefused, () => true));

  const sendWith = (token: string) =>
    next(request.clone({ setHeaders: { Authorization: BEARER + token } })).pipe(
      quietWhenLate(ApiErrorCode.IdentityTokenRefused, () => identity.currentAuth0Token !== token),
    );
  const { currentAuth0Token, authTokenExpired } = identity;
  if (currentAuth0Token && !authTokenExpired) return sendWith(currentAuth0Token);
  return identity.getAuth0Token().pipe(
    switchMap((token) => {
      if (token) return sendWith(token);
      if (store.commitUnderWay.value) return throwError(() => quietRefusal(ApiErrorCode.IdentityTokenRefused));
      // Back to the page shown, which has kept what was typed.
      return identity.loginUser(router.url).pipe(ignoreElements());
    }),
  );
};
