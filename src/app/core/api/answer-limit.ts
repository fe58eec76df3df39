import type { Observable } from 'rxjs';
import { throwError, timeout } from 'rxjs';
import { failureOf, NO_ANSWER } from './failure';

/**
 * The seconds after which a request without an answer fails; `null` waits for as long as the line lives. A request that a weak signal
 * has swallowed never fails by itself.
 */
export type AnswerLimit = number | null;

const USUAL_LIMIT = 30;
/** Seats are taken meanwhile: whoever gives up too early sells twice. */
export const SALE_LIMIT = 60;
export const PAYMENT_LIMIT = 90;

/** The limit as the HTTP client takes it. */
export const millisOf = (limit: AnswerLimit = USUAL_LIMIT) => (limit === null ? undefined : limit * 1000);

/** The same for what is no request: what waits for the session's token, say. */
export const failWithoutAnswer = <T>(seconds = USUAL_LIMIT) =>
  timeout<T, Observable<never>>({ first: seconds * 1000, with: () => throwError(() => failureOf({ code: NO_ANSWER })) });
