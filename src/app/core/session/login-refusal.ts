import { EmptyError, TimeoutError } from 'rxjs';
import { errorCodeOf } from '../api/failure';

/**
 * Whether a login, its renewal or its session was refused, so that the traveller has to sign in again. After any other failure the
 * traveller stays signed in, and the app tries again.
 */
export function isRefusal(failure: unknown): boolean {
  if (failure instanceof TimeoutError || failure instanceof EmptyError || failure instanceof TypeError) return false;
  const code = errorCodeOf(failure);
  // A service that refuses has an error code of its own. Of the plain HTTP statuses, only these two refuse the traveller.
  return ['401', '403'].includes(code) || !/^\d+$/.test(code);
}
