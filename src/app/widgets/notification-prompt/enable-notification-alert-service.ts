/*
 * Shows an alert that offers to allow notifications and carries out the choice. Allowing starts
 * opening the settings, then either closes the dialogs or, if the caller asked for it on a native
 * platform, waits until the store reports the app as open before closing them and registering for
 * push notifications.
 */
import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { filter, take } from 'rxjs';
import { PushNotificationService } from '../../core/app-links/push-notification-service';
import { StoreService } from '../../core/state/store-service';
import { NativePlugins } from '../../platform/device/native-plugins';
import type { AlertModalData } from '../../ui/modal/alert-modal';
import { AlertModal } from '../../ui/modal/alert-modal';
import { DialogService } from '../../ui/modal/dialog-service';

export interface NotificationPrompt {
  title: string;
  text: string;
  /** Keeps the prompt open until the traveller returns from the phone's settings, and then applies the new permission. */
  checkPermissionsOnResume?: boolean;
}

/** Invites the traveller to allow notifications, and opens the phone's settings for them. */
@Injectable({ providedIn: 'root' })
export class EnableNotificationAlertService {
  private readonly dialogs = inject(DialogService);
  private readonly store = inject(StoreService);
  private readonly plugins = inject(NativePlugins);
  private readonly pushNotifications = inject(PushNotificationService);

  openNotificationPrompt({ title, text, checkPermissionsOnResume }: NotificationPrompt) {
    const allow = () => {
      // Not awaited, so the wait for the return is set up within the same click, before the
      // settings can open.
      void this.openNotificationSettings();
      // In a browser there are no such settings to return from.
      if (checkPermissionsOnResume && Capacitor.isNativePlatform()) this.checkPermissionsOnResume();
      else this.dialogs.closeAll();
    };
    // The second button has no callback, so declining reaches neither the settings nor the
    // registration.
    const data: AlertModalData = {
      title,
      text,
      closeButton: false,
      iconUrl: 'assets/icons/bell.svg',
      buttons: [{ text: 'Allow Notifications', primary: true, callback: allow }, { text: 'Don’t Allow' }],
    };
    this.dialogs.open(AlertModal, { data, autoFocus: 'dialog' });
  }

  async openNotificationSettings() {
    if (!Capacitor.isNativePlatform()) return;
    const { NativeSettings } = await this.plugins.settings();
    await NativeSettings.open({ optionAndroid: 'app_notification', optionIOS: 'app' });
  }

  checkPermissionsOnResume() {
    // Skips the values that report the app as away. Ending after the first open one keeps later
    // returns from registering again.
    this.store.appIsOpen$.pipe(filter(Boolean), take(1)).subscribe(() => {
      this.dialogs.closeAll();
      if (Capacitor.isNativePlatform()) void this.pushNotifications.registerPushNotifications();
    });
  }
}
