import type { Provider } from '@angular/core';
import { NotificationService } from '../../platform/notifications/notification-service';
import { MobileNotificationService } from './mobile-notification-service';

/** Lets every feature show toasts. */
export const provideToasts = (): Provider => ({ provide: NotificationService, useClass: MobileNotificationService });
