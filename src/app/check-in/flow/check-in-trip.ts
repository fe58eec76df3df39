import { inject, Injectable } from '@angular/core';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import type { FlowOrigin } from '../../core/navigation/flow';
import { StoreService } from '../../core/state/store-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';

/** What opens the trip again, and where its check-in was begun. */
export interface CheckInTrip extends BookingRequest {
  flowOrigin?: FlowOrigin;
  /** The key of the journey that is meant. */
  journey?: string;
}

/** Remembers in the tab which trip is being checked in: a reload must not lead to another one. */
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

  /** A guest's new name opens the trip from now on. */
  rename(lastName: string) {
    const { trip } = this;
    if (trip) this.keep({ ...trip, lastName });
  }

  forget() {
    removeSession(StorageKey.CheckInTrip);
  }
}
