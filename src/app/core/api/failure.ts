import type { GraphqlResult } from './graphql-client';

/** What a failed request tells: the code, the text to show and whatever the service added. */
export interface ErrorEntry {
  /** A code of the error catalogue or of the service, `MISSING_CODE`, or an HTTP status; `NO_ANSWER` when the line broke. */
  code?: string | number;
  message?: string;
  details?: unknown;
}

/** Stands for the code where a service gave only a message. */
export const MISSING_CODE = 'MISSING VEXA ERROR CODE';

/** Stands for the code where no answer came: the request may have done its work or not. */
export const NO_ANSWER = 0;

/** By these a service refuses the session's or the traveller's token, or to renew it. They say nothing of the work that was asked for. */
const TOKEN_CODES = ['H1', 'H2', 'U0', 'U1'];

type Fields = Record<string, unknown>;
/** The value's fields; none when it is no record. */
export const record = (value: unknown) => (typeof value === 'object' && value !== null ? (value as Fields) : {});

/** The record that a text holds as JSON. */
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
 * Reads the first error entry of a failed stream, or of an `error` or `errorCode` inside an answer.
 * Every caller that asks why a request failed asks here.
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

/** The code of a failure, as a text; empty when it has none. */
export const errorCodeOf = (failure: unknown) => String(errorEntryOf(failure).code ?? '');

/** Whether a token was refused, and not what the request wanted. */
export const isAboutToken = (failure: unknown) => TOKEN_CODES.includes(errorCodeOf(failure));

/** Whether the request may have done its work all the same: no service has refused it with a code of its own. */
export const isOutcomeUnknown = (failure: unknown) => typeof errorEntryOf(failure).code !== 'string';

/** A failure in the one form that all callers read, for services that refuse by themselves. */
export const failureOf = (entry: ErrorEntry) => new Error(JSON.stringify({ error: { errors: [entry] } }));

/**
 * The data of a GraphQL answer. An answer without any is a refused request and fails: passed on, it would leave every leg without a
 * status, and a cancelled flight on time.
 */
export function dataOf<T>({ data, errors }: GraphqlResult<T>): T {
  if (!data) throw failureOf(errors?.[0] ?? { message: 'The answer holds no data.' });
  return data;
}

/** Whether the error comes from a failed request, which was reported on its way. */
export const isNonReportableNetworkError = (error: unknown) => parseRecord(record(error)['message'])?.['report'] === false;
