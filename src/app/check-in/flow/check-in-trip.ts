import { inject, Injectable } from '@angular/core';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import type { FlowOrigin } from '../../core/navigation/flow';
import { StoreService } from '../../core/state/store-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { KnownFlights } from '../saved-passes/saved-pass-rules';

/**
 * The details that open the trip again, and where its check-in began. Also contains the flights being checked in, because a new time gives
 * their journey a new key.
 */
export interface CheckInTrip extends BookingRequest, KnownFlights {
  flowOrigin?: FlowOrigin;
  /** The key of the journey being checked in. */
  journey?: string;
}

/** Remembers in the browser tab which trip is being checked in, so that a reload doesn't open another one. */
@Injectable({ providedIn: 'root' })
export class CheckInTripInHand {
  constructor() {
    inject(StoreService).onLogOut$.subscribe(() => this.forget());
  }

  get trip(): CheckInTrip | null {
    return readSession<CheckInTrip>(StorageKey.CheckInTrip);
  }

  keep(trip: CheckInTrip) {
    writeSession(StorageKey.CheckInTrip, trip);
  }

  /** From now on, the guest's new name opens the trip. */
  rename(lastName: string) {
    const { trip } = this;
    if (trip) this.keep({ ...trip, lastName });
  }

  forget() {
    removeSession(StorageKey.CheckInTrip);
  }
}
