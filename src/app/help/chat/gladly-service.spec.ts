/*
 * Checks the chat service against a plugin that only records calls. `begin` replaces the plugin,
 * router, dialogs and analytics, and returns the service with the handles that drive it. The tests
 * push state through the store's subjects and native events through `tell`, then compare the
 * recorded calls. Opening the chat passes through promises, so the tests in which it opens wait or
 * advance fake timers before they count `showChat`.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { firstValueFrom, Subject } from 'rxjs';
import { recordEvents } from '../../../testing/recorded-events';
import { GladlyConfig } from '../../core/config/config-tokens';
import { sandboxEnvironment } from '../../core/config/sandbox-environment';
import type { Profile, User } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { EnableNotificationAlertService } from '../../widgets/notification-prompt/enable-notification-alert-service';
import type { GladlyChatPlugin } from './gladly-chat-plugin';
import { GLADLY_CHAT_PLUGIN } from './gladly-chat-plugin';
import { GladlyService } from './gladly-service';

const aUser = (profile: Partial<Profile>) => ({ id: 'u1', profile: { id: 'p1', ...profile } }) as User;
const HOUR = 3_600_000;

function begin({ isNative = true, hasPlugin = true } = {}) {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isNative);
  vi.spyOn(Capacitor, 'isPluginAvailable').mockReturnValue(hasPlugin);
  const calls: unknown[][] = [];
  const listeners = new Map<string, (event: unknown) => void>();
  // Each property gives a function that notes its name and its first argument, if there is one.
  // That includes `then`, so awaiting the proxy itself would never finish.
  const plugin = new Proxy({} as GladlyChatPlugin, {
    get: (_, name) => (first: string, second: (event: unknown) => void) => {
      if (name === 'addListener') listeners.set(first, second);
      else calls.push([name, ...(first ? [first] : [])]);
      return Promise.resolve();
    },
  });
  const allClosed = new Subject<void>();
  const openNotificationPrompt = vi.fn();
  const navigateByUrl = vi.fn(() => Promise.resolve(true));
  const analytics = recordEvents();
  TestBed.configureTestingModule({
    providers: [
      analytics.provider,
      { provide: GLADLY_CHAT_PLUGIN, useValue: plugin },
      { provide: GladlyConfig, useValue: sandboxEnvironment('https://airline.example').gladlyConfig },
      { provide: Router, useValue: { navigateByUrl } },
      { provide: DialogService, useValue: { afterAllClosed: allClosed } },
      { provide: EnableNotificationAlertService, useValue: { openNotificationPrompt } },
    ],
  });
  const named = (name: string) => calls.filter(([call]) => call === name);
  // Plays the native side. `init` must be awaited first, because before that the event has no
  // listener and this throws.
  const tell = (event: string, data: object) => listeners.get(event)!(data);
  return {
    chat: TestBed.inject(GladlyService),
    store: TestBed.inject(StoreService),
    storage: TestBed.inject(StorageService),
    ...{ calls, named, tell, allClosed, openNotificationPrompt, navigateByUrl, analytics },
  };
}

afterEach(() => vi.restoreAllMocks());

it('signs the traveller in by their preferred name, once it is known, and registers the first push token', () => {
  const { chat, store, calls } = begin();
  store.authenticatedSubject.next(true);
  chat.register();
  chat.login();
  // A first name of blanks isn't a whole name, so the login keeps waiting.
  store.userSubject.next(aUser({ firstName: ' ', lastName: 'Kline' }));
  expect(calls).toEqual([]);
  const emails = [
    { address: 'work@kline.example', emailType: 'W' },
    { address: 'maya@kline.example', emailType: 'P' },
  ];
  // The personal address is chosen although the work address comes first.
  store.userSubject.next(aUser({ firstName: 'Margaret', preferredFirstName: 'Maya', lastName: 'Kline', emails }));
  store.pushNotificationTokenSubject.next('t1');
  store.pushNotificationTokenSubject.next('t2');
  expect(calls).toEqual([
    ['login', { user: { email: 'maya@kline.example', name: 'Maya Kline' } }],
    ['register', { device_token: 't1' }],
  ]);
});

it("drops a waiting login and registration at the sign-out, so that the phone's next user doesn't get them", () => {
  const { chat, store, calls } = begin();
  store.authenticatedSubject.next(true);
  chat.register();
  chat.login();
  // The sign-out ends both waits through `signedOut$`, so the token and the full name that follow
  // find nothing waiting.
  store.authenticatedSubject.next(false);
  store.pushNotificationTokenSubject.next('t1');
  store.userSubject.next(aUser({ firstName: 'Leo', lastName: 'Kim' }));
  expect(calls).toEqual([]);
});

it('shows at most 99 unread messages, and none once they are cleared', async () => {
  const { chat, tell } = begin();
  expect(await firstValueFrom(chat.unreadCount$)).toBe(0);
  await chat.init();
  tell('gladly-unread-count', { unreadCount: 150 });
  expect(await firstValueFrom(chat.unreadCount$)).toBe(99);
  chat.clearUnreadCount();
  expect(await firstValueFrom(chat.unreadCount$)).toBe(0);
});

it('asks for notifications only before the first chat, and opens the chat after the prompt has closed', async () => {
  const { chat, store, storage, named, openNotificationPrompt, allClosed } = begin();
  store.notificationEnableSubject.next(false);
  chat.openChat();
  // The second press arrives while `exhaustMap` is still busy with the first and is dropped, which
  // is why a single `showChat` follows the prompt.
  chat.openChat();
  await vi.waitFor(() => expect(openNotificationPrompt).toHaveBeenCalledOnce());
  expect(named('showChat')).toHaveLength(0);
  expect(await firstValueFrom(storage.getItem(AppStorageKey.NotificationPrompted))).toMatch(/Z$/);
  allClosed.next();
  await vi.waitFor(() => expect(named('showChat')).toHaveLength(1));
  chat.openChat();
  await vi.waitFor(() => expect(named('showChat')).toHaveLength(2));
  expect(openNotificationPrompt).toHaveBeenCalledOnce();
});

it("opens the chat even if the prompt can't be shown", async () => {
  const { chat, store, named, openNotificationPrompt } = begin();
  openNotificationPrompt.mockImplementation(() => {
    throw new Error('no dialog');
  });
  store.notificationEnableSubject.next(false);
  // The second round shows that the failure ended only one request, not the subscription that
  // handles the presses.
  for (const times of [1, 2]) {
    chat.openChat();
    await vi.waitFor(() => expect(named('showChat')).toHaveLength(times));
  }
});

it('opens the chat after five seconds if the phone never says whether notifications are allowed', async () => {
  vi.useFakeTimers();
  const { chat, named, openNotificationPrompt } = begin();
  chat.openChat();
  // 4900 ms is just under the limit of 5000 ms, and the next step reaches 5100 ms. The fallback
  // counts as allowed, so no prompt appears.
  await vi.advanceTimersByTimeAsync(4900);
  expect(named('showChat')).toHaveLength(0);
  await vi.advanceTimersByTimeAsync(200);
  expect(named('showChat')).toHaveLength(1);
  expect(openNotificationPrompt).not.toHaveBeenCalled();
});

it('marks messages as read while the chat is open, and reports the first one', async () => {
  vi.useFakeTimers();
  const { chat, store, named, tell, analytics } = begin();
  await chat.init();
  store.notificationEnableSubject.next(true);
  chat.openChat();
  await vi.advanceTimersByTimeAsync(10);
  const cleared = () => named('clearUnreadCount').length;
  expect(cleared()).toBe(1);
  // The messages arrive at 0, 100, 200 and 600 ms. The first clears at once and starts a pause of
  // 500 ms that swallows the next two; the fourth falls after it. With the clear at the opening,
  // that makes 2, 2, 2 and 3.
  for (const [pause, count] of [
    [0, 2],
    [100, 2],
    [100, 2],
    [400, 3],
  ] as const) {
    await vi.advanceTimersByTimeAsync(pause);
    tell('gladly-message', { message: 'Hello' });
    expect(cleared()).toBe(count);
  }
  // Closing clears once more, which makes 4, and ends the subscription, so the later message
  // changes nothing.
  tell('gladly-event', { name: 'ChatClientClosed' });
  tell('gladly-message', { message: 'Later' });
  expect(cleared()).toBe(4);
  expect(analytics.sent.map(({ glad_app_interaction: interaction }) => interaction)).toEqual(['opened', 'message_received']);
});

// Functions make the times, so that they count back from the running test and not from the moment
// the table was built. Exactly 24 hours is already due, a missing time counts as infinitely long
// ago, and an unreadable one gives NaN, which isn't below 24.
it.each([
  ['23.9 hours ago', () => new Date(Date.now() - 23.9 * HOUR).toISOString(), 0],
  ['24 hours ago', () => new Date(Date.now() - 24 * HOUR).toISOString(), 1],
  ['never', () => null, 1],
  ['at an unreadable time', () => 'yesterday', 1],
])('decides whether to ask again after a chat if it last asked %s', async (_, time, times) => {
  const { chat, store, storage, tell, openNotificationPrompt } = begin();
  await chat.init();
  await firstValueFrom(storage.setItem(AppStorageKey.NotificationPrompted, time()));
  store.notificationEnableSubject.next(false);
  tell('gladly-event', { name: 'ChatClientClosed' });
  // Zero calls would satisfy the next check immediately, so this gives an unwanted prompt 50 ms to
  // appear.
  await new Promise((resolve) => setTimeout(resolve, 50));
  await vi.waitFor(() => expect(openNotificationPrompt).toHaveBeenCalledTimes(times));
});

it.each([
  ['a browser', { isNative: false }],
  ['an app that was built without the chat', { hasPlugin: false }],
])('leads to the contacts in %s', (_, situation) => {
  // Either answer alone makes `hasChat` false. `openChat` then navigates synchronously, so nothing
  // has to be awaited.
  const { chat, navigateByUrl, calls } = begin(situation);
  chat.openChat();
  expect(navigateByUrl).toHaveBeenCalledWith('/tabs/unauthenticated-live-chat');
  expect(calls).toEqual([]);
});
