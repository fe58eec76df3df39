import { inject } from '@angular/core';
import type { NotificationOptions, ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { pageVisits } from './page-visits';

/** Returns a function that shows a notice until the traveller leaves the page that calls this. Afterwards it would cover the next one. */
export function visitNotice() {
  const notifications = inject(NotificationService);
  let notice: Promise<ToastReference> | undefined;
  pageVisits().left$.subscribe(() => void notice?.then((toast) => notifications.dismiss(toast)));
  return (text: string, options: NotificationOptions) => {
    notice = notifications.showSticky(text, options);
  };
}
