import type { Observable } from 'rxjs';
import { take, timeout } from 'rxjs';
import type { TokenRecord } from '../core/model/account';
import type { StoreService } from '../core/state/store-service';

const LONGEST_WAIT = 30_000;

/** Waits for the session. A link may open the app on a page that sends a request at once, which would start a second session. */
export const sessionReady = (store: StoreService): Observable<TokenRecord> => store.token$.pipe(take(1), timeout(LONGEST_WAIT));
