import type { Type } from '@angular/core';
import { InjectionToken } from '@angular/core';
import type { Observable } from 'rxjs';
import type { StationInformationMap } from '../model/resources';

/** Reads the booking of a restored session, and the stations of its flights. */
export interface StoredBooking {
  read(): Observable<StationInformationMap | null>;
}

/** Loads the `StoredBooking` code on demand, so that nobody without a booking waits for it. */
export const LOAD_STORED_BOOKING = new InjectionToken<() => Promise<Type<StoredBooking>>>('LOAD_STORED_BOOKING');
