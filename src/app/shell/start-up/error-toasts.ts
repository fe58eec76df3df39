import { inject } from '@angular/core';
import { ApiErrorCode, ApiErrors } from '../../core/model/api-errors';
import { SessionLife } from '../../core/session/session-life';
import { ErrorService } from '../../platform/errors/error-service';
import { CatalogueMessages } from '../../platform/notifications/catalogue-messages';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';

/** Shows the traveller each failure that has a text in the catalogue. */
export function tellOfErrors() {
  const errors = inject(ErrorService);
  const notifications = inject(NotificationService);
  const messages = inject(CatalogueMessages);
  const life = inject(SessionLife);
  errors.initialize();
  errors.error$.subscribe(({ message }) => {
    const known = ApiErrors.ERROR_MAP[message];
    // The end of a session with a trip has its own notice.
    if (!known || (message === ApiErrorCode.SessionExpired && life.hasTrip)) return;
    // The seats page asks the traveller at once how to continue.
    if (message === ApiErrorCode.SeatTaken) return;
    const { displayMessage, sticky, timeout } = known;
    const options = { type: NotificationType.Error, timeout };
    messages.add(
      message,
      sticky ? notifications.showSticky(displayMessage, options) : notifications.showNotification(displayMessage, options),
    );
  });
}
