/*
 * Unchecks all guests of one flight after they confirm, in two steps: it reads the booking again
 * and sends the request only if the flight hasn't changed since the dialog opened. The saved
 * passes are dropped once the airline has answered or may have acted, and kept if the request
 * surely failed. AfterChange then follows up on the booking. News of a changed flight goes to
 * ManageTripService and closes the dialog without a result.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, finalize, switchMap } from 'rxjs';
import { UNCONFIRMED } from '../../../booking/free-commit/unconfirmed-change';
import { CheckInDataAccessService } from '../../../check-in/flow/check-in-data-access-service';
import { BoardingPassCacheService } from '../../../check-in/saved-passes/boarding-pass-cache-service';
import { isOutcomeUnknown } from '../../../core/api/failure';
import { AfterChange } from '../../../core/booking/after-change';
import { BookingDataService } from '../../../core/booking/booking-data-service';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ManageTripService } from '../manage-trip-service';
import { newsOfTrip } from '../news-of-trip';

/**
 * Told only if the guests still count as checked in: the booking couldn't be read, or the request
 * failed with a known outcome.
 */
const NOT_UNCHECKED = 'Unable to uncheck you from this flight at this time.';

/**
 * Asks for confirmation before all guests of a flight lose their boarding passes. It closes with `true` once they have been unchecked, or
 * may have been because the answer was lost.
 */
@Component({
  selector: 'app-uncheck-passengers-modal',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Uncheck All Guests?">
      <p>
        To update this flight, all guests on it have to be unchecked. Their boarding passes are no longer valid then. Please check in again
        before you travel.
      </p>
      <button type="button" sharedModalAction sharedButtonsPrimary [sharedButtonsLoading]="isBusy()" (click)="onConfirm()">Uncheck</button>
      <button type="button" sharedModalAction sharedButtonsSecondary [disabled]="isBusy()" (click)="dialog.close()">Stay Checked In</button>
    </shared-modal>
  `,
})
export class UncheckPassengersModal {
  /**
   * The key of the journey as it was when the dialog opened. A new time for the flight can make it
   * out of date.
   */
  private readonly journeyKey = inject<string>(DIALOG_DATA);
  /**
   * Closing without a value means that nobody was unchecked, be it by choice or because the flight
   * has changed.
   */
  protected readonly dialog = inject<DialogRef<true>>(DialogRef);
  private readonly manage = inject(ManageTripService);
  /** The page may read a newer one behind the dialog. */
  private readonly trip = this.manage.trip();
  private readonly bookings = inject(BookingDataService);
  private readonly api = inject(CheckInDataAccessService);
  private readonly passes = inject(BoardingPassCacheService);
  private readonly afterChange = inject(AfterChange);
  private readonly notifications = inject(NotificationService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly message = failureMessage(this.destroyRef);

  /**
   * Disables the buttons during a request and also makes onConfirm ignore a second click.
   */
  protected readonly isBusy = signal(false);

  protected onConfirm() {
    if (!this.trip?.recordLocator || this.isBusy()) return;
    const { booking, recordLocator, retrieveBookingRequest } = this.trip;
    this.isBusy.set(true);
    this.message.close();
    // Takes the keys of all passengers in the booking, because the flight can only be updated once
    // nobody on it is checked in.
    const guests = booking.passengers.map(({ value }) => value.passengerKey);
    const journey = booking.journeys.find(({ journeyKey }) => journeyKey === this.journeyKey);
    // Does nothing if the key matches no journey of the trip. It must not run after a known
    // failure, because the passes are then still valid.
    const forgetPasses = () => journey && this.passes.forget(journey, booking.recordLocator);
    this.bookings
      .readCommitted(retrieveBookingRequest)
      .pipe(
        // Nothing was sent, so the passes are still valid.
        catchError((failure: unknown) => {
          // This stands before the switchMap, so it catches only a failed read. A failure of
          // unCheckin passes it by and reaches the error handler of the subscription.
          this.message.tell(NOT_UNCHECKED, { failure });
          // Completes without a value, so neither handler below runs and the dialog stays open for
          // another try.
          return EMPTY;
        }),
        switchMap((now) => {
          // Compares the trip that the guests saw with the booking as it is now. Without news, the
          // key is still good and the request can be sent.
          const news = newsOfTrip(booking, now);
          if (!news) return this.api.unCheckin(recordLocator, [this.journeyKey], guests);
          // After a new time, the airline no longer knows the flight by this key.
          this.manage.showNews(news);
          this.dialog.close();
          return EMPTY;
        }),
        finalize(() => this.isBusy.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => {
          forgetPasses();
          // The answer of unCheckin isn't used, so the same booking stands for the state before
          // and after.
          this.afterChange.follow(booking, booking);
          void this.notifications.showNotification('You have been unchecked from this flight.', { type: NotificationType.Info });
          this.dialog.close(true);
        },
        error: (failure: unknown) => {
          // The request may have reached the airline although no answer came back. The passes may
          // then be void, so this goes the way of a success, except that the message asks guests
          // to check their trip.
          if (isOutcomeUnknown(failure)) {
            forgetPasses();
            void this.notifications.showSticky(UNCONFIRMED, { type: NotificationType.Warning });
            this.afterChange.follow(booking, booking);
            return this.dialog.close(true);
          }
          // The request is known to have failed, so the passes stay and the dialog remains open
          // for another try.
          this.message.tell(NOT_UNCHECKED, { failure });
        },
      });
  }
}
