import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { EnableNotificationAlertService } from '../../widgets/notification-prompt/enable-notification-alert-service';

/**
 * Invites the traveller to allow notifications from the chat. It is loaded separately, because it needs the dialogs, which the first page
 * doesn't.
 */
@Injectable({ providedIn: 'root' })
export class ChatAlerts {
  private readonly storage = inject(StorageService);
  private readonly dialogs = inject(DialogService);
  private readonly prompt = inject(EnableNotificationAlertService);

  /** Resolves when the traveller has decided and all dialogs are closed. */
  offer(): Promise<void> {
    this.prompt.openNotificationPrompt({
      title: 'Never miss an alert',
      text: 'Turn on notifications to receive timely updates about your chat.',
      checkPermissionsOnResume: true,
    });
    this.storage.setItem(AppStorageKey.NotificationPrompted, new Date().toISOString());
    // Must come after the prompt has opened, because `afterAllClosed` emits at once if no dialog is open.
    return firstValueFrom(this.dialogs.afterAllClosed);
  }
}
