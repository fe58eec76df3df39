import { inject, Injectable } from '@angular/core';
import type { ActiveToast } from 'ngx-toastr';
import { ToastrService } from 'ngx-toastr';
import type {
  NotificationOptions,
  NotificationType,
  ToastOverrides,
  ToastReference,
} from '../../platform/notifications/notification-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import type { NotificationToast } from './notification-toast';

/** Shows the app's toasts through the toast kit. */
@Injectable()
export class MobileNotificationService extends NotificationService {
  protected override readonly renderer = inject(ToastrService);
  /** The toasts on screen, by what was asked for. */
  private readonly open = new Map<string, ActiveToast<NotificationToast>>();

  override showNotification(message: string, options: NotificationOptions) {
    this.showToast(message, options.type, this.buildOverrides(options));
    return Promise.resolve();
  }

  override showSticky(message: string, { type }: NotificationOptions) {
    return Promise.resolve(this.showToast(message, type, { disableTimeOut: true }));
  }

  override dismiss(toast?: Partial<ToastReference> | null) {
    if (toast?.toastId) this.renderer.remove(toast.toastId);
  }

  /** A failure that repeats every minute must not pile up: a toast that already says the same stays, its time starts anew. */
  override showToast(message: string, type: NotificationType, overrides: ToastOverrides): ToastReference {
    const request = JSON.stringify([type, message, overrides]);
    const equal = this.open.get(request);
    if (equal && !equal.portal.instance.isLeaving()) {
      equal.portal.instance.resetTimeout();
      return equal;
    }
    const toast = super.showToast(message, type, overrides) as ActiveToast<NotificationToast>;
    this.open.set(request, toast);
    toast.onHidden.subscribe(() => {
      if (this.open.get(request) === toast) this.open.delete(request);
    });
    return toast;
  }
}
