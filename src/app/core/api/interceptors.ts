import type { HttpInterceptorFn } from '@angular/common/http';

/** What every request of the app passes, outermost first. */
export const interceptors: HttpInterceptorFn[] = [];
