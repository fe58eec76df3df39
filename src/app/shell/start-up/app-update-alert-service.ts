import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { AppUpdateService } from '../../core/app-links/app-update-service';

type Text = string | null;

/** Asks the traveller to update an app that is too old. Without a cancel text, the update is the only choice. */
@Injectable({ providedIn: 'root' })
export class AppUpdateAlertService {
  private readonly updates = inject(AppUpdateService);
  private readonly alerts = inject(AlertController);

  init() {
    this.updates.updateAvailable$.subscribe(({ data, url }) => {
      void this.presentAlert(data.title, data.message, data.updateButtonText, data.cancelButtonText, url);
    });
  }

  async presentAlert(header?: Text, message?: Text, updateText?: Text, cancelText?: Text, url = '') {
    const cancel = cancelText ? [{ text: cancelText, role: 'cancel' }] : [];
    const update = updateText ? [{ text: updateText, handler: () => this.updates.openAppStoreEntry(url) }] : [];
    const alert = await this.alerts.create({
      header: header ?? undefined,
      message: message ?? undefined,
      buttons: [...cancel, ...update],
      // An alert without buttons must not lock the traveller out.
      backdropDismiss: !!cancelText || !updateText,
    });
    await alert.present();
  }
}
