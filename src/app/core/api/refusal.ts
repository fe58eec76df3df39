import type { ApiError } from '../model/api-errors';
import { ApiErrors } from '../model/api-errors';
import type { ErrorEntry } from './failure';
import { errorCodeOf, isNonReportableNetworkError, MISSING_CODE, record } from './failure';

/** The catalogue's entry for an error code from this URL. */
export function catalogued(url: string, code: string | number | undefined): ApiError | undefined {
  // These two services use the catalogue's codes with other meanings.
  return /\/(lookupBooking|redeem)$/.test(url) ? undefined : ApiErrors.ERROR_MAP[String(code)];
}

/** Whether the traveller has seen the catalogue's text for this failure. Only a failed request shows it. */
export const wasTold = (failure: unknown) => isNonReportableNetworkError(failure) && !!ApiErrors.ERROR_MAP[errorCodeOf(failure)];

/**
 * Finds the error in an answer, if there is one. Services put it into the fields of a GraphQL answer, into `errors` beside them, at the top
 * level of a REST answer, or only into the status.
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
