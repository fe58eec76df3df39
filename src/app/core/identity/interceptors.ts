import type { HttpInterceptorFn } from '@angular/common/http';
import { vexaErrorInterceptor } from '../api/vexa-error-interceptor';
import { navTokenInterceptor } from '../session/nav-token-interceptor';
import { auth0TokenInterceptor } from './auth0-token-interceptor';

/**
 * All requests of the app pass through these, outermost first. The error interceptor comes first, so that failures of the other two also
 * reach the caller in the common form. The identity token comes last, because it may expire while a request waits for the session.
 */
export const interceptors: HttpInterceptorFn[] = [vexaErrorInterceptor, navTokenInterceptor, auth0TokenInterceptor];
