/*
 * Runs the service against a stubbed messaging plugin and network, with the real store in between.
 * `start` builds the service and requests the permission once. A test then plays the outside
 * world: `happens` stands for an event from the plugin, `backOnline` for the return of the
 * network, and the store's subjects for a login or log-out. The tests follow the token from the
 * phone to the airline and through its deletion, whose steps are asynchronous, so they often have
 * to wait before the next event.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { BehaviorSubject, of, Subject, throwError } from 'rxjs';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NativePlugins } from '../../platform/device/native-plugins';
import { NetworkService } from '../../platform/network/network-service';
import type { User } from '../model/account';
import { StoreService } from '../state/store-service';
import { DeepLinkService } from './deep-link-service';
import { DeviceNotificationsService } from './device-notifications-service';
import { PushNotificationService } from './push-notification-service';

/**
 * The `user` in the answer matters: without it, the service would take the token as not registered
 * and send it again at the next connection.
 */
const accepted = of({ data: { addFcmToken: { user: { id: '1' } } } });
const aUser = (customerNumber: string) => ({ customerNumber }) as User;

/**
 * By default `getToken` answers with an empty token, which the service ignores. Tests that keep
 * this default deliver a token through `tokenReceived` instead.
 */
async function start({
  receive = 'granted',
  isInProject = true,
  getToken = () => Promise.resolve({ token: '' }),
  deleteToken = () => Promise.resolve(),
  connected = true,
} = {}) {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  vi.spyOn(Capacitor, 'isPluginAvailable').mockReturnValue(isInProject);
  const listeners: [string, (event: unknown) => void][] = [];
  const FirebaseMessaging = {
    requestPermissions: vi.fn(() => Promise.resolve({ receive })),
    getToken: vi.fn(getToken),
    deleteToken: vi.fn(deleteToken),
    subscribeToTopic: vi.fn(() => Promise.resolve()),
    // Keeps every registration, also a repeated one, so that `happens` would call a listener twice
    // if the service registered it twice.
    addListener: (name: string, listener: (event: unknown) => void) => Promise.resolve(listeners.push([name, listener])),
  };
  const plugins = { messaging: () => Promise.resolve({ FirebaseMessaging }) };
  const backOnline = new Subject<void>();
  // Holds the current state, which the deletion reads before it starts. `backOnline` is separate:
  // it only triggers what has to be repeated.
  const networkConnection$ = new BehaviorSubject({ connected });
  const registerDeviceNotifications = vi.fn<DeviceNotificationsService['registerDeviceNotifications']>(() => accepted);
  const pushTag = vi.fn();
  const handleDeepLinks = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: NativePlugins, useValue: plugins },
      { provide: NetworkService, useValue: { networkConnection$, offlineToOnline$: backOnline } },
      { provide: GoogleAnalyticsService, useValue: { pushTag } },
      { provide: DeepLinkService, useValue: { handleDeepLinks } },
      { provide: DeviceNotificationsService, useValue: { registerDeviceNotifications } },
    ],
  });
  const service = TestBed.inject(PushNotificationService);
  // Once this is done, both listeners are registered, so a test can use `happens` straight away.
  await service.registerPushNotifications();
  const happens = (name: string, event: unknown) => listeners.filter(([each]) => each === name).forEach(([, listener]) => listener(event));
  const store = TestBed.inject(StoreService);
  return {
    service,
    store,
    happens,
    networkConnection$,
    backOnline,
    registerDeviceNotifications,
    pushTag,
    handleDeepLinks,
    FirebaseMessaging,
  };
}

afterEach(() => vi.restoreAllMocks());

it('sends the token to the airline once a traveller is signed in, and again for the next one', async () => {
  const { store, happens, backOnline, registerDeviceNotifications } = await start();
  happens('tokenReceived', { token: 'token-1' });
  expect(registerDeviceNotifications).not.toHaveBeenCalled();
  store.userSubject.next(aUser('100'));
  // The same customer number isn't another traveller, so nothing is sent, and `backOnline` finds
  // the token already registered.
  store.userSubject.next(aUser('100'));
  backOnline.next();
  expect(registerDeviceNotifications).toHaveBeenCalledExactlyOnceWith('token-1');

  // The first attempt for the second traveller fails, the first `backOnline` repeats it, and the
  // second finds nothing to do: 1 + 1 + 1 = 3 calls.
  registerDeviceNotifications.mockReturnValueOnce(throwError(() => new Error('offline')));
  store.userSubject.next(aUser('200'));
  backOnline.next();
  backOnline.next();
  expect(registerDeviceNotifications).toHaveBeenCalledTimes(3);
});

