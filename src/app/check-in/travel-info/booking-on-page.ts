import type { Signal } from '@angular/core';
import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { defer, map, of } from 'rxjs';
import { failureOf } from '../../core/api/failure';
import { TripInHand } from '../../core/booking/trip-in-hand';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import type { VisitLoad } from '../../ui/page/load-each-visit';
import { loadEachVisit } from '../../ui/page/load-each-visit';

/**
 * The booking that a page of the hub is about, as the store has it. After a reload the session alone has one, and it is read from there.
 * Ask for it where the page is made.
 */
export function bookingOnPage(): { booking: Signal<Booking | undefined>; load: VisitLoad<Booking> } {
  const [store, trip] = [inject(StoreService), inject(TripInHand)];
  const load = loadEachVisit(() =>
    defer(() => {
      const { booking } = store.snapshot();
      return booking ? of(booking) : trip.read().pipe(map(present));
    }),
  );
  return { booking: toSignal(store.booking$), load };
}

function present(booking: Booking | null): Booking {
  if (!booking) throw failureOf({ message: 'The session holds no booking.' });
  return booking;
}
