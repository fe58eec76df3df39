import type { Type } from '@angular/core';
import { InjectionToken } from '@angular/core';
import type { Observable } from 'rxjs';
import type { StationInformationMap } from '../model/resources';

/** Reads the booking of a session that is taken up again, and the stations of its flights. */
export interface StoredBooking {
  read(): Observable<StationInformationMap | null>;
}

/** Fetches the code that does it: nobody waits for it without a booking. */
export const LOAD_STORED_BOOKING = new InjectionToken<() => Promise<Type<StoredBooking>>>('LOAD_STORED_BOOKING');
