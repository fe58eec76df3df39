import { inject, Injectable, Injector } from '@angular/core';
import { counted } from '../../core/model/wording';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { TimerService, TimerType } from '../../core/session/timer-service';
import { StoreService } from '../../core/state/store-service';
import { lazily } from '../../platform/loading/lazily';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';

/** When the toast appears on the pages before payment. */
const MINUTES_FOR_TOAST = 5;

/** Warns travellers before the time to buy their trip runs out. */
@Injectable({ providedIn: 'root' })
export class TimeToBuy {
  private readonly timers = inject(TimerService);
  private readonly payment = inject(PaymentTimerService);
  private readonly store = inject(StoreService);
  private readonly notifications = inject(NotificationService);
  private readonly injector = inject(Injector);

  follow() {
    this.timers.getMinutesLeft(TimerType.BookingTimer).subscribe((minutes) => this.tell(minutes));
  }

  private tell(minutes: number) {
    // While the payment is under way, there is nothing left to do in time.
    if (!this.store.inProtectedFlow || this.store.commitUnderWay.value) return;
    // Somebody who changes a booked trip has no cart.
    const what = this.store.bookingSubject.value?.recordLocator ? 'session' : 'cart';
    const text = `Your ${what} expires in ${counted(minutes, 'minute')}`;
    // The payment pages show the time, so only screen readers need to hear of it.
    if (this.payment.isCounting) void this.announce(text).catch(() => undefined);
    else if (minutes === MINUTES_FOR_TOAST)
      void this.notifications.showNotification(text, { type: NotificationType.Info, timeout: 10_000 });
  }

  private async announce(text: string) {
    const { LiveAnnouncer } = await lazily(() => import('../../ui/buttons/announcer'));
    await this.injector.get(LiveAnnouncer).announce(text, 'polite');
  }
}