it('sends nothing for a traveller who has signed out, and the token again when they are back', async () => {
  const { store, happens, backOnline, registerDeviceNotifications } = await start();
  // After this failure the token counts as unregistered, so only the missing traveller keeps
  // `backOnline` from sending it again.
  registerDeviceNotifications.mockReturnValueOnce(throwError(() => new Error('busy')));
  happens('tokenReceived', { token: 'token-1' });
  store.userSubject.next(aUser('100'));
  store.userSubject.next(null);
  backOnline.next();
  happens('tokenReceived', { token: 'token-2' });
  expect(registerDeviceNotifications.mock.calls).toEqual([['token-1']]);
  store.userSubject.next(aUser('100'));
  expect(registerDeviceNotifications.mock.calls).toEqual([['token-1'], ['token-2']]);
});

it('deletes the token when a member logs out, as soon as there is a network, and gets another for the next one', async () => {
  const tokens = ['token-1', 'token-2'];
  const { store, backOnline, registerDeviceNotifications, FirebaseMessaging } = await start({
    getToken: () => Promise.resolve({ token: tokens.shift()! }),
  });
  // Clears the traveller before it announces the log-out. With "refused" as the reason, the token
  // is kept, so the same member's return sends "token-1" a second time.
  const end = (why?: 'refused') => {
    store.userSubject.next(null);
    store.onLogOutSubject.next(why);
  };
  store.userSubject.next(aUser('100'));
  end('refused');
  expect(FirebaseMessaging.deleteToken).not.toHaveBeenCalled();
  store.userSubject.next(aUser('100'));

  FirebaseMessaging.deleteToken.mockRejectedValueOnce(new Error('offline'));
  end();
  await vi.waitFor(() => expect(FirebaseMessaging.deleteToken).toHaveBeenCalledOnce());
  // Lets the rejection reach `retry`, which only then listens for the network. The subject doesn't
  // repeat an event that came too early.
  await Promise.resolve();
  backOnline.next();
  await vi.waitFor(() => expect(FirebaseMessaging.deleteToken).toHaveBeenCalledTimes(2));
  // Lets the service empty its token after the deletion, so that the next login asks for "token-2"
  // instead of sending the former one.
  await Promise.resolve();
  store.userSubject.next(aUser('200'));
  await vi.waitFor(() => expect(registerDeviceNotifications.mock.calls).toEqual([['token-1'], ['token-1'], ['token-2']]));
});

it('deletes the token at the next start if the app was closed before there was a network', async () => {
  let token = 'token-1';
  const phone = {
    getToken: () => Promise.resolve({ token }),
    // Android doesn't wait for the end of the deletion.
    deleteToken: () => Promise.resolve(void setTimeout(() => (token = 'token-2'), 20)),
  };
  // The deletion fails, so the mark that a former token is left stays in the storage, where the
  // next service finds it.
  const offline = await start({ ...phone, deleteToken: () => Promise.reject(new Error('offline')) });
  offline.store.onLogOutSubject.next();
  await vi.waitFor(() => expect(offline.FirebaseMessaging.deleteToken).toHaveBeenCalledOnce());
  TestBed.resetTestingModule();
  const { store } = await start(phone);
  // Until the 20 ms are over, `getToken` would still return "token-1". The login therefore has to
  // come after this wait.
  await vi.waitFor(() => expect(token).toBe('token-2'));
  store.userSubject.next(aUser('200'));
  await vi.waitFor(() => expect(store.pushNotificationTokenSubject.value).toBe('token-2'));
  TestBed.resetTestingModule();
  // The successful deletion has removed the mark, so a third start has nothing left to delete.
  const { FirebaseMessaging } = await start(phone);
  expect(FirebaseMessaging.deleteToken).not.toHaveBeenCalled();
});

