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
 * Sets `commitUnderWay` while the work runs. Clears it before the subscriber gets the outcome, because nothing can lead the traveller to
 * another page until then. The work may only emit once.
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
 * Emits false once no commit is running. After a reload, the app may still be finding out how the last commit went. A change that the
 * traveller confirms in the meantime isn't made, and its button stays busy until then.
 */
export const onceNoCommitRuns = (store: StoreService): Observable<boolean> => store.commitUnderWay.pipe(first((isUnderWay) => !isUnderWay));
