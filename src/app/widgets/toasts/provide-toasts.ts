import type { Provider } from '@angular/core';
import { DefaultNoComponentGlobalConfig, TOAST_CONFIG } from 'ngx-toastr';
import { NotificationService } from '../../platform/notifications/notification-service';
import { MobileNotificationService } from './mobile-notification-service';
import { NotificationToast } from './notification-toast';

/** Lets every feature show toasts, and the toast kit draw them as ours. */
export const provideToasts = (): Provider[] => [
  { provide: NotificationService, useClass: MobileNotificationService },
  {
    provide: TOAST_CONFIG,
    useValue: {
      default: DefaultNoComponentGlobalConfig,
      config: {
        toastComponent: NotificationToast,
        closeButton: true,
        // A press on an error that one wants to read must not take it away.
        tapToDismiss: false,
        // The kit's own look hangs on these classes.
        toastClass: '',
        iconClasses: { error: 'error', success: 'success', info: 'info' },
      },
    },
  },
];
