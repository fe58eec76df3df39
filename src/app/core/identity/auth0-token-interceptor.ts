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
 * Sends a signed-in traveller's requests with a valid identity token, whatever token they were built with. If there is none, the login
 * opens and the request completes without an answer. While the traveller is being charged the request fails instead, so that the caller can
 * check the payment's outcome without a login.
 */
export const auth0TokenInterceptor: HttpInterceptorFn = (request, next) => {
  const authorization = request.headers.get('Authorization') ?? '';
  const isGateway = request.url.includes(inject(KVQ_CONFIG).vexaApiGatewayBaseUrl);
  const store = inject(StoreService);
  const router = inject(Router);
  // A travel agent's guests have no account, so don't ask them to log in while their booking is open.
  const isTravelPro = isTravelProBooking(store.bookingSubject.value);
  const identity = authorization.includes(BEARER) && isGateway && !isTravelPro ? inject(IdentityTokens, { optional: true }) : null;
  if (!identity) return next(request);
  // A log-out is sent with the token of the traveller who has just left.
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
      // The login returns to the current page, but what the traveller has typed there is lost.
      return identity.loginUser(router.url).pipe(ignoreElements());
    }),
  );
};
