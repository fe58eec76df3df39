import { inject, InjectionToken } from '@angular/core';
import { TravelCommerceHttpClient } from './travel-commerce-http-client';
import type { RequestSession } from './travel-commerce-session-service';
import { TravelCommerceSessionService } from './travel-commerce-session-service';

/** Sends the requests of the travel-commerce clients. */
export const TC_HTTP_CLIENT = new InjectionToken('TC_HTTP_CLIENT', { factory: () => inject(TravelCommerceHttpClient) });
/** Ties their requests to the session. */
export const TC_SESSION_SERVICE = new InjectionToken<RequestSession>('TC_SESSION_SERVICE', {
  factory: () => inject(TravelCommerceSessionService),
});
