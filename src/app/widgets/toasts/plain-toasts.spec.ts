import { TestBed } from '@angular/core/testing';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import type { MobileNotificationService } from './mobile-notification-service';
import { provideToasts } from './provide-toasts';

it('shows a plain notice until it is closed when the toasts’ script fails to load', async () => {
  TestBed.configureTestingModule({ providers: [provideToasts()] });
  const notifications = TestBed.inject(NotificationService);
  vi.spyOn(notifications as unknown as { loadKit: MobileNotificationService['showSticky'] }, 'loadKit').mockRejectedValue(
    new Error('Gone'),
  );
  const alerts = () => [...document.querySelectorAll('[role=alert] p')].map(({ textContent }) => textContent);

  const cart = await notifications.showSticky('Your cart has expired', { type: NotificationType.Error });
  await notifications.showNotification('<b>Saved</b>', { type: NotificationType.Success });
  expect(alerts()).toEqual(['Your cart has expired', '<b>Saved</b>']);
  notifications.dismiss(cart);
  document.querySelector<HTMLElement>('[role=alert] button')!.click();
  expect(alerts()).toEqual([]);
});
