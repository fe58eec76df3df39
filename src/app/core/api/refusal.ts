import type { ApiError } from '../model/api-errors';
import { ApiErrors } from '../model/api-errors';
import type { ErrorEntry } from './failure';
import { errorCodeOf, isNonReportableNetworkError, MISSING_CODE, record } from './failure';

/** The catalogue's entry for a code that this address answers with. */
export function catalogued(url: string, code: string | number | undefined): ApiError | undefined {
  // These have codes of their own that mean something else everywhere else.
  return /\/(lookupBooking|redeem)$/.test(url) ? undefined : ApiErrors.ERROR_MAP[String(code)];
}

/** Whether the traveller has read the catalogue's text for this failure. A code that no request was answered with tells nobody anything. */
export const wasTold = (failure: unknown) => isNonReportableNetworkError(failure) && !!ApiErrors.ERROR_MAP[errorCodeOf(failure)];

/**
 * Finds out whether an answer refuses. Services tell it in the fields of a GraphQL answer, at its side, at the top of a REST
 * answer, or by the status alone. Nothing found means that all went well.
 */
export function refusalIn(answer: unknown, httpStatus: number, url: string): ErrorEntry | undefined {
  const body = record(answer);
  const fields = Object.values(record(body['data'])).map(record);
  const first = (name: string) => fields.find((field) => field[name])?.[name];
  const error = record(Array.isArray(body['errors']) ? body['errors'][0] : undefined);

  const message = first('errorMessage') as string | undefined;
  const code = (first('errorCode') ?? (body['error_code'] || error['code'])) as string | undefined;
  if (code) {
    const own = (body['error_message'] || error['message'] || message) as string | undefined;
    return { code, message: catalogued(url, code)?.displayMessage ?? own, details: first('details') };
  }
  if (message) return { code: MISSING_CODE, message };
  const status = body['status'] || httpStatus;
  if (typeof status !== 'number' || (status >= 200 && status <= 299)) return undefined;
  return { code: status, message: typeof body['error'] === 'string' ? body['error'] : undefined };
}
