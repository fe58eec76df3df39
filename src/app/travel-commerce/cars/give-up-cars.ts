import type { Injector } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, of, switchMap, timeout } from 'rxjs';
import { lazily } from '../../platform/loading/lazily';

/** So long, in milliseconds, anybody waits for a partner from whom nothing more is wanted. */
const PATIENCE = 5000;

/**
 * Gives up the rental cars of a booking that is discarded, at the airline too. It delivers one value and never fails: what is left behind is
 * made up for with the next reading of the order. The cars' services load only now.
 */
export const giveUpCars = (injector: Injector): Observable<unknown> =>
  defer(() => lazily(() => import('./travel-commerce-service'))).pipe(
    switchMap(({ TravelCommerceService }) => injector.get(TravelCommerceService).clearOrderData(true)),
    timeout({ first: PATIENCE, with: () => of(null) }),
    catchError(() => of(null)),
  );
