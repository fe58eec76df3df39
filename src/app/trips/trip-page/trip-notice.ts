import { inject, Injectable } from '@angular/core';
import type { ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';

/**
 * Shows what went wrong with a trip, and removes the message when the traveller tries again. Otherwise it would stay above the next page,
 * although it is no longer true.
 */
@Injectable({ providedIn: 'root' })
export class TripNotice {
  private readonly notifications = inject(NotificationService);
  private told?: Promise<ToastReference>;

  tell(text: string) {
    this.told = this.notifications.showSticky(text, { type: NotificationType.Error });
  }

  async takeBack() {
    const toast = await this.told;
    this.told = undefined;
    if (toast) this.notifications.dismiss(toast);
  }
}
