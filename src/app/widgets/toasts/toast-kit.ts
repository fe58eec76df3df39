import type { EnvironmentInjector } from '@angular/core';
import { createEnvironmentInjector } from '@angular/core';
import { DefaultNoComponentGlobalConfig, TOAST_CONFIG, ToastrService } from 'ngx-toastr';
import { NotificationToast } from './notification-toast';

const config = {
  toastComponent: NotificationToast,
  closeButton: true,
  // A press on an error that one wants to read must not take it away.
  tapToDismiss: false,
  // The kit's own look hangs on these classes.
  toastClass: '',
  iconClasses: { error: 'error', success: 'success', info: 'info' },
};

/** The toast kit, which draws its toasts as ours. */
export const createToastKit = (app: EnvironmentInjector) =>
  createEnvironmentInjector(
    [ToastrService, { provide: TOAST_CONFIG, useValue: { default: DefaultNoComponentGlobalConfig, config } }],
    app,
  ).get(ToastrService);
