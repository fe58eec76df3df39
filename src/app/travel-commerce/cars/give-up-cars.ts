import type { Injector } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, of, switchMap, timeout } from 'rxjs';
import { lazily } from '../../platform/loading/lazily';

/** How long to wait for a partner whose answer no longer matters, in milliseconds. */
const PATIENCE = 5000;

/**
 * Gives up the rental cars of a discarded booking, at the airline too. Emits one value and never fails: the next read of the order cleans
 * up whatever is left. Loads the cars' services only now.
 */
export const giveUpCars = (injector: Injector): Observable<unknown> =>
  defer(() => lazily(() => import('./travel-commerce-service'))).pipe(
    switchMap(({ TravelCommerceService }) => injector.get(TravelCommerceService).clearOrderData(true)),
    timeout({ first: PATIENCE, with: () => of(null) }),
    catchError(() => of(null)),
  );
