import { inject, Injectable } from '@angular/core';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import type { Designator } from '../../core/model/booking/booking';
import type { FlowOrigin } from '../../core/navigation/flow';
import { StoreService } from '../../core/state/store-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';

/** The details that open the trip again, and where its check-in began. */
export interface CheckInTrip extends BookingRequest {
  flowOrigin?: FlowOrigin;
  /** The key of the journey being checked in. */
  journey?: string;
  /** Where and when it leaves, as the traveller has seen it. A new time gives the journey a new key. */
  designator?: Designator;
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
