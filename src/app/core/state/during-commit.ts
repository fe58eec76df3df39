import type { Observable, ObservableInput } from 'rxjs';
import { defer, first, tap } from 'rxjs';
import type { StoreService } from './store-service';

/** How many commits are running. One may be part of another: a check-in, for instance, commits the bags first. */
const running = new WeakMap<StoreService, number>();

function count(store: StoreService, change: 1 | -1) {
  const before = running.get(store) ?? 0;
  running.set(store, before + change);
  if (!before || !(before + change)) store.commitUnderWay.next(!before);
}

/**
 * Sets `commitUnderWay` while the work runs, and clears it on every way out: before the subscriber gets the outcome, because the traveller
 * can't be led to another page until then. The work may only emit once.
 */
export const duringCommit = <T>(store: StoreService, work: () => ObservableInput<T>): Observable<T> =>
  defer(() => {
    let isRunning = true;
    const end = () => {
      if (isRunning) count(store, -1);
      isRunning = false;
    };
    count(store, 1);
    return defer(work).pipe(tap({ next: end, error: end, finalize: end }));
  });

/**
 * Emits false, as a change that wasn't made, once no commit is running. After a reload, the app may still be finding out about the last
 * commit. If the traveller confirms another change in the meantime, the button is busy until that is known.
 */
export const onceNoCommitRuns = (store: StoreService): Observable<boolean> => store.commitUnderWay.pipe(first((isUnderWay) => !isUnderWay));
