import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { catchError, defer, from, map, of, switchMap, tap } from 'rxjs';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { errorCodeOf } from '../../core/api/failure';
import type { CommitResult } from '../../core/booking/booking-commit-service';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { commitFailureOf, refuseDuplicate, wasRefusalTold } from '../../core/booking/commit-failure';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { PendingCommit } from '../../core/booking/pending-commit';
import { ApiErrorCode } from '../../core/model/api-errors';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { MobileCancelRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { AfterChange } from '../../core/booking/after-change';
import { UNCONFIRMED } from '../../booking/free-commit/free-commit';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { keepCanceledFlights } from './canceled-flights';

export const NOT_CANCELED = 'Unable to cancel your flight at this time.';

/** Commits the removal of flights from the session's booking, and opens the page that confirms it. */
@Injectable({ providedIn: 'root' })
export class CancellationCommit {
  private readonly commits = inject(BookingCommitService);
  private readonly resets = inject(BookingResetService);
  private readonly pending = inject(PendingCommit);
  private readonly committed = inject(CommittedBooking);
  private readonly afterChange = inject(AfterChange);
  private readonly events = inject(PurchaseEvents);
  private readonly cars = inject(TravelCommerceService);
  private readonly notifications = inject(NotificationService);
  private readonly errors = inject(ErrorService);
  private readonly navigation = inject(NavController);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly store = inject(StoreService);

  /**
   * `before` is the committed booking. Emits whether another page has opened. If the airline refuses, the traveller is told and the flights
   * stay booked.
   */
  commit(before: Booking): Observable<boolean> {
    return defer(() => {
      const redisKey = this.commits.generateCommitRedisKey(Date.now());
      const sending = () => this.pending.keep({ redisKey, recordLocator: before.recordLocator, isCancellation: true });
      return this.follow(this.commits.commitBookingAndWaitUntilProcessed([], { sendReferral: false, redisKey, sending }), before);
    });
  }

  /**
   * Finds out about a cancellation that a reload has interrupted, before the traveller can cancel more flights. Emits whether another page
   * has opened, which is false if there was no such cancellation or the airline has refused it.
   */
  learn(before: Booking): Observable<boolean> {
    return defer(() => {
      const { sent } = this.pending;
      return sent?.isCancellation ? this.follow(this.commits.learnOutcome(sent.redisKey), before) : of(false);
    });
  }

  private follow(outcome$: Observable<CommitResult>, before: Booking): Observable<boolean> {
    const changed = this.store.snapshot().booking ?? before;
    const { dollars, points } = amountsDue(changed, before);
    const journeys = before.journeys.filter(({ journeyKey }) => !changed.journeys.some((kept) => kept.journeyKey === journeyKey));
    const canceled = { journeys, givesBack: dollars < 0 || points < 0 };
    return outcome$.pipe(
      map(refuseDuplicate),
      map(({ booking }) => () => {
        keepCanceledFlights(canceled);
        return from(this.finish(before, booking ?? changed, journeys));
      }),
      catchError((failure: unknown) => of(() => this.tellOf(failure, before))),
      tap(() => this.pending.forget()),
      switchMap((goOn) => goOn()),
    );
  }

  /** The flights have been cancelled, so from here on nothing may look like a failure. */
  private async finish(before: Booking, after: Booking, [journey, ...others]: Journey[]): Promise<boolean> {
    const recordLocator = before.recordLocator ?? '';
    this.committed.keep(recordLocator, after);
    void this.events.sendCancellationEvent(after, before, { selectedPaymentMethod: 'REFUND' });
    this.afterChange.follow(before, after);
    this.cars.clearOrderData().subscribe();
    this.tell('Your Flight has been successfully canceled.', NotificationType.Success);
    // After a reload, `before` may already lack the cancelled flights. It is then unknown which ones they were.
    if (!journey) return this.showTrip(before);
    const path = [MobileCancelRoutes.Success, recordLocator, ...(!others.length ? [journey.journeyKey] : [])];
    const hasLeft = await this.navigation.navigateRoot(path, { replaceUrl: true }).catch((error: unknown) => {
      this.errors.processError(error);
      return false;
    });
    return hasLeft || this.showTrip(before);
  }

  /** With a booking in hand, opening the trip would ask whether to discard it. */
  private async showTrip(booking: Booking) {
    await this.resets.letGo();
    return this.openTrip(tripOf(booking));
  }

  private tellOf(failure: unknown, before: Booking): Observable<boolean> {
    if (commitFailureOf(failure) === 'unknown') {
      void this.notifications.showSticky(UNCONFIRMED, { type: NotificationType.Warning });
      // The airline may still be working on the session.
      this.resets.forget();
      return from(this.openTrip(tripOf(before)));
    }
    if (errorCodeOf(failure) === ApiErrorCode.PassesNotRevoked) {
      const text = 'There was an error with this cancellation. Please chat with customer service for help.';
      void this.notifications.showSticky(text, { type: NotificationType.Error });
    } else if (!wasRefusalTold(failure)) this.tell(NOT_CANCELED, NotificationType.Error);
    return of(false);
  }

  private tell(text: string, type: NotificationType) {
    void this.notifications.showNotification(text, { type });
  }
}

const tripOf = ({ recordLocator, passengers }: Booking) => ({
  recordLocator: recordLocator ?? '',
  lastName: passengers[0]?.value.name?.last ?? '',
});
