import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { catchError, defer, from, map, of, switchMap } from 'rxjs';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { requestOf } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { commitFailureOf, refuseDuplicate, wasRefusalTold } from '../../core/booking/commit-failure';
import { CommittedBooking } from '../../core/booking/committed-booking';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { AfterChange } from '../../core/booking/after-change';
import { UNCONFIRMED } from '../../booking/free-commit/free-commit';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { AdjustJourneyService } from './adjust-journey-service';

/** Commits a flight change that costs nothing, and opens the page that confirms it. */
@Injectable({ providedIn: 'root' })
export class FlightChangeCommit {
  private readonly adjusting = inject(AdjustJourneyService);
  private readonly commits = inject(BookingCommitService);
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
      const before = this.adjusting.committedBooking()!;
      const changed = this.store.snapshot().booking ?? before;
      // A refused payment that is still in the session makes the change look free, but would be charged by this commit.
      if (amountsDue(changed, before).dollars > 0) {
        return from(this.navigation.navigateForward(AdjustJourneyRoutes.Payment, { queryParams: { flow: Flows.AdjustJourney } }));
      }
      return this.commits.commitBookingAndWaitUntilProcessed([], { sendReferral: false }).pipe(
        map(refuseDuplicate),
        map(
          ({ booking }) =>
            () =>
              from(this.finish(before, booking ?? changed)),
        ),
        catchError((failure: unknown) => of(() => this.tellOf(failure, before))),
        switchMap((goOn) => goOn()),
      );
    });
  }

  /** The flights have been changed, so from here on nothing may look like a failure. */
  private async finish(before: Booking, after: Booking): Promise<boolean> {
    this.committed.keep(before.recordLocator ?? '', after);
    void this.events.sendCancellationEvent(after, before);
    this.afterChange.follow(before, after);
    const hasLeft = await this.navigation.navigateRoot(AdjustJourneyRoutes.Success, { replaceUrl: true }).catch((error: unknown) => {
      this.errors.processError(error);
      return false;
    });
    if (hasLeft) return true;
    // With a booking in hand, opening the trip would ask whether to discard it.
    await this.resets.letGo();
    return this.leave(before);
  }

  /** Opens the trip, which shows its actual state, and ends the change, so that no page that was left can continue it. */
  private async leave(before: Booking): Promise<boolean> {
    const hasLeft = await this.openTrip(requestOf(before));
    if (hasLeft) this.adjusting.end();
    return hasLeft;
  }

  private tellOf(failure: unknown, before: Booking): Observable<boolean> {
    if (commitFailureOf(failure) === 'unknown') {
      void this.notifications.showSticky(UNCONFIRMED, { type: NotificationType.Warning });
      // The airline may still be working on the session.
      this.resets.forget();
      return from(this.leave(before));
    }
    if (!wasRefusalTold(failure)) void this.notifications.showNotification('Unable to adjust journey.', { type: NotificationType.Error });
    return of(false);
  }
}
