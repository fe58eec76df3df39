import { inject, Injectable } from '@angular/core';
import type { ToastReference } from './notification-service';
import { NotificationService } from './notification-service';

/** Knows the catalogue's messages by their codes, so that whoever sent the failed request can close the message about it. */
@Injectable({ providedIn: 'root' })
export class CatalogueMessages {
  private readonly notifications = inject(NotificationService);
  private readonly shown = new Map<string, Promise<ToastReference>>();

  add(code: string, message: Promise<ToastReference>) {
    this.shown.set(code, message);
  }

  close(code: string) {
    void this.shown.get(code)?.then((toast) => this.notifications.dismiss(toast));
    this.shown.delete(code);
  }

  closeAll() {
    [...this.shown.keys()].forEach((code) => this.close(code));
  }
}
