import { ApiErrorCode } from '../model/api-errors';
import type { GraphqlResult } from './graphql-client';

/** The details of a failed request: the code, the text to show and anything else the service sent. */
export interface ErrorEntry {
  /** A code of the error catalogue or of the service, `MISSING_CODE`, or an HTTP status; `NO_ANSWER` if the connection broke. */
  code?: string | number;
  message?: string;
  details?: unknown;
}

/** The code if a service sent only a message. */
export const MISSING_CODE = 'MISSING VEXA ERROR CODE';

/** The code if there was no answer. The request may or may not have taken effect. */
export const NO_ANSWER = 0;

/** The codes with which a service refuses the session's or the traveller's token, or its renewal. They don't refuse the request itself. */
const TOKEN_CODES: readonly string[] = [
  ApiErrorCode.IdentityTokenRefused,
  ApiErrorCode.SessionExpired,
  ApiErrorCode.UserServiceFailed,
  ApiErrorCode.LoginFailed,
];

type Fields = Record<string, unknown>;
/** The value's fields; none if it isn't an object. */
export const record = (value: unknown) => (typeof value === 'object' && value !== null ? (value as Fields) : {});

/** The object in a JSON text. */
export function parseRecord(text: unknown): Fields | undefined {
  if (typeof text !== 'string') return undefined;
  try {
    const value: unknown = JSON.parse(text.replace('Network error: ', ''));
    return typeof value === 'object' && value !== null ? (value as Fields) : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Reads the first error entry of a failed stream, or of an `error` or `errorCode` inside an answer. Always use this to find out why a
 * request failed.
 */
export function errorEntryOf(failure: unknown): ErrorEntry {
  const told = parseRecord(record(failure)['message']) ?? record(failure);
  const error = record(parseRecord(told['error']) ?? told['error'] ?? told);
  const [first] = Array.isArray(error['errors']) ? (error['errors'] as unknown[]) : [];
  if (first) return record(first);
  if (told['errorCode']) return { code: told['errorCode'] as string, message: told['errorMessage'] as string | undefined };
  const code = error['code'] ?? (told['report'] === false ? told['status'] : undefined);
  return { code: code as string | undefined, message: error['message'] as string | undefined };
}

/** The code of a failure, as text; empty if it has none. */
export const errorCodeOf = (failure: unknown) => String(errorEntryOf(failure).code ?? '');

/** Whether a token was refused, and not the request itself. */
export const isAboutToken = (failure: unknown) => TOKEN_CODES.includes(errorCodeOf(failure));

/** Whether the request may have taken effect after all, because no service refused it with a code. */
export const isOutcomeUnknown = (failure: unknown) => typeof errorEntryOf(failure).code !== 'string';

/** A failure in the common form, for services of the app that refuse something themselves. */
export const failureOf = (entry: ErrorEntry) => new Error(JSON.stringify({ error: { errors: [entry] } }));

/** The data of a GraphQL answer. Throws if it has none. Otherwise a cancelled flight would have no status, and look on time. */
export function dataOf<T>({ data, errors }: GraphqlResult<T>): T {
  if (!data) throw failureOf(errors?.[0] ?? { message: 'The answer holds no data.' });
  return data;
}

/** Whether the error comes from a failed request, which has already been reported. */
export const isNonReportableNetworkError = (error: unknown) => parseRecord(record(error)['message'])?.['report'] === false;
