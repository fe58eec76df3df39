import { EmptyError, TimeoutError } from 'rxjs';
import { errorCodeOf } from '../api/failure';

/** How the identity provider tells that a login has ended. */
const ENDED_AT_PROVIDER = ['invalid_grant', 'missing_refresh_token'];

/**
 * Whether a login, its renewal or the session that it wants is refused, and the traveller has to sign in again. Everything else is trouble
 * on the way: nobody is signed out for it, and it is tried again.
 */
export function isRefusal(failure: unknown): boolean {
  if (failure instanceof TimeoutError || failure instanceof EmptyError || failure instanceof TypeError) return false;
  const { error } = failure as { error?: unknown };
  if (typeof error === 'string') return ENDED_AT_PROVIDER.includes(error);
  const code = errorCodeOf(failure);
  // A service that has an answer names a code of its own. A mere status only counts where it says "not you".
  return ['401', '403'].includes(code) || !/^\d+$/.test(code);
}
