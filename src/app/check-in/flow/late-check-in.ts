import { inject, Injectable, Injector } from '@angular/core';
import type { Booking } from '../../core/model/booking/booking';
import { ErrorService } from '../../platform/errors/error-service';
import { lazily } from '../../platform/loading/lazily';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { MSG_UNABLE_TO_CHECKIN } from './unable-to-check-in';

/** Checks guests in from pages that other flows share: only who checks in loads the script for it. */
@Injectable({ providedIn: 'root' })
export class LateCheckIn {
  private readonly injector = inject(Injector);
  private readonly notifications = inject(NotificationService);
  private readonly errors = inject(ErrorService);

  /** Commits what was changed, and checks the guests in. Resolves with false where the page stays: why has been told. */
  async checkIn(): Promise<boolean> {
    return (await this.service())?.checkInPassengersWithCommitCheck() ?? false;
  }

  /** The same for a booking that a payment has just committed. */
  async checkInPaid(booking: Booking | null): Promise<boolean> {
    return (await this.service())?.checkInPassengers(booking) ?? false;
  }

  private async service() {
    try {
      const { CheckInService } = await lazily(() => import('./check-in-service'));
      return this.injector.get(CheckInService);
    } catch (error) {
      this.errors.processError(error);
      void this.notifications.showSticky(MSG_UNABLE_TO_CHECKIN, { type: NotificationType.Error });
      return null;
    }
  }
}
