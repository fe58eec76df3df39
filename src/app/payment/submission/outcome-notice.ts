import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import type { ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { ErrorService } from '../../platform/errors/error-service';
import { wasTold } from '../../core/api/refusal';
import { CHECK_EXTRAS, DO_NOT_PAY_AGAIN, failureWords, TRY_AGAIN } from './failure-words';
import type { Outcome } from './payment-handler';

/** Tells the traveller once how a payment went. A booked trip tells it by its own page. */
@Injectable({ providedIn: 'root' })
export class OutcomeNotice {
  private readonly notifications = inject(NotificationService);
  private readonly errors = inject(ErrorService);
  private readonly router = inject(Router);
  private shown?: Promise<ToastReference>;

  show(outcome: Outcome, isNewBooking: boolean, context: () => Record<string, unknown>) {
    if (outcome.is === 'unknown') this.stick(DO_NOT_PAY_AGAIN, NotificationType.Warning);
    if (outcome.is !== 'refused') return;
    const told = outcome.words
      ? { words: outcome.words }
      : failureWords(outcome.code, isNewBooking, this.router.url.startsWith(MobileOnboardExperienceRoutes.Payment));
    if (!told) return;
    if ('words' in told) this.stick(told.words);
    // A reported code of the catalogue is shown with its text.
    else this.errors.processError(new Error(told.catalogued), context());
  }

  /** A check before the payment has failed. */
  tellOfStop(failure: unknown) {
    if (!wasTold(failure)) this.stick(TRY_AGAIN);
  }

  /** The cards with which they were to be bought are forgotten. */
  askToCheckExtras() {
    this.stick(CHECK_EXTRAS, NotificationType.Warning);
  }

  /** What was said of the payment before doesn't hold any more. */
  async dismiss() {
    const toast = await this.shown;
    this.shown = undefined;
    if (toast) this.notifications.dismiss(toast);
  }

  /** Stays until it is dismissed, or until the next press on Pay. */
  stick(words: string, type = NotificationType.Error) {
    this.shown = this.notifications.showSticky(words, { type });
  }
}
