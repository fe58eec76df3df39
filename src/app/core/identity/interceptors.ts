import type { HttpInterceptorFn } from '@angular/common/http';
import { vexaErrorInterceptor } from '../api/vexa-error-interceptor';
import { navTokenInterceptor } from '../session/nav-token-interceptor';
import { auth0TokenInterceptor } from './auth0-token-interceptor';

/**
 * What every request of the app passes, outermost first. The error interceptor stands outside, so that a failure of the others'
 * own making also reaches the caller in the one form. The identity token is looked at last: a request may have waited for the
 * session before, and the token runs out meanwhile.
 */
export const interceptors: HttpInterceptorFn[] = [vexaErrorInterceptor, navTokenInterceptor, auth0TokenInterceptor];
