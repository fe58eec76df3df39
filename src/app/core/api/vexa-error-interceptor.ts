import type { HttpInterceptorFn, HttpRequest } from '@angular/common/http';
import { HttpErrorResponse, HttpResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { catchError, concatMap, of, throwError } from 'rxjs';
import { ErrorService } from '../../platform/errors/error-service';
import { KVQ_CONFIG } from '../config/config-tokens';
import { StoreService } from '../state/store-service';
import type { ErrorEntry } from './failure';
import { errorEntryOf, isAboutToken, isNonReportableNetworkError, NO_ANSWER, parseRecord, record } from './failure';
import { HAS_OWN_WORDS } from './own-words';
import { catalogued, refusalIn } from './refusal';
import { VexaErrorService } from './vexa-error-service';

/** The details of a failure, whatever raised it. */
type Failure = Partial<Pick<HttpErrorResponse, 'status' | 'statusText' | 'url' | 'message'>> & { error?: unknown };

/**
 * Whether a firewall has blocked the request, for example because everybody at an airport has the same address. It answers with a web page.
 * A web page with status 401 comes from a web server that refuses the token.
 */
const isBlocked = ({ status, error }: HttpErrorResponse) => status === 403 && /^\s*</.test(String(error));

const refused = (entry: ErrorEntry): Failure => ({ error: { errors: [entry] } });

/**
 * Converts every failure to one common form, however the service sends it, and reports it once. An answer with an error code is a failure
 * too. Callers read it with `errorEntryOf`.
 */
export const vexaErrorInterceptor: HttpInterceptorFn = (request, next) => {
  const errorService = inject(ErrorService);
  const vexaErrorService = inject(VexaErrorService);
  const { commitUnderWay, tellsPaymentItself } = inject(StoreService);
  const isGateway = request.url.includes(inject(KVQ_CONFIG).vexaApiGatewayBaseUrl);

  /** The gateway's error in an HTTP failure. If the status is a success, the answer is a hotspot's page, or it was cut off on the way. */
  const read = (raised: unknown): Failure =>
    isGateway && raised instanceof HttpErrorResponse
      ? refused((!isBlocked(raised) && refusalIn(raised.error, raised.status, request.url)) || { code: NO_ANSWER })
      : // An error from another interceptor may already have the common form.
        (parseRecord((raised as Failure).message) ?? (raised as Failure));

  return next(request).pipe(
    concatMap((event) => {
      const refusal = event instanceof HttpResponse && refusalIn(event.body, event.status, request.url);
      return refusal ? throwError(() => refused(refusal)) : of(event);
    }),
    catchError((raised: unknown) => {
      // This request waited for another one, whose failure has already been reported.
      if (isNonReportableNetworkError(raised)) return throwError(() => raised);
      const failure = read(raised);
      const known = catalogued(request.url, errorEntryOf(failure).code);
      if (known) vexaErrorService.handleVexaError(known.code);
      // If a token is refused during a commit, the commit continues with another one and shows its outcome itself.
      const isToldByOthers =
        request.context.get(HAS_OWN_WORDS) || tellsPaymentItself.value || (commitUnderWay.value && isAboutToken(failure));
      const isTold = known && !isToldByOthers;
      errorService.processError(new Error(isTold ? known.code : titleOf(failure, request)), { error: failure, request });
      const { status, statusText, url, message, error } = failure;
      return throwError(() => new Error(JSON.stringify({ status, statusText, url, message, error, report: false })));
    }),
  );
};

/**
 * The name under which monitoring counts a failure that the catalogue doesn't know. It is never just a code, which would look like a known
 * one, nor the service's own message, which may repeat what the traveller has typed.
 */
function titleOf(failure: Failure, { body, method, url }: HttpRequest<unknown>): string {
  const code = errorEntryOf(failure).code ?? failure.status;
  if (code === NO_ANSWER) return 'No answer';
  const operation = (record(body)['operationName'] as string | undefined) ?? `${method} ${url}`;
  return code ? `${operation}: ${code}` : failure.message || 'Unknown error';
}
