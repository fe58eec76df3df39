import type { HttpInterceptorFn } from '@angular/common/http';
import { navTokenInterceptor } from './nav-token-interceptor';
import { vexaErrorInterceptor } from './vexa-error-interceptor';

/**
 * What every request of the app passes, outermost first. The error interceptor stands outside, so that a failure of the others'
 * own making also reaches the caller in the one form.
 */
export const interceptors: HttpInterceptorFn[] = [vexaErrorInterceptor, navTokenInterceptor];
