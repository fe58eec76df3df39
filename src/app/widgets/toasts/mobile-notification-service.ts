import { EnvironmentInjector, inject, Injectable } from '@angular/core';
import type { ActiveToast, ToastrService } from 'ngx-toastr';
import { firstScreen } from '../../platform/errors/first-screen';
import { lazily } from '../../platform/loading/lazily';
import type {
  NotificationOptions,
  NotificationType,
  ToastOverrides,
  ToastReference,
} from '../../platform/notifications/notification-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { closePlainNotice, showPlainNotice } from '../../platform/notifications/plain-notice';
import { UnreadMessages } from '../../platform/notifications/unread-messages';
import type { NotificationToast } from './notification-toast';

/** Late enough not to slow down the first page, and early enough for most travellers who go offline. */
const LOADED_AFTER_MILLIS = 5000;

/** Stands for a toast that never appeared; there is nothing to dismiss. */
const NOT_SHOWN: ToastReference = { toastId: 0 };

/** Shows toasts with the toast kit, which loads with the first of them. If it can't be loaded, the text appears as a plain notice. */
@Injectable()
export class MobileNotificationService extends NotificationService {
  private readonly injector = inject(EnvironmentInjector);
  private readonly unread = inject(UnreadMessages);
  private kit?: Promise<unknown>;
  /** Set once the kit has loaded. */
  protected override renderer!: ToastrService;
  /** The toasts on screen, by their request. */
  private readonly open = new Map<string, ActiveToast<NotificationToast>>();
  /** Counts how often all toasts were cleared. */
  private clearings = 0;

  constructor() {
    super();
    void firstScreen.then(() => setTimeout(() => void this.loadKit().catch(() => undefined), LOADED_AFTER_MILLIS));
  }

  override async showNotification(message: string, options: NotificationOptions) {
    await this.showOnceLoaded(message, options);
  }

  override async showSticky(message: string, { type }: NotificationOptions) {
    return (await this.showOnceLoaded(message, { type, timeout: false })) ?? NOT_SHOWN;
  }

  override clear(toastId?: number) {
    closePlainNotice(toastId);
    if (toastId === undefined) this.clearings++;
    void this.kit?.then(() => super.clear(toastId)).catch(() => undefined);
  }

  override dismiss(toast?: Partial<ToastReference> | null) {
    if (!toast?.toastId) return;
    if (toast.toastId < 0) closePlainNotice(toast.toastId);
    else this.renderer.remove(toast.toastId);
  }

  /** If a toast already says the same, restarts its time instead, so that a failure that repeats every minute doesn't pile up. */
  override showToast(message: string, type: NotificationType, overrides: ToastOverrides): ActiveToast<NotificationToast> {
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

  /** Doesn't show a toast that was cleared while the kit was still loading. */
  private async showOnceLoaded(message: string, options: NotificationOptions): Promise<ToastReference | undefined> {
    const close = this.unread.add({ message, options });
    const clearings = this.clearings;
    const hasKit = await this.hasKit();
    if (!hasKit || clearings !== this.clearings) close();
    if (clearings !== this.clearings) return undefined;
    if (!hasKit) return showPlainNotice(message);
    const toast = this.showToast(message, options.type, this.buildOverrides(options));
    toast.onHidden.subscribe(close);
    return toast;
  }

  private hasKit() {
    return this.loadKit().then(
      () => true,
      () => false,
    );
  }

  private loadKit() {
    this.kit ??= lazily(() => import('./toast-kit'))
      .then(({ createToastKit }) => (this.renderer = createToastKit(this.injector)))
      .catch((error: unknown) => {
        // The next toast tries again.
        this.kit = undefined;
        throw error;
      });
    return this.kit;
  }
}
