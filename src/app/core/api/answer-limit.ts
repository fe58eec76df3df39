import type { Observable } from 'rxjs';
import { throwError, timeout } from 'rxjs';
import { failureOf, NO_ANSWER } from './failure';

/** A request that a weak signal has swallowed never fails by itself: after this time it does, and the traveller can try again. */
export const failWithoutAnswer = <T>(seconds = 30) =>
  timeout<T, Observable<never>>({ first: seconds * 1000, with: () => throwError(() => failureOf({ code: NO_ANSWER })) });
