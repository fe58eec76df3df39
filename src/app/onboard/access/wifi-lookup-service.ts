import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, switchMap, throwError } from 'rxjs';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { BookingLookupService } from '../../core/booking/booking-lookup-service';
import type { Booking } from '../../core/model/booking/booking';
import { ErrorService } from '../../platform/errors/error-service';

export interface WifiLookup {
  booking: Booking;
  /** In the airline's spelling. */
  recordLocator: string;
  lastName: string;
}

/** The message for the traveller, whatever went wrong. */
export const BOOKING_NOT_FOUND = "We couldn't find a booking matching that information. Please check and try again.";

class BookingNotFound extends Error {
  constructor() {
    super(BOOKING_NOT_FOUND);
  }
}

/** Finds the trip of a traveller on board who has no account, or whose trip isn't on it. */
@Injectable({ providedIn: 'root' })
export class WifiLookupService {
  private readonly lookups = inject(BookingLookupService);
  private readonly bookings = inject(BookingDataService);
  private readonly errors = inject(ErrorService);

  /** Every failure has the text for the traveller as its message. */
  lookup(code: string, lastName: string): Observable<WifiLookup> {
    return this.lookups.lookupBooking(code, lastName).pipe(
      switchMap((found) => {
        if (!found.success) {
          this.errors.processError(new Error('WiFi lookup failed'), { errorCode: found.errorCode });
          throw new BookingNotFound();
        }
        const { recordLocator } = found;
        return this.bookings.getBooking({ recordLocator, lastName }).pipe(
          map(({ data, errors }) => {
            if (!data?.booking || errors) throw new BookingNotFound();
            return { booking: data.booking, recordLocator, lastName };
          }),
        );
      }),
      catchError((error: unknown) => {
        if (error instanceof BookingNotFound) return throwError(() => error);
        this.errors.processError(new Error('WiFi lookup unexpected error'), { error });
        return throwError(() => new BookingNotFound());
      }),
    );
  }
}
