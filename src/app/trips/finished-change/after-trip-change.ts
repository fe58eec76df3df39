import { inject, Injectable } from '@angular/core';
import { isCheckedIn } from '../../check-in/flow/journey-to-check-in';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import type { TripBefore } from '../../core/booking/after-change';
import { AfterChange } from '../../core/booking/after-change';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { LiftStatus } from '../../core/model/wire-enums';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { TripCopies } from '../trip/trip-copies';

/** After some changes the airline revokes the boarding passes, and the guests have to check in again. */
const hasToCheckIn = ({ segments }: Journey) =>
  segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => value.liftStatus === LiftStatus.Default));

/** Forgets what the device has saved of a trip as it was, and brings the next trip up to date. */
@Injectable({ providedIn: 'root' })
export class AfterTripChange extends AfterChange {
  private readonly copies = inject(TripCopies);
  private readonly savedPasses = inject(BoardingPassCacheService);
  private readonly nextTrip = inject(NextTripService, { optional: true });

  /**
   * Removes outdated copies and saved passes from the device, and refreshes the next trip on the home page. `after` is null if the changed
   * booking hasn't been read yet.
   */
  follow(before: TripBefore, after: Booking | null) {
    if (before.recordLocator) this.copies.forget(before.recordLocator);
    for (const { journeyKey } of before.journeys) {
      const kept = after?.journeys.find((journey) => journey.journeyKey === journeyKey);
      if (!kept || (isCheckedIn(before, journeyKey) && hasToCheckIn(kept))) this.savedPasses.forget(journeyKey, before.recordLocator);
    }
    this.nextTrip?.followChange(before, after);
  }
}
