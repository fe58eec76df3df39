/*
 * Commits the session's booking without the removed flights and settles what follows. `commit`
 * compares that booking with the committed one and puts the result into a memo that is remembered
 * along with the commit. Success and failure each become a function that runs only after the error
 * handling: success leads to `conclude`, failure to `ChangeOutcome`, which receives this object
 * and so has its endings at hand. `conclude` works from the memo and the new booking alone, so
 * whatever an ending needs has to be in the memo.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, switchMap } from 'rxjs';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { errorCodeOf } from '../../core/api/failure';
import { AfterChange } from '../../core/booking/after-change';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { refuseDuplicate, wasRefusalTold } from '../../core/booking/commit-failure';
import type { GivenBackAmount } from '../../core/booking/committed-booking';
import { CommittedBooking } from '../../core/booking/committed-booking';
import type { ChangeEnding, ChangeMemo } from '../../core/booking/pending-commit';
import { changeMemo } from '../../core/booking/pending-commit';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Booking } from '../../core/model/booking/booking';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { MobileCancelRoutes } from '../../core/navigation/routes';
import { onceNoCommitRuns } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { ChangeOutcome } from '../finished-change/change-outcome';

/**
 * Travels in the memo as its `refused` text, which `tellOfRefusal` shows unless the failure has a
 * text of its own.
 */
export const NOT_CANCELED = 'Unable to cancel your flight at this time.';

/** Commits the removal of flights from the session's booking, and opens the page that confirms it. */
@Injectable({ providedIn: 'root' })
export class CancellationCommit implements ChangeEnding {
  private readonly commits = inject(BookingCommitService);
  private readonly outcome = inject(ChangeOutcome);
  private readonly committed = inject(CommittedBooking);
  private readonly afterChange = inject(AfterChange);
  private readonly events = inject(PurchaseEvents);
  private readonly cars = inject(TravelCommerceService);
  private readonly notifications = inject(NotificationService);
  /**
   * One handle for the life of the service, so a new attempt can close the message that an earlier
   * one left open.
   */
  private readonly message = failureMessage();
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly store = inject(StoreService);

  /**
   * `before` is the committed booking. Emits whether another page has opened. If the airline refuses, the traveller is told and the flights
   * stay booked. With `isPaidLater`, the flights that stay may be unpaid. `givenBack` is what the traveller was promised.
   */
  commit(
    before: Booking,
    { isPaidLater = false, givenBack }: { isPaidLater?: boolean; givenBack?: GivenBackAmount[] } = {},
  ): Observable<boolean> {
    // Deferred, so the store is read when somebody subscribes and not when the observable is made.
    return defer(() => {
      // While a commit is under way no second one starts, since it could send the same change
      // twice.
      if (this.store.commitUnderWay.value) return onceNoCommitRuns(this.store);
      this.message.close();
      // Without a booking in the session the committed one is compared with itself, and no flight
      // counts as removed.
      const changed = this.store.snapshot().booking ?? before;
      const { dollars, points } = amountsDue(changed, before);
      // Flights are matched by key: if A and B were booked and the session still has B, then A was
      // cancelled.
      const journeys = before.journeys.filter(({ journeyKey }) => !changed.journeys.some((kept) => kept.journeyKey === journeyKey));
      // An amount due below zero goes back to the traveller: -120 becomes 120 given back, while 30
      // still to pay becomes 0.
      const canceled = { journeys, dollars: Math.max(-dollars, 0), points: Math.max(-points, 0), givenBack };
      const change = { ...changeMemo('cancellation', before, NOT_CANCELED, canceled), isPaidLater };
      return this.commits.commitBookingAndWaitUntilProcessed([], { sendReferral: false, remember: change }).pipe(
        map(refuseDuplicate),
        map(({ booking = changed }) => async () => {
          // Not awaited, so the confirmation doesn't wait for analytics.
          void this.events.sendCancellationEvent(booking, before, { selectedPaymentMethod: 'REFUND' });
          // Everything is kept before `leadOn` opens the page, which can then rely on it.
          const leadOn = await this.conclude(change, booking);
          return leadOn();
        }),
        catchError((failure: unknown) => of(() => this.outcome.fail(failure, change, this, this.openTrip))),
        switchMap((goOn) => goOn()),
      );
    });
  }

  /** The flights have been cancelled, so from here on nothing may look like a failure. */
  conclude(change: ChangeMemo, after: Booking | null) {
    // A memo without cancelled flights counts as one that gives nothing back.
    const { recordLocator, lastName, journeysBefore, canceled = { journeys: [], dollars: 0, points: 0 } } = change;
    this.committed.keep(recordLocator, after, lastName);
    this.committed.keepCanceled(canceled);
    this.afterChange.follow({ recordLocator, journeys: journeysBefore }, after);
    this.cars.clearOrderData().subscribe();
    this.tellOfSuccess();
    // The path names a flight only if it is the sole one: one cancelled flight adds its key after
    // the record locator, two or none add nothing.
    const [journey, ...others] = canceled.journeys;
    const path = [MobileCancelRoutes.Success, recordLocator, ...(journey && !others.length ? [journey.journeyKey] : [])];
    // Resolves to a function rather than to the navigation itself, so the caller decides when the
    // page opens.
    return Promise.resolve(() => this.outcome.confirm(path, change, this.openTrip));
  }

  tellOfSuccess() {
    void this.notifications.showNotification('Your Flight has been successfully canceled.', { type: NotificationType.Success });
  }

  tellOfRefusal(failure: unknown, { refused }: ChangeMemo) {
    const needsHelp = errorCodeOf(failure) === ApiErrorCode.PassesNotRevoked;
    const text = needsHelp ? 'There was an error with this cancellation. Please chat with customer service for help.' : refused;
    // The failure is passed on only if `wasRefusalTold` holds for it and the text isn't the one
    // about boarding passes; else `failure` is false. The message has to survive a change of page.
    this.message.tell(text, { failure: !needsHelp && wasRefusalTold(failure) && failure, outlivesPage: true });
  }
}
