import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { catchError, defer, from, map, of, switchMap } from 'rxjs';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { AfterChange } from '../../core/booking/after-change';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { refuseDuplicate, wasRefusalTold } from '../../core/booking/commit-failure';
import { CommittedBooking } from '../../core/booking/committed-booking';
import type { ChangeEnding, ChangeMemo, SentCommit } from '../../core/booking/pending-commit';
import { changeMemo } from '../../core/booking/pending-commit';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { AdjustJourneyRoutes } from '../../core/navigation/routes';
import { onceNoCommitRuns } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { ChangeOutcome } from '../finished-change/change-outcome';
import { AdjustJourneyService } from './adjust-journey-service';
import { ChangeSettlement, isCommitOf } from './change-settlement';

/** Commits a flight change that costs nothing, and opens the page that confirms it. */
@Injectable({ providedIn: 'root' })
export class FlightChangeCommit implements ChangeEnding {
  private readonly adjusting = inject(AdjustJourneyService);
  private readonly commits = inject(BookingCommitService);
  private readonly outcome = inject(ChangeOutcome);
  private readonly committed = inject(CommittedBooking);
  private readonly afterChange = inject(AfterChange);
  private readonly settlement = inject(ChangeSettlement);
  private readonly events = inject(PurchaseEvents);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();
  private readonly navigation = inject(NavController);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly store = inject(StoreService);

  /** Emits whether another page has opened. If the airline refuses, the traveller is told and the booked flights stay. */
  commit(): Observable<boolean> {
    return defer(() => {
      if (this.store.commitUnderWay.value) return onceNoCommitRuns(this.store);
      this.message.close();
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
        catchError((failure: unknown) => of(() => this.outcome.fail(failure, change, this, (trip) => this.leave(trip)))),
        switchMap((goOn) => goOn()),
      );
    });
  }

  /** The flights have been changed, so from here on nothing may look like a failure. */
  conclude(change: ChangeMemo, after: Booking | null) {
    const { recordLocator, lastName, journeysBefore } = change;
    this.committed.keep(recordLocator, after, lastName);
    this.afterChange.follow({ recordLocator, journeys: journeysBefore }, after);
    return Promise.resolve(() => this.outcome.confirm(AdjustJourneyRoutes.Success, change, (trip) => this.leave(trip)));
  }

  /** No page confirms the change, so this also tells the airline what it has used up. */
  tellOfSuccess(sent: SentCommit) {
    this.settlement.settle(sent).subscribe();
    void this.notifications.showNotification('Reservation updated.', { type: NotificationType.Success });
  }

  /** For a paid change whose outcome is known only after the traveller has gone on. */
  settlePaid(sent: SentCommit) {
    this.settlement.settle(sent).subscribe();
    const { getBookingRequest, sold } = this.adjusting.adjustJourneyConfig() ?? {};
    if (sold && isCommitOf(sent, getBookingRequest!.recordLocator, sold)) this.adjusting.end();
  }

  tellOfRefusal(failure: unknown, { refused }: ChangeMemo) {
    this.message.tell(refused, { failure: wasRefusalTold(failure) && failure, outlivesPage: true });
  }

  /** Opens the trip, which shows its actual state, and ends the change, so that no page that was left can continue it. */
  private async leave(trip: BookingRequest): Promise<boolean> {
    const hasLeft = await this.openTrip(trip);
    if (hasLeft) this.adjusting.end();
    return hasLeft;
  }
}
