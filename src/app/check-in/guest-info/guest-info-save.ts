import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { concat, defer, last, map, of, tap } from 'rxjs';
import { AfterChange } from '../../core/booking/after-change';
import { BookingDataService, requestOf, wholeBookingOf } from '../../core/booking/booking-data-service';
import { PassengerService } from '../../core/guests/passenger-service';
import type { Booking } from '../../core/model/booking/booking';
import { CheckInTripInHand } from '../flow/check-in-trip';
import type { GuestInfo } from './guest-info';
import { changesOf } from './guest-info';

export interface SavedGuestInfo {
  booking: Booking;
  /** How many guests changed their email address or phone number. */
  emails: number;
  phones: number;
}

/** Saves the guests' changes one after another, and reads the booking again. */
@Injectable({ providedIn: 'root' })
export class GuestInfoSave {
  private readonly guests = inject(PassengerService);
  private readonly bookings = inject(BookingDataService);
  private readonly trip = inject(CheckInTripInHand);
  private readonly afterChange = inject(AfterChange);

  save(booking: Booking, guests: readonly GuestInfo[]): Observable<SavedGuestInfo> {
    return defer(() => {
      const request = requestOf(booking);
      const changes = guests.map(changesOf);
      for (const { sent, group } of guests) sent.push(group.getRawValue());
      const writes = changes.flatMap(({ details, contact }, i) => [
        ...(details ? [this.guests.addPassengerDetails(details).pipe(tap(() => !i && details.lastName && rename(details.lastName)))] : []),
        ...(contact ? [this.guests.upsertPassengerAddress({ ...contact, recordLocator: request.recordLocator })] : []),
      ]);
      // The old name no longer opens the booking after this.
      const rename = (lastName: string) => {
        request.lastName = lastName;
        this.trip.rename(lastName);
      };
      const read$ = defer(() => this.bookings.retrieveBooking(request)).pipe(map(wholeBookingOf));
      const saved$ = writes.length ? concat(...(writes as Observable<unknown>[]), read$).pipe(last()) : of(booking);
      return saved$.pipe(
        // Otherwise home would open the trip by the old name.
        tap((saved) => request.lastName !== requestOf(booking).lastName && this.afterChange.follow(booking, saved as Booking)),
        map((saved) => ({
          booking: saved as Booking,
          emails: changes.filter(({ changesEmail }) => changesEmail).length,
          phones: changes.filter(({ changesPhone }) => changesPhone).length,
        })),
      );
    });
  }
}
