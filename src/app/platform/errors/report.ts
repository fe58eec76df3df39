import type { HttpRequest } from '@angular/common/http';
import type { ApiError } from '../../core/model/api-errors';
import { ApiErrors } from '../../core/model/api-errors';
import { reportableJson, reportableText, reportableValue } from './private-data';

/** A failed request and its error. */
export interface RequestContext {
  error: unknown;
  request: HttpRequest<unknown>;
}

/** The details reported with an error: a failed request, or any other fields. */
export type ErrorContext = RequestContext | Record<string, unknown>;

/** The level of a message that isn't an error. */
export type MessageLevel = 'info' | 'warning';

export type ReportAttributes = Record<string, string | number | boolean | undefined>;

/** The longest text that monitoring accepts. */
const LIMIT = 4096;

export const isRequestContext = (context: ErrorContext | undefined): context is RequestContext => !!context && 'request' in context;

/** The catalogue's entry for an error whose message is a code. */
export const lookupApiError = ({ message }: Error): ApiError | null => ApiErrors.ERROR_MAP[message] ?? null;

/** A copy of the error without private data or additional fields. */
export function sanitizeError({ name, message, stack }: Error): Error {
  const text = reportableText(message);
  // A stack begins with the message, so replace it there too.
  return Object.assign(new Error(text), {
    name: reportableText(name),
    stack: reportableText(stack?.replace(message, () => text)),
  });
}

export function buildRequestContext({ error, request }: RequestContext, known: ApiError | null): ReportAttributes {
  const failure = (error ?? {}) as { status?: number; statusText?: string; message?: string; url?: string; error?: unknown };
  const body = (request.body ?? {}) as { operationName?: string; variables?: unknown };
  return {
    vexaApiErrorCode: known?.code,
    vexaApiErrorMessage: known?.displayMessage,
    responseStatus: failure.status,
    responseStatusText: reportableText(failure.statusText),
    responseStatusMessage: reportableText(failure.message),
    responseUrl: reportableText(failure.url ?? undefined),
    responseBody: reportableJson(failure.error)?.slice(0, LIMIT),
    requestUrl: reportableText(request.url),
    requestUrlWithParams: reportableText(request.urlWithParams),
    requestMethod: request.method,
    requestOperationName: body.operationName,
    requestVariables: reportableJson(body.variables)?.slice(0, LIMIT),
  };
}

export function buildPlainContext(context: Record<string, unknown>): ReportAttributes {
  return Object.fromEntries(Object.entries(context).map(([name, value]) => [name, reportableField(name, value)]));
}

function reportableField(name: string, value: unknown) {
  if (value instanceof Error) return reportableText(String(value)).slice(0, LIMIT);
  if (typeof value === 'object') return reportableJson(value, name)?.slice(0, LIMIT);
  const reportable = reportableValue(value, name) as ReportAttributes[string];
  return typeof reportable === 'string' ? reportable.slice(0, LIMIT) : reportable;
}
