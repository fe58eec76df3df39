import { inject, Injectable } from '@angular/core';
import { CartEvents } from '../../core/analytics/cart/cart-events';
import type { Booking } from '../../core/model/booking/booking';
import { AlertButtonRole } from '../../ui/modal/alert-button';
import { AlertService } from '../../ui/modal/alert-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { ModalService } from '../../ui/modal/modal-service';

/** Closes everything above the page when a booking has expired, and informs analytics and the traveller. */
@Injectable({ providedIn: 'root' })
export class ExpiryNotices {
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogService);
  private readonly alerts = inject(AlertService);
  private readonly cart = inject(CartEvents);

  constructor() {
    // Load the modals now, because the notice may be needed after the network has gone.
    this.modals.modals().catch(() => undefined);
  }

  reportLostCart(booking: Booking) {
    this.cart.sendExpirationEvent(booking);
  }

  async closeEverything() {
    await this.modals.dismissAll();
    this.dialogs.closeAll();
  }

  /** Resolves when the alert is open. The alert stays until the traveller closes it. */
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
