import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of } from 'rxjs';
import { failureOf } from '../../core/api/failure';
import { TripInHand } from '../../core/booking/trip-in-hand';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';

/** Finds the booking that the pages of the hub are about. */
@Injectable({ providedIn: 'root' })
export class HubBooking {
  private readonly store = inject(StoreService);
  private readonly trip = inject(TripInHand);

  /** Every write reads the store's booking anew, so it is right. After a reload the session alone has one. */
  read(): Observable<Booking> {
    return defer(() => {
      const { booking } = this.store.snapshot();
      return booking ? of(booking) : this.trip.read().pipe(map(present));
    });
  }
}

function present(booking: Booking | null): Booking {
  if (!booking) throw failureOf({ message: 'The session holds no booking.' });
  return booking;
}
