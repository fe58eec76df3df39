import type { Observable } from 'rxjs';
import { catchError, filter, map, of, take, timeout } from 'rxjs';
import type { StoreService } from '../../core/state/store-service';

const PATIENCE_MILLIS = 5000;

/** Whether the member holds the airline's card. Waits a little for the rewards service to answer, and otherwise assumes that they don't. */
export const knownCardHolder = (store: StoreService): Observable<boolean> =>
  store.hasGottenCardholderData$.pipe(
    filter(Boolean),
    take(1),
    timeout(PATIENCE_MILLIS),
    catchError(() => of(false)),
    map(() => store.isCardHolderSubject.value),
  );
