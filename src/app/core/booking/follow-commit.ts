import type { Observable } from 'rxjs';
import {
  BehaviorSubject,
  catchError,
  connect,
  EMPTY,
  first,
  ignoreElements,
  map,
  merge,
  race,
  retry,
  switchMap,
  take,
  takeUntil,
  tap,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import { errorCodeOf } from '../api/failure';
import type { CommitStatus } from '../model/booking/purchase';
import { POLL_TIMEOUT } from './commit-failure';

/** If a commit has no answer after this many milliseconds, the app starts checking its status. */
const ANSWER_EXPECTED = 15_000;
/** After this many milliseconds without an answer, the commit counts as lost. On a weak signal, a lost request never fails by itself. */
const ANSWER_OVERDUE = 30_000;
/** The pause, in milliseconds, before a commit that may never have arrived is sent again. */
const PAUSE_BEFORE_REPEAT = 5000;

/** The requests that belong to one commit. */
export interface CommitRequests {
  /** Whether the airline has accepted the first request. False if that had no answer; fails if the airline has refused it. */
  isFirstAccepted$: Observable<boolean>;
  /** Sends the commit again, under the same key. */
  repeat$: Observable<unknown>;
  /** Whether the failure of a repeated request means that the airline has refused the commit. */
  isRefusal: (failure: unknown) => boolean;
  /** Asks for the status until it is final. */
  status$: Observable<CommitStatus>;
  /** How long a commit may take, in milliseconds. */
  patience: number;
}

/**
 * Waits for the status of a commit, and sends the commit again while it may never have arrived. The airline carries out each key only once,
 * so one accepted request is enough, whichever it is, and then only the status decides. Without one:
 * - The commit is refused as soon as the airline has refused every request.
 * - If one of them had no answer, the refusal of the last one counts when the status can no longer arrive. Until then, the airline may still
 *   be working on the request without an answer: its status is the same as that of a commit that never arrived.
 */
export function followCommit({ isFirstAccepted$, repeat$, isRefusal, status$, patience }: CommitRequests): Observable<CommitStatus> {
  /** How the airline refused the last repeated request. Null if it didn't, undefined while there is no answer yet. */
  const refusal = new BehaviorSubject<Error | null | undefined>(null);
  const lastRefusal$ = refusal.pipe(first((last) => last !== undefined));
  let isRepeated = false;
  /** Whether a repeated request has ended without an answer. */
  let isAnyLost = false;
  const repeated$ = timer(PAUSE_BEFORE_REPEAT).pipe(
    tap(() => {
      isRepeated = true;
      refusal.next(undefined);
    }),
    switchMap(() => repeat$.pipe(timeout(ANSWER_EXPECTED))),
    tap({
      next: () => refusal.next(null),
      error: (failure: Error) => {
        const isRefused = isRefusal(failure);
        isAnyLost ||= !isRefused;
        refusal.next(isRefused ? failure : null);
      },
    }),
    retry(),
  );
  const statusOrRefusal$ = status$.pipe(
    catchError((failure: unknown) => {
      if (errorCodeOf(failure) !== POLL_TIMEOUT) throw failure;
      return lastRefusal$.pipe(switchMap((last) => throwError(() => last ?? failure)));
    }),
  );
  const refusalOfAll$ = lastRefusal$.pipe(switchMap((last) => (last && !isAnyLost ? throwError(() => last) : EMPTY)));
  return isFirstAccepted$.pipe(
    tap((isAccepted) => isAccepted && refusal.next(null)),
    catchError((failure: unknown) => (isRepeated ? refusalOfAll$ : throwError(() => failure))),
    connect((first$) => {
      const begun$ = race(first$, timer(Math.min(ANSWER_EXPECTED, patience))).pipe(take(1));
      const overdue$ = timer(ANSWER_OVERDUE).pipe(
        map(() => false),
        takeUntil(first$),
      );
      return merge(
        merge(first$, overdue$).pipe(
          switchMap((isAccepted) => (isAccepted ? EMPTY : repeated$)),
          ignoreElements(),
        ),
        begun$.pipe(switchMap(() => statusOrRefusal$)),
      );
    }),
    take(1),
  );
}
