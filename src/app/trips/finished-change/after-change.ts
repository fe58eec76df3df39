import { inject, Injectable } from '@angular/core';
import type { Booking } from '../../core/model/booking/booking';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { TripCopies } from '../trip/trip-copies';

/** What follows from every change of a booked trip, once the airline has it. */
@Injectable({ providedIn: 'root' })
export class AfterChange {
  private readonly copies = inject(TripCopies);
  private readonly nextTrip = inject(NextTripService, { optional: true });

  /** Neither a copy on the device nor home may tell what was true before. The changed booking may not have been read yet. */
  follow(before: Booking, after: Booking | null) {
    if (before.recordLocator) this.copies.forget(before.recordLocator);
    this.nextTrip?.followChange(before, after);
  }
}
