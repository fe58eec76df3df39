import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { catchError, defer, from, map, of, switchMap } from 'rxjs';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { commitFailureOf, refuseDuplicate, wasRefusalTold } from '../../core/booking/commit-failure';
import { CommittedBooking } from '../../core/booking/committed-booking';
import type { ChangeEnding, ChangeMemo } from '../../core/booking/pending-commit';
import { changeMemo, PendingCommit } from '../../core/booking/pending-commit';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { onceNoCommitRuns } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { AfterChange } from '../../core/booking/after-change';
import { UNCONFIRMED } from '../../booking/free-commit/free-commit';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { AdjustJourneyService } from './adjust-journey-service';

/** Commits a flight change that costs nothing, and opens the page that confirms it. */
@Injectable({ providedIn: 'root' })
export class FlightChangeCommit implements ChangeEnding {
  private readonly adjusting = inject(AdjustJourneyService);
  private readonly commits = inject(BookingCommitService);
  private readonly pending = inject(PendingCommit);
  private readonly resets = inject(BookingResetService);
  private readonly committed = inject(CommittedBooking);
  private readonly afterChange = inject(AfterChange);
  private readonly events = inject(PurchaseEvents);
  private readonly notifications = inject(NotificationService);
  private readonly errors = inject(ErrorService);
  private readonly navigation = inject(NavController);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly store = inject(StoreService);

  /** Emits whether another page has opened. If the airline refuses, the traveller is told and the booked flights stay. */
  commit(): Observable<boolean> {
    return defer(() => {
      if (this.store.commitUnderWay.value) return onceNoCommitRuns(this.store);
      const before = this.adjusting.committedBooking()!;
      const changed = this.store.snapshot().booking ?? before;
      const due = amountsDue(changed, before);
      // A refused payment that is still in the session makes the change look free, but would be charged by this commit.
      if (due.dollars > 0 || due.points > 0) {
        return from(this.navigation.navigateForward(AdjustJourneyRoutes.Payment, { queryParams: { flow: Flows.AdjustJourney } }));
      }
      const change = changeMemo('flightChange', before, 'Unable to adjust journey.');
      return this.commits.commitBookingAndWaitUntilProcessed([], { sendReferral: false, remember: change }).pipe(
        map(refuseDuplicate),
        map(({ booking = changed }) => async () => {
          void this.events.sendCancellationEvent(booking, before);
          const leadOn = await this.conclude(change, booking);
          return leadOn();
        }),
        catchError((failure: unknown) => of(() => this.tellOf(failure, change))),
        switchMap((goOn) => goOn()),
      );
    });
  }

  /** The flights have been changed, so from here on nothing may look like a failure. */
  conclude({ recordLocator, lastName, journeysBefore }: ChangeMemo, after: Booking | null) {
    this.committed.keep(recordLocator, after, lastName);
    this.afterChange.follow({ recordLocator, journeys: journeysBefore }, after);
    return Promise.resolve(async () => {
      const hasLeft = await this.navigation.navigateRoot(AdjustJourneyRoutes.Success, { replaceUrl: true }).catch((error: unknown) => {
        this.errors.processError(error);
        return false;
      });
      this.pending.forget();
      if (hasLeft) return true;
      // With a booking in hand, opening the trip would ask whether to discard it.
      await this.resets.letGo();
      return this.leave({ recordLocator, lastName });
    });
  }

  tellOfRefusal(failure: unknown, { refused }: ChangeMemo) {
    if (!wasRefusalTold(failure)) void this.notifications.showNotification(refused, { type: NotificationType.Error });
  }

  /** Opens the trip, which shows its actual state, and ends the change, so that no page that was left can continue it. */
  private async leave(trip: BookingRequest): Promise<boolean> {
    const hasLeft = await this.openTrip(trip);
    if (hasLeft) this.adjusting.end();
    return hasLeft;
  }

  private async tellOf(failure: unknown, change: ChangeMemo): Promise<boolean> {
    if (commitFailureOf(failure) === 'unknown') {
      void this.notifications.showSticky(UNCONFIRMED, { type: NotificationType.Warning });
      // The airline may still be working on the session.
      this.resets.forget();
      return this.leave({ recordLocator: change.recordLocator, lastName: change.lastName });
    }
    this.pending.forget();
    this.tellOfRefusal(failure, change);
    return false;
  }
}
