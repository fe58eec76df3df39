import type { EnvironmentInjector } from '@angular/core';
import { createEnvironmentInjector } from '@angular/core';
import { DefaultNoComponentGlobalConfig, TOAST_CONFIG, ToastrService } from 'ngx-toastr';
import { NotificationToast } from './notification-toast';

const config = {
  toastComponent: NotificationToast,
  closeButton: true,
  // The newest is the lowest, next to what the traveller has just pressed.
  newestOnTop: false,
  // A traveller may touch an error while reading it.
  tapToDismiss: false,
  // The kit's own styles depend on these classes.
  toastClass: '',
  iconClasses: { error: 'error', success: 'success', info: 'info' },
};

/** Creates the toast kit with the app's own toasts. */
export const createToastKit = (app: EnvironmentInjector) =>
  createEnvironmentInjector(
    [ToastrService, { provide: TOAST_CONFIG, useValue: { default: DefaultNoComponentGlobalConfig, config } }],
    app,
  ).get(ToastrService);
