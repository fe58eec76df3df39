export enum NotificationType {
  Alert = 'alert',
  Error = 'error',
  Success = 'success',
  Warning = 'warning',
  Info = 'info',
}

export interface NotificationOptions {
  type: NotificationType;
  /** Milliseconds until the toast closes by itself. `false` keeps it until it is dismissed. */
  timeout?: number | false | null;
  /** The toast's position in a separate wide layout, which this app doesn't have. */
  webLayout?: string;
}

/** The options in which one toast differs from the others. */
export interface ToastOverrides {
  timeOut?: number;
  disableTimeOut?: boolean;
  /** `autoDismissError` marks an error that may close by itself. */
  payload?: { autoDismissError: boolean };
}

/** Identifies a toast on screen, so that it can be removed. */
export interface ToastReference {
  toastId: number;
}

/** Draws the toasts. */
export interface ToastRenderer {
  success(message: string, title: string, overrides: ToastOverrides): ToastReference;
  error(message: string, title: string, overrides: ToastOverrides): ToastReference;
  info(message: string, title: string, overrides: ToastOverrides): ToastReference;
  clear(toastId?: number): void;
  remove(toastId: number): void;
}

/** Shows the traveller messages in toasts. Features inject this class, and the widgets provide the renderer. */
export abstract class NotificationService {
  static readonly DEFAULT_TIMEOUT_MILLIS = 3000;

  protected abstract readonly renderer: ToastRenderer;

  /** Resolves as soon as the toast has been passed on. An error without a timeout stays until it is dismissed. */
  abstract showNotification(message: string, options: NotificationOptions): Promise<ToastReference>;
  /** Shows a toast that stays until it is dismissed, even if it has a timeout. */
  abstract showSticky(message: string, options: NotificationOptions): Promise<ToastReference>;
  /** Removes a toast at once. */
  abstract dismiss(toast?: Partial<ToastReference> | null): void;

  /** Closes one toast. Without an id it closes all of them, including those that stay until they are dismissed. */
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
