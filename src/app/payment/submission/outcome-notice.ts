import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { StoreService } from '../../core/state/store-service';
import { CatalogueMessages } from '../../platform/notifications/catalogue-messages';
import type { ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { ErrorService } from '../../platform/errors/error-service';
import { errorCodeOf } from '../../core/api/failure';
import { wasTold } from '../../core/api/refusal';
import { DO_NOT_PAY_AGAIN, DO_NOT_PAY_AGAIN_ON_BOARD, failureWords, halfPaidWords, isOnBoard, TRY_AGAIN } from './failure-words';
import type { Outcome } from './payment-handler';

/** Tells the traveller once how a payment went. After a successful one, the next page does that. */
@Injectable({ providedIn: 'root' })
export class OutcomeNotice {
  private readonly notifications = inject(NotificationService);
  private readonly catalogue = inject(CatalogueMessages);
  private readonly errors = inject(ErrorService);
  private readonly router = inject(Router);
  private readonly refusals: Promise<ToastReference>[] = [];
  private readonly others: Promise<ToastReference>[] = [];
  /** The code of the last refusal, if the catalogue's message about it may still be open. */
  private toldCode?: string;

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
    if ('words' in told) return this.refuse(told.words);
    this.toldCode = told.catalogued;
    // Reporting a code of the catalogue also shows its text.
    this.errors.processError(new Error(told.catalogued), context());
  }

  tellOfUnknown() {
    this.stick(isOnBoard(this.router.url) ? DO_NOT_PAY_AGAIN_ON_BOARD : DO_NOT_PAY_AGAIN, NotificationType.Warning);
  }

  /** For a check that failed before the payment. */
  tellOfStop(failure: unknown) {
    if (wasTold(failure)) this.toldCode = errorCodeOf(failure);
    else this.refuse(TRY_AGAIN);
  }

  /** Removes the notices about previous payments. */
  async dismiss() {
    await Promise.all([this.dismissRefusal(), this.close(this.others)]);
  }

  /** Removes the notice that the last payment was refused, but none about what is booked. */
  dismissRefusal() {
    if (this.toldCode) this.catalogue.close(this.toldCode);
    this.toldCode = undefined;
    return this.close(this.refusals);
  }

  /** Stays until it is dismissed, or until the next press on Pay. */
  stick(words: string, type = NotificationType.Error) {
    this.others.push(this.notifications.showSticky(words, { type }));
  }

  private refuse(words: string) {
    this.refusals.push(this.notifications.showSticky(words, { type: NotificationType.Error }));
  }

  private async close(notices: Promise<ToastReference>[]) {
    const toasts = await Promise.all(notices.splice(0));
    toasts.forEach((toast) => this.notifications.dismiss(toast));
  }
}
