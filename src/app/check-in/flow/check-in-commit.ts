import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { AfterChange } from '../../core/booking/after-change';
import { wasRefusalTold } from '../../core/booking/commit-failure';
import type { ChangeEnding, ChangeMemo } from '../../core/booking/pending-commit';
import { PendingCommit } from '../../core/booking/pending-commit';
import type { Booking } from '../../core/model/booking/booking';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { LateCheckIn } from './late-check-in';
import { MSG_SAVED_ONLY } from './unable-to-check-in';

/** Continues a check-in that was cut off by a reload during the commit that comes first. */
@Injectable({ providedIn: 'root' })
export class CheckInCommit implements ChangeEnding {
  private readonly checkIn = inject(LateCheckIn);
  private readonly pending = inject(PendingCommit);
  private readonly afterChange = inject(AfterChange);
  private readonly router = inject(Router);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();

  conclude({ recordLocator, journeysBefore }: ChangeMemo, after: Booking | null) {
    const { url } = this.pending.last ?? this.router;
    this.afterChange.follow({ recordLocator, journeys: journeysBefore }, after);
    this.pending.forget();
    return Promise.resolve(() => this.checkIn.checkInPaid(after, url));
  }

  tellOfSuccess() {
    void this.notifications.showSticky(MSG_SAVED_ONLY, { type: NotificationType.Warning });
  }

  tellOfRefusal(failure: unknown, { refused }: ChangeMemo) {
    this.message.tell(refused, { failure: wasRefusalTold(failure) && failure, outlivesPage: true });
  }
}
