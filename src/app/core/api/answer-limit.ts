import type { Observable } from 'rxjs';
import { throwError, timeout } from 'rxjs';
import { failureOf, NO_ANSWER } from './failure';

/**
 * The number of seconds after which a request without an answer fails; `null` waits until the connection breaks. A request that was lost on
 * a weak signal never fails by itself.
 */
export type AnswerLimit = number | null;

const USUAL_LIMIT = 30;
/** Longer, because the seats may be sold even if the app gives up, and another try would sell them twice. */
export const SALE_LIMIT = 60;
export const PAYMENT_LIMIT = 90;

/** The limit in milliseconds, for the HTTP client. */
export const millisOf = (limit: AnswerLimit = USUAL_LIMIT) => (limit === null ? undefined : limit * 1000);

/** The same limit for anything but a request, such as the wait for the session's token. */
export const failWithoutAnswer = <T>(seconds = USUAL_LIMIT) =>
  timeout<T, Observable<never>>({ first: seconds * 1000, with: () => throwError(() => failureOf({ code: NO_ANSWER })) });
