import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { ApiErrorCode } from '../../core/model/api-errors';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import type { ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { tripMessage } from '../../platform/notifications/trip-message';
import { DO_NOT_PAY_AGAIN, DO_NOT_PAY_AGAIN_ON_BOARD, failureWords, halfPaidWords, isOnBoard } from './failure-words';
import type { Outcome } from './payment-handler';

/** Tells the traveller once how a payment went. After a successful one, the next page does that. */
@Injectable({ providedIn: 'root' })
export class OutcomeNotice {
  private readonly notifications = inject(NotificationService);
  private readonly errors = inject(ErrorService);
  private readonly router = inject(Router);
  /** Closes when the traveller leaves the page. What is said about a booking stays. */
  private readonly refusal = failureMessage();
  private readonly others: Promise<ToastReference>[] = [];
  private readonly tellOfTrip = tripMessage();

  constructor() {
    // The next traveller would take the notices for their own.
    inject(StoreService).onLogOut$.subscribe((why) => void (why !== 'refused' && this.dismiss()));
  }

  show(outcome: Outcome, isNewBooking: boolean, context: () => Record<string, unknown>) {
    const { url } = this.router;
    if (outcome.is === 'unknown') this.tellOfUnknown();
    if (outcome.is !== 'refused') return;
    if (outcome.halfPaid) {
      this.errors.processError(new Error('The airline has charged only a part of the price.'), context());
      return this.stick(halfPaidWords(isNewBooking, isOnBoard(url)));
    }
    const told = outcome.words ? { words: outcome.words } : failureWords(outcome.code, isNewBooking, url);
    if (!told) return;
    // If somebody else has changed the trip, the app opens it again, and the traveller reads there why.
    if ('words' in told) return this.refusal.tell(told.words, { outlivesPage: outcome.code === ApiErrorCode.BookingChanged });
    const { catalogued } = told;
    this.refusal.tell(null, { catalogued });
    // Reporting a code of the catalogue also shows its text.
    this.errors.processError(new Error(catalogued), context());
  }

  tellOfUnknown() {
    this.stick(isOnBoard(this.router.url) ? DO_NOT_PAY_AGAIN_ON_BOARD : DO_NOT_PAY_AGAIN, NotificationType.Warning);
  }

  /** For a check that has stopped the payment before anything was charged. */
  tellOfStop(words: string, failure?: unknown) {
    this.refusal.tell(words, { failure });
  }

  /** Removes the notices about previous payments. */
  async dismiss() {
    this.dismissRefusal();
    const toasts = await Promise.all(this.others.splice(0));
    toasts.forEach((toast) => this.notifications.dismiss(toast));
  }

  /** Removes the notice that the last payment was refused, but none about what is booked. */
  dismissRefusal() {
    this.refusal.close();
  }

  /** Stays until it is dismissed, or until the next press on Pay. */
  stick(words: string, type = NotificationType.Error) {
    this.others.push(this.notifications.showSticky(words, { type }));
  }

  /** For what is missing from a booked trip. Also closes when the next trip is sold. */
  warnAboutTrip(words: string) {
    this.others.push(this.tellOfTrip(words, NotificationType.Warning));
  }
}
