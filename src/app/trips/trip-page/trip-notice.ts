import { inject, Injectable } from '@angular/core';
import type { ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';

/** Tells what went wrong with a trip, until somebody tries again: then it may be wrong itself, above a page that has opened. */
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
