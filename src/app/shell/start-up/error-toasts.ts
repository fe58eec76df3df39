import { inject } from '@angular/core';
import { ApiErrorCode, ApiErrors } from '../../core/model/api-errors';
import { SessionLife } from '../../core/session/session-life';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';

/** Tells the traveller of each failure that the catalogue has a text for. */
export function tellOfErrors() {
  const errors = inject(ErrorService);
  const notifications = inject(NotificationService);
  const life = inject(SessionLife);
  errors.initialize();
  errors.error$.subscribe(({ message }) => {
    const known = ApiErrors.ERROR_MAP[message];
    // The end of a session with a trip in it has a notice of its own.
    if (!known || (message === ApiErrorCode.SessionExpired && life.hasTrip)) return;
    // The page for seats asks at once how to go on.
    if (message === ApiErrorCode.SeatTaken) return;
    const { displayMessage, sticky, timeout } = known;
    const options = { type: NotificationType.Error, timeout };
    void (sticky ? notifications.showSticky(displayMessage, options) : notifications.showNotification(displayMessage, options));
  });
}
