import { inject, Injectable } from '@angular/core';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { PendingCommit } from '../../core/booking/pending-commit';
import { StoreService } from '../../core/state/store-service';
import type { ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';

/** Shown when the outcome of a commit is unknown. */
export const UNCONFIRMED = "We couldn't confirm your change yet. Please check your trip before you try again.";

/** Lets travellers go on when it is unknown whether their change was made. */
@Injectable({ providedIn: 'root' })
export class UnconfirmedChange {
  private readonly notifications = inject(NotificationService);
  private readonly resets = inject(BookingResetService);
  private readonly pending = inject(PendingCommit);
  private shown?: Promise<ToastReference>;

  constructor() {
    // The next traveller would take the message for their own.
    inject(StoreService).onLogOut$.subscribe((why) => void (why !== 'refused' && this.takeBack()));
  }

  /** Tells the traveller. The app goes on asking, and tells them the outcome on whatever page they are by then. */
  leaveOpen() {
    this.tell();
    // Leaves the session as it is, because the airline may still be working on it.
    this.resets.forget();
    this.pending.leaveOpen();
  }

  tell() {
    this.shown = this.notifications.showSticky(UNCONFIRMED, { type: NotificationType.Warning });
  }

  /** Removes the message once the outcome is known. */
  async takeBack() {
    const toast = await this.shown;
    this.shown = undefined;
    if (toast) this.notifications.dismiss(toast);
  }
}
