import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { ErrorService } from '../errors/error-service';
import { lazily } from '../loading/lazily';
import { NotificationService, NotificationType } from '../notifications/notification-service';

/** Only a phone's app loads the plugin. Safari lets a page write only during a press, and would refuse it after that wait. */
async function write(text: string) {
  if (!Capacitor.isNativePlatform()) return navigator.clipboard.writeText(text);
  const { Clipboard } = await lazily(() => import('@capacitor/clipboard'));
  return Clipboard.write({ string: text });
}

/** Copies texts for the traveller and confirms it in a toast. */
@Injectable({ providedIn: 'root' })
export class ClipboardService {
  private readonly notifications = inject(NotificationService);
  private readonly errors = inject(ErrorService);

  copy(text: string, message = `Copied ${text} to Clipboard`, type = NotificationType.Info) {
    write(text).then(
      () => this.notifications.showNotification(message, { type }),
      (error: unknown) => {
        this.errors.processError(new Error('Unable to copy text'), { error });
        void this.notifications.showNotification(`Unable to copy ${text}`, { type: NotificationType.Warning });
      },
    );
  }
}
