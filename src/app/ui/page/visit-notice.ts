import { inject } from '@angular/core';
import { lastMessage } from '../../platform/notifications/last-message';
import type { NotificationOptions } from '../../platform/notifications/notification-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { pageVisits } from './page-visits';

/** Shows a notice until the traveller leaves the page that calls this. Afterwards it would cover the next one. */
export function visitNotice() {
  const notifications = inject(NotificationService);
  const { keep, close } = lastMessage();
  pageVisits().left$.subscribe(close);
  return { tell: (text: string, options: NotificationOptions) => keep(notifications.showSticky(text, options)), close };
}
