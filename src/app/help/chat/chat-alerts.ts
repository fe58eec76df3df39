import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { EnableNotificationAlertService } from '../../widgets/notification-prompt/enable-notification-alert-service';

/** Invites the traveller to have the chat notify them. It brings the dialogs along, which the first screen does without. */
@Injectable({ providedIn: 'root' })
export class ChatAlerts {
  private readonly storage = inject(StorageService);
  private readonly dialogs = inject(DialogService);
  private readonly prompt = inject(EnableNotificationAlertService);

  /** Resolves when the traveller has decided, and no dialog is open any more. */
  offer(): Promise<void> {
    this.prompt.openNotificationPrompt({
      title: 'Never miss an alert',
      text: 'Turn on notifications to receive timely updates about your chat.',
      checkPermissionsOnResume: true,
    });
    this.storage.setItem(AppStorageKey.NotificationPrompted, new Date().toISOString());
    // Only now: while no dialog is open, it tells so at once.
    return firstValueFrom(this.dialogs.afterAllClosed);
  }
}
