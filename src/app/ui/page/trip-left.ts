import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import type { StoreService } from '../../core/state/store-service';

/**
 * Tells from now on whether the traveller has left the trip that is in hand: the app has dropped it, or has another one. If there is none
 * yet, this is about the first one to come.
 */
export function tripLeft({ bookingSubject, bookingNullable$ }: StoreService): Observable<boolean> {
  const hadTrip = !!bookingSubject.value;
  let code: string | null | undefined;
  return bookingNullable$.pipe(
    map((booking) => {
      // A new trip gets its code when it is paid, and is still the same trip.
      code ??= booking?.recordLocator;
      return booking ? !!booking.recordLocator && booking.recordLocator !== code : hadTrip;
    }),
  );
}
