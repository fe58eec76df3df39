import type { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { ignoreElements, switchMap } from 'rxjs';
import { IdentityTokens } from '../api/identity-tokens';
import { isTravelProBooking } from '../model/booking/booking-predicates';
import { KVQ_CONFIG } from '../config/config-tokens';
import { StoreService } from '../state/store-service';

const BEARER = 'Bearer ';

/**
 * Sends a signed-in traveller's requests with an identity token that still holds, whichever they were built with. Where none is
 * to be had the login opens, and the request ends without an answer.
 */
export const auth0TokenInterceptor: HttpInterceptorFn = (request, next) => {
  const authorization = request.headers.get('Authorization') ?? '';
  const isGateway = request.url.includes(inject(KVQ_CONFIG).vexaApiGatewayBaseUrl);
  // A travel agent's guests have no account, as long as their booking is in hand.
  const isTravelPro = isTravelProBooking(inject(StoreService).bookingSubject.value);
  const identity = authorization.includes(BEARER) && isGateway && !isTravelPro ? inject(IdentityTokens, { optional: true }) : null;
  if (!identity) return next(request);

  const sendWith = (token: string) => next(request.clone({ setHeaders: { Authorization: BEARER + token } }));
  const { currentAuth0Token, authTokenExpired } = identity;
  if (currentAuth0Token && !authTokenExpired) return sendWith(currentAuth0Token);
  return identity.getAuth0Token().pipe(switchMap((token) => (token ? sendWith(token) : identity.loginUser('/').pipe(ignoreElements()))));
};
