/*
 * Provides a loader that imports the stored booking's module only once it is called.
 */
import type { Provider } from '@angular/core';
import { LOAD_STORED_BOOKING } from '../session/load-stored-booking';

export const provideStoredBooking = (): Provider => ({
  provide: LOAD_STORED_BOOKING,
  useValue: () => import('./stored-booking').then(({ SessionsBooking }) => SessionsBooking),
});
