import { inject, Injectable, Injector } from '@angular/core';
import { first, switchMap, takeUntil } from 'rxjs';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import type { TripBefore } from '../../core/booking/after-change';
import { AfterChange } from '../../core/booking/after-change';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { isCheckedIn } from '../../core/model/booking/checked-in';
import { LiftStatus } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { ErrorService } from '../../platform/errors/error-service';
import { lazily } from '../../platform/loading/lazily';
import { hasSameSeats } from '../change-flights/moved-seats';
import { TripCopies } from '../trip/trip-copies';

/** After some changes the airline revokes the boarding passes, and the guests have to check in again. */
const hasToCheckIn = ({ segments }: Journey) =>
  segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => value.liftStatus === LiftStatus.Default));

/** Brings what the device has saved of a trip, and the next trip, up to date. */
@Injectable({ providedIn: 'root' })
export class AfterTripChange extends AfterChange {
  private readonly copies = inject(TripCopies);
  private readonly savedPasses = inject(BoardingPassCacheService);
  private readonly nextTrip = inject(NextTripService, { optional: true });
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);
  private readonly injector = inject(Injector);

  /**
   * Updates the trip's copy on the device, removes saved passes that are outdated, and refreshes the next trip on the home page. `after` is
   * null if the changed booking hasn't been read yet.
   */
  follow(before: TripBefore, after: Booking | null) {
    if (before.recordLocator && after) this.copies.update(before.recordLocator, before, after);
    else if (before.recordLocator) this.copies.forget(before.recordLocator);
    for (const journey of before.journeys) {
      const { journeyKey } = journey;
      const kept = after?.journeys.find((each) => each.journeyKey === journeyKey);
      if (!kept || (isCheckedIn(before, journeyKey) && hasToCheckIn(kept))) this.savedPasses.forget(journey, before.recordLocator);
      else if (!hasSameSeats(journey, kept)) this.renewPasses(kept, after!);
    }
    this.nextTrip?.followChange(before, after);
  }

  /** Removes the pass with the old seat before it reads the new one, because no pass is better than a wrong one. */
  private renewPasses(journey: Journey, booking: Booking) {
    const { recordLocator } = booking;
    if (!this.savedPasses.savedKeyOf(journey, recordLocator ?? '')) return;
    this.savedPasses.forget(journey, recordLocator);
    this.store.bookingNullable$
      .pipe(
        // The page that confirms the change still needs the trip.
        first((held) => !held),
        switchMap(() => lazily(() => import('../../check-in/boarding-passes/boarding-pass-load'))),
        switchMap(({ BoardingPassLoad }) => this.injector.get(BoardingPassLoad).renew(booking, journey)),
        // Otherwise the pass would be saved for the next person who uses the phone.
        takeUntil(this.store.onLogOut$),
      )
      .subscribe({ error: (failure: unknown) => this.errors.processError(failure) });
  }
}
