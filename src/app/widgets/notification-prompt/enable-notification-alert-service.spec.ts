/*
 * Drives the notification prompt through its rendered buttons and watches the list of open
 * dialogs. openPrompt reports a native platform and puts spies in place of the settings plugin and
 * the push registration. One test leaves for the settings and comes back, the other declines.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { PushNotificationService } from '../../core/app-links/push-notification-service';
import { StoreService } from '../../core/state/store-service';
import { NativePlugins } from '../../platform/device/native-plugins';
import { DialogService } from '../../ui/modal/dialog-service';
import { EnableNotificationAlertService } from './enable-notification-alert-service';

function openPrompt() {
  // In a browser the service would skip the settings and close the dialog at once, so the return
  // could not be tested.
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  const open = vi.fn(() => Promise.resolve({ status: true }));
  const registerPushNotifications = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      { provide: NativePlugins, useValue: { settings: () => Promise.resolve({ NativeSettings: { open } }) } },
      { provide: PushNotificationService, useValue: { registerPushNotifications } },
    ],
  });
  TestBed.inject(EnableNotificationAlertService).openNotificationPrompt({
    title: 'Never miss an alert',
    text: 'Turn on notifications to receive timely updates about your chat.',
    checkPermissionsOnResume: true,
  });
  // Renders the dialog, because press looks for its buttons in the document.
  TestBed.tick();
  // Compares the whole trimmed text. If no button matches, the click throws and the test fails.
  const press = (name: string) => [...document.querySelectorAll('button')].find((button) => button.textContent.trim() === name)!.click();
  return { open, registerPushNotifications, press, dialogs: TestBed.inject(DialogService), store: TestBed.inject(StoreService) };
}

afterEach(() => vi.restoreAllMocks());

it('opens the settings, and registers for notifications when the traveller returns', async () => {
  const { open, registerPushNotifications, press, dialogs, store } = openPrompt();
  press('Allow Notifications');
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  // Leaving the app must not count as a return, so the dialog stays open.
  store.appIsOpenSubject.next(false);
  expect(dialogs.openDialogs).toHaveLength(1);
  store.appIsOpenSubject.next(true);
  expect(registerPushNotifications).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(dialogs.openDialogs).toHaveLength(0));
});

it('just closes if the traveller declines', async () => {
  const { open, press, dialogs } = openPrompt();
  press('Don’t Allow');
  await vi.waitFor(() => expect(dialogs.openDialogs).toHaveLength(0));
  expect(open).not.toHaveBeenCalled();
});
