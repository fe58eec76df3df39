export enum NotificationType {
  Alert = 'alert',
  Error = 'error',
  Success = 'success',
  Warning = 'warning',
  Info = 'info',
}

export interface NotificationOptions {
  type: NotificationType;
  /** Milliseconds until the toast goes by itself; `false` keeps it until it is dismissed. */
  timeout?: number | false | null;
  /** Where the toast stands in a wide layout of its own; this app has none. */
  webLayout?: string;
}

/** How one toast differs from the others. */
export interface ToastOverrides {
  timeOut?: number;
  disableTimeOut?: boolean;
  /** `autoDismissError` marks an error whose caller wants it to go by itself. */
  payload?: { autoDismissError: boolean };
}

/** Names a toast on screen, to remove it by. */
export interface ToastReference {
  toastId: number;
}

/** What draws the toasts. */
export interface ToastRenderer {
  success(message: string, title: string, overrides: ToastOverrides): ToastReference;
  error(message: string, title: string, overrides: ToastOverrides): ToastReference;
  info(message: string, title: string, overrides: ToastOverrides): ToastReference;
  clear(toastId?: number): void;
  remove(toastId: number): void;
}

/** Tells the traveller in a toast how something went. Features ask for this class; the widgets register who draws. */
export abstract class NotificationService {
  static readonly DEFAULT_TIMEOUT_MILLIS = 3000;

  protected abstract readonly renderer: ToastRenderer;

  /** Resolves as soon as the toast is handed over. An error without a time-out stays until it is dismissed. */
  abstract showNotification(message: string, options: NotificationOptions): Promise<void>;
  /** Shows a toast that stays until it is dismissed, whatever its time-out says. */
  abstract showSticky(message: string, options: NotificationOptions): Promise<ToastReference>;
  /** Takes a toast away at once. */
  abstract dismiss(toast?: Partial<ToastReference> | null): void;

  /** Closes one toast; without an id all of them, those that stay included. */
  clear(toastId?: number) {
    this.renderer.clear(toastId);
  }

  buildOverrides({ timeout }: NotificationOptions): ToastOverrides {
    if (timeout === false) return { disableTimeOut: true };
    if (timeout) return { timeOut: timeout, payload: { autoDismissError: true } };
    return { timeOut: NotificationService.DEFAULT_TIMEOUT_MILLIS };
  }

  showToast(message: string, type: NotificationType, overrides: ToastOverrides): ToastReference {
    if (type === NotificationType.Success) return this.renderer.success(message, '', overrides);
    if (type === NotificationType.Error) return this.renderer.error(message, '', overrides);
    return this.renderer.info(message, '', overrides);
  }
}
