import type { DialogRef } from '@angular/cdk/dialog';
import type { Type } from '@angular/core';
import { inject, Injector } from '@angular/core';
import { ErrorService } from '../../platform/errors/error-service';
import { firstUse } from '../../platform/loading/first-use';
import { lazily } from '../../platform/loading/lazily';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import type { DialogSettings } from './dialog-service';
import { DialogService } from './dialog-service';

/**
 * Opens dialogs whose code is loaded after the page: while the traveller reads, or at the latest when the dialog is opened. The dialogs use
 * the caller's injector. While one is loading, further presses do nothing.
 */
export function lateDialogs<Name extends string>(loads: Record<Name, () => Promise<Type<unknown>>>) {
  const [dialogs, injector] = [inject(DialogService), inject(Injector)];
  const [errors, notifications] = [inject(ErrorService), inject(NotificationService)];
  let isOpening = false;
  const all = Object.values<() => Promise<Type<unknown>>>(loads);
  void firstUse.then(() => Promise.all(all.map((load) => load()))).catch(() => undefined);
  return async <Result>(name: Name, settings: DialogSettings<unknown, Result, unknown>): Promise<DialogRef<Result> | undefined> => {
    if (isOpening) return undefined;
    isOpening = true;
    try {
      return dialogs.open<Result>(await lazily(loads[name]), { injector, ...settings });
    } catch (error) {
      errors.processError(error);
      void notifications.showNotification('This can’t be opened right now. Please try again.', { type: NotificationType.Error });
      return undefined;
    } finally {
      isOpening = false;
    }
  };
}
