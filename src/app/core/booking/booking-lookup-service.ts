import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, of } from 'rxjs';
import { errorEntryOf } from '../api/failure';
import { MyTripsApiService } from './my-trips-api-service';
import { LookupErrorCode } from './my-trips-documents';

export type BookingLookupResult =
  { success: true; recordLocator: string } | { success: false; errorCode: LookupErrorCode; errorMessage: string };

const { MT0, MT24, MT25, MT26, MT27 } = LookupErrorCode;

/** Used when a refusal comes without a text. */
const TEXTS: Record<LookupErrorCode, string> = {
  [MT0]: 'An error occurred while looking up the booking',
  [MT24]: 'Invalid confirmation number format. Please check and try again.',
  [MT25]: 'Last name does not match the booking. Please check and try again.',
  [MT26]: 'Booking not found. Please check your confirmation number and try again.',
  [MT27]: 'An error occurred while looking up your booking. Please try again.',
};

const failed = (errorCode: LookupErrorCode, errorMessage: string): BookingLookupResult => ({ success: false, errorCode, errorMessage });

/** Checks whether a confirmation code and a last name open a booking, and finds the airline's own code for it. */
@Injectable({ providedIn: 'root' })
export class BookingLookupService {
  private readonly api = inject(MyTripsApiService);

  /** Never fails. If there is no booking, the result contains the reason. */
  lookupBooking(recordLocator: string, lastName: string): Observable<BookingLookupResult> {
    return this.api.lookupBooking(recordLocator, lastName).pipe(
      map(({ data, errors }) => {
        const found = data?.lookupBooking?.booking?.recordLocator;
        if (errors && !found) return failed(MT0, TEXTS[MT0]);
        return found ? ({ success: true, recordLocator: found } as const) : failed(MT26, 'Booking not found');
      }),
      catchError((failure: unknown) => {
        const { code, message } = errorEntryOf(failure);
        const known = [MT24, MT25, MT26, MT27].find((each) => each === code);
        return of(known ? failed(known, message || TEXTS[known]) : failed(MT0, TEXTS[MT0]));
      }),
    );
  }
}
