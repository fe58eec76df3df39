import { inject, Injector } from '@angular/core';
import { isNonReportableNetworkError } from '../../core/api/failure';
import { CRASH_REPORTS_DSN, VIASAT_CONFIG } from '../../core/config/config-tokens';
import { StoreService } from '../../core/state/store-service';
import { isPromoCodeError, isUrlErrorWithoutStatus } from './error-filters';
import { ErrorService } from './error-service';
import { timeToReport } from './first-screen';
import type { ErrorContext, MessageLevel, ReportAttributes } from './report';
import { buildPlainContext, buildRequestContext, isRequestContext, lookupApiError, sanitizeError } from './report';

/** Turns an error into a report without private data, for monitoring and the crash reporter. */
export abstract class AppErrorService extends ErrorService {
  private readonly viasatConfig = inject(VIASAT_CONFIG);
  private readonly store = inject(StoreService);
  private readonly dsn = inject(CRASH_REPORTS_DSN);
  private readonly injector = inject(Injector);
  /** Reports wait until the crash reporter has loaded. Without an address there is no crash reporter. */
  private readonly crashReporter = this.dsn
    ? timeToReport()
        .then(() => import('./crash-reports'))
        .then(({ startCrashReports }) => startCrashReports(this.dsn, this.kvqConfig, this.injector))
        .catch(() => undefined)
    : undefined;

  /** Sends a report to monitoring. */
  protected abstract reportError(error: Error, attributes: ReportAttributes): void;

  processError(error?: unknown, context?: ErrorContext) {
    // A failed request has already been reported. On the ground there is no aircraft portal, so its silence is no error.
    if (isNonReportableNetworkError(error) || isUrlErrorWithoutStatus(context, this.viasatConfig.MSIBaseUrl)) return;
    const given = asError(error);
    const known = lookupApiError(given);
    const attributes: ReportAttributes = { userId: this.getUserId(), version: this.kvqConfig.version };
    if (context) Object.assign(attributes, isRequestContext(context) ? buildRequestContext(context, known) : buildPlainContext(context));
    this.updateErrorMessageIfNeeded(given, attributes);
    const report = sanitizeError(given);
    if (this.devOrStaging) console.log('Error sent to New Relic', attributes, report);
    this.reportError(report, attributes);
    if (!isPromoCodeError(report)) void this.crashReporter?.then((reporter) => reporter?.sendError(report));
    if (known) this.errorSubject.next(report);
    this.logErrorInDevelopment(report);
  }

  reportMessage(text: string, level: MessageLevel, fields: Record<string, unknown>) {
    void this.crashReporter?.then((reporter) => reporter?.sendMessage(text, level, buildPlainContext(fields)));
  }

  /** Reports identify a traveller by the time when the account was created. */
  protected getUserId() {
    const { user } = this.store.snapshot();
    return user ? (user.createdAt ?? undefined) : 'not_logged_in';
  }

  protected updateErrorMessageIfNeeded(error: Error, attributes: ReportAttributes) {
    error.message ||= String(attributes['responseErrorMessage'] ?? '');
  }

  protected logErrorInDevelopment(error: Error) {
    if (!this.production) console.error(error);
  }
}

/** A copy of the error. Anything else that was thrown is turned into one. */
function asError(thrown: unknown): Error {
  if (typeof thrown === 'string') return new Error(thrown);
  if (typeof thrown !== 'object' || thrown === null) return new Error('Unknown error');
  const { name = 'Error', message = '', stack } = thrown as Partial<Error>;
  return { name, message, stack };
}
