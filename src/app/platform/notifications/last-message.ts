import { inject } from '@angular/core';
import type { ToastReference } from './notification-service';
import { NotificationService } from './notification-service';

export interface LastMessage {
  /** Remembers a message that has just been shown. */
  readonly keep: (message: Promise<ToastReference>) => void;
  /** Closes it, if it is still open. */
  readonly close: () => void;
}

/**
 * For an error that stays until it is dismissed. The next attempt closes it, because it is no longer true, but leaves all other messages
 * open. Call it while a form, a page or a service is being created.
 */
export function lastMessage(): LastMessage {
  const notifications = inject(NotificationService);
  let last: Promise<ToastReference> | undefined;
  return {
    keep: (message) => {
      last = message;
    },
    close: () => {
      void last?.then((toast) => notifications.dismiss(toast));
      last = undefined;
    },
  };
}
