import { inject } from '@angular/core';
import { distinctUntilChanged, filter, map, skip, take } from 'rxjs';
import { journeyKeysOf } from '../../core/model/booking/booking-keys';
import { StoreService } from '../../core/state/store-service';
import type { ToastReference } from './notification-service';
import { NotificationService, NotificationType } from './notification-service';

/**
 * Returns a function that shows a message about the traveller's last trip. It stays until they dismiss it or the next trip is sold, which
 * may have the same flights.
 */
export function tripMessage() {
  const notifications = inject(NotificationService);
  const nextSold$ = inject(StoreService).bookingNullable$.pipe(
    map((booking) => (booking?.recordLocator ? '' : journeyKeysOf(booking))),
    distinctUntilChanged(),
    skip(1),
    filter(Boolean),
    take(1),
  );
  return (text: string, type = NotificationType.Error): Promise<ToastReference> => {
    const shown = notifications.showSticky(text, { type });
    nextSold$.subscribe(() => void shown.then((toast) => notifications.dismiss(toast)));
    return shown;
  };
}
