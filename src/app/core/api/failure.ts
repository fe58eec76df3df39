/** What a failed request tells: the code, the text to show and whatever the service added. */
export interface ErrorEntry {
  /** A code of the error catalogue or of the service, `MISSING_CODE`, or an HTTP status. */
  code?: string | number;
  message?: string;
  details?: unknown;
}

/** Stands for the code where a service gave only a message. */
export const MISSING_CODE = 'MISSING VEXA ERROR CODE';

const record = (value: unknown) => (typeof value === 'object' && value !== null ? (value as Record<string, unknown>) : {});

function parse(text: unknown): unknown {
  if (typeof text !== 'string') return undefined;
  try {
    return JSON.parse(text.replace(/^Network error: /, ''));
  } catch {
    return undefined;
  }
}

/**
 * Reads the first error entry of a failed stream, or of an `error` or `errorCode` inside an answer.
 * Every caller that asks why a request failed asks here.
 */
export function errorEntryOf(failure: unknown): ErrorEntry {
  const outer = record(failure);
  const told = record(parse(outer['message']) ?? failure);
  const error = record(parse(told['error']) ?? told['error'] ?? told);
  const [first] = Array.isArray(error['errors']) ? (error['errors'] as unknown[]) : [];
  if (first) return record(first);
  if (told['errorCode']) return { code: told['errorCode'] as string, message: told['errorMessage'] as string | undefined };
  return { code: error['code'] as string | undefined, message: (error['message'] ?? outer['message']) as string | undefined };
}

/** The code of a failure, as a text; empty when it has none. */
export const errorCodeOf = (failure: unknown) => String(errorEntryOf(failure).code ?? '');
