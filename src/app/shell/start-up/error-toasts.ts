import { inject } from '@angular/core';
import { ApiErrors } from '../../core/model/api-errors';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';

/** Tells the traveller of each failure that the catalogue has a text for. */
export function tellOfErrors() {
  const errors = inject(ErrorService);
  const notifications = inject(NotificationService);
  errors.initialize();
  errors.error$.subscribe(({ message }) => {
    const known = ApiErrors.ERROR_MAP[message];
    if (!known) return;
    const { displayMessage, sticky, timeout } = known;
    const options = { type: NotificationType.Error, timeout };
    void (sticky ? notifications.showSticky(displayMessage, options) : notifications.showNotification(displayMessage, options));
  });
}