it('waits for a network before it deletes the token, because Android reports no failure, and then offers it to nobody', async () => {
  const { store, networkConnection$, FirebaseMessaging } = await start({
    getToken: () => Promise.resolve({ token: 'token-1' }),
    connected: false,
  });
  store.onLogOutSubject.next();
  // A timer runs after the promises that are already settled, so a deletion that didn't wait for
  // the network would have been called by now.
  await new Promise((resolve) => setTimeout(resolve));
  expect(FirebaseMessaging.deleteToken).not.toHaveBeenCalled();
  networkConnection$.next({ connected: true });
  // Nobody is signed in, so the service asks for no other token and the store keeps null.
  await vi.waitFor(() => expect(store.pushNotificationTokenSubject.value).toBeNull());
  expect(FirebaseMessaging.deleteToken).toHaveBeenCalledOnce();
});

it('gets another token if somebody has logged in before the former one could be deleted', async () => {
  const tokens = ['token-1', 'token-2'];
  const { store, backOnline, registerDeviceNotifications, FirebaseMessaging } = await start({
    getToken: () => Promise.resolve({ token: tokens.shift()! }),
  });
  FirebaseMessaging.deleteToken.mockRejectedValueOnce(new Error('offline'));
  store.onLogOutSubject.next();
  await vi.waitFor(() => expect(FirebaseMessaging.deleteToken).toHaveBeenCalledOnce());
  // This login still sends "token-1", because the deletion has failed so far. Once it succeeds,
  // the service sees a traveller and fetches "token-2" itself, hence the check of the last call
  // only.
  store.userSubject.next(aUser('200'));
  backOnline.next();
  await vi.waitFor(() => expect(registerDeviceNotifications).toHaveBeenLastCalledWith('token-2'));
});

it('opens a tapped notification once, even though the permission was requested twice', async () => {
  const { service, happens, pushTag, handleDeepLinks } = await start();
  // Requests the permission again but keeps the first listeners, so the tap below is handled once.
  await service.registerPushNotifications();
  const data = { aps: { alert: { title: 'Gate changed' } }, link: 'https://www.tavroairways.example/my-trips' };
  happens('notificationActionPerformed', { notification: { data } });
  expect(handleDeepLinks).toHaveBeenCalledExactlyOnceWith(data.link);
  expect(pushTag).toHaveBeenCalledExactlyOnceWith({
    event: 'campaign_details',
    utm_source: 'tavro_apps',
    utm_medium: 'push_notification',
    utm_campaign: 'Gate changed',
  });
});

// `topics` also gives the expected number of `getToken` calls: one with the permission, none
// without it.
it.each([
  ['granted', true, ['all']],
  ['denied', false, []],
])('respects the answer "%s"', async (receive, enabled, topics) => {
  const { store, FirebaseMessaging } = await start({ receive });
  expect(store.notificationEnableSubject.value).toBe(enabled);
  expect(FirebaseMessaging.getToken).toHaveBeenCalledTimes(topics.length);
  expect(FirebaseMessaging.subscribeToTopic.mock.calls).toEqual(topics.map((topic) => [{ topic }]));
});

it('sends a token once that arrives both as an answer and as an event', async () => {
  const { store, happens, registerDeviceNotifications } = await start({ getToken: () => Promise.resolve({ token: 'token-1' }) });
  // The token from `getToken` was taken before this login, which sends it. The event then brings
  // an equal token, which is ignored.
  store.userSubject.next(aUser('100'));
  happens('tokenReceived', { token: 'token-1' });
  expect(registerDeviceNotifications).toHaveBeenCalledExactlyOnceWith('token-1');
});

it('takes the token later if the phone has none yet', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const { store, happens, FirebaseMessaging } = await start({ getToken: () => Promise.reject(new Error('No token from Apple')) });
  expect(log).toHaveBeenCalledExactlyOnceWith('Error on registration: ', new Error('No token from Apple'));
  // A missing token doesn't stop the subscription to the topic, because the service handles the
  // two failures separately.
  expect(FirebaseMessaging.subscribeToTopic).toHaveBeenCalledOnce();
  happens('tokenReceived', { token: 'token-1' });
  expect(store.pushNotificationTokenSubject.value).toBe('token-1');
});

// The service returns before it loads the plugin, so not even the permission is requested.
it('never touches messaging in a project without it, which would end the app', async () => {
  const { FirebaseMessaging } = await start({ isInProject: false });
  expect(FirebaseMessaging.requestPermissions).not.toHaveBeenCalled();
});
