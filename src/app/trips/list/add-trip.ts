/*
 * Opens the dialog for adding a trip and hands it callbacks instead of services. The dialog
 * decides when to send the request and when to report success, and only then do the notification,
 * the next trip and the caller's list follow.
 */
import { inject, Injectable } from '@angular/core';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import { NextTripService } from '../../flight-status/next-trip/next-trip-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import type { AddTripDialogData } from './add-trip-modal';
import { AddTripModal } from './add-trip-modal';

/** Lets members add a trip that was booked elsewhere to their own. */
@Injectable({ providedIn: 'root' })
export class AddTrip {
  private readonly api = inject(MyTripsApiService);
  private readonly dialogs = inject(DialogService);
  private readonly notifications = inject(NotificationService);
  private readonly nextTrip = inject(NextTripService);

  ask(currentTrips: readonly string[], whenAdded: () => void) {
    const data: AddTripDialogData = {
      currentTrips,
      // Passes the request on as it is, so a failure reaches the dialog and not this service.
      addTripRequest: (code) => this.api.addBooking(code),
      onSuccess: () => {
        // Not awaited, so the next trip and the list are refreshed without waiting for the
        // notification.
        void this.notifications.showNotification('Your trip was added successfully', { type: NotificationType.Success });
        this.nextTrip.findNextTrip();
        whenAdded();
      },
    };
    this.dialogs.open(AddTripModal, { title: 'addTripModal', data });
  }
}
