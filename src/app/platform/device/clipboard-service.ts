import { inject, Injectable } from '@angular/core';
import { Clipboard } from '@capacitor/clipboard';
import { Capacitor } from '@capacitor/core';
import { ErrorService } from '../errors/error-service';
import { NotificationService, NotificationType } from '../notifications/notification-service';

/** Safari only lets a page write during a press, and the plugin first has to load its version for browsers. */
const write = async (text: string) =>
  Capacitor.isNativePlatform() ? Clipboard.write({ string: text }) : navigator.clipboard.writeText(text);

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
