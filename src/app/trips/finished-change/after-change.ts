import { inject, Injectable } from '@angular/core';
import { TripCopies } from '../trip/trip-copies';

/** What follows from every change of a booked trip, once the airline has it. */
@Injectable({ providedIn: 'root' })
export class AfterChange {
  private readonly copies = inject(TripCopies);

  /** Whoever looks without a network must not read what was true before. */
  follow(recordLocator: string) {
    this.copies.forget(recordLocator);
  }
}
