import { inject, InjectionToken } from '@angular/core';
import { TravelCommerceHttpClient } from './travel-commerce-http-client';
import type { RequestSession } from './travel-commerce-session-service';
import { TravelCommerceSessionService } from './travel-commerce-session-service';

/** Through what the travel-commerce clients send. */
export const TC_HTTP_CLIENT = new InjectionToken('TC_HTTP_CLIENT', { factory: () => inject(TravelCommerceHttpClient) });
/** What ties their requests to the session. */
export const TC_SESSION_SERVICE = new InjectionToken<RequestSession>('TC_SESSION_SERVICE', {
  factory: () => inject(TravelCommerceSessionService),
});
