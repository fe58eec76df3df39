import { inject, Injectable } from '@angular/core';
import { CartEvents } from '../../core/analytics/cart/cart-events';
import type { Booking } from '../../core/model/booking/booking';
import { AlertButtonRole } from '../../ui/modal/alert-button';
import { AlertService } from '../../ui/modal/alert-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { ModalService } from '../../ui/modal/modal-service';

/** Takes away what lies on the page of a booking that is over, and says so to analytics and to the traveller. */
@Injectable({ providedIn: 'root' })
export class ExpiryNotices {
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogService);
  private readonly alerts = inject(AlertService);
  private readonly cart = inject(CartEvents);

  constructor() {
    // The notice may be due when the network has gone.
    this.modals.modals().catch(() => undefined);
  }

  reportLostCart(booking: Booking) {
    this.cart.sendExpirationEvent(booking);
  }

  async closeEverything() {
    await this.modals.dismissAll();
    this.dialogs.closeAll();
  }

  /** Ends when the alert is there. It stays until the traveller closes it. */
  async showDidExpireAlert() {
    await this.closeEverything();
    const alert = await this.alerts.create({
      header: 'Session expired',
      message: "Your session has ended. You'll need to start over.",
      buttons: [{ text: 'Close', role: AlertButtonRole.Confirm }],
      modalName: 'sessionDidExpireAlert',
    });
    await alert.present();
  }
}
