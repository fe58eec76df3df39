import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { FirebaseMessagingPlugin, NotificationActionPerformedEvent } from '@capacitor-firebase/messaging';
import { defer, EMPTY, filter, firstValueFrom, merge, of, retry, switchMap, tap } from 'rxjs';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NativePlugins } from '../../platform/device/native-plugins';
import { NetworkService } from '../../platform/network/network-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StoreService } from '../state/store-service';
import { DeepLinkService } from './deep-link-service';
import { DeviceNotificationsService } from './device-notifications-service';

/** The topic for messages to every device with the app. */
const EVERYONE = 'all';

/** Remembers that the token of a member who has logged out isn't deleted yet. Without a network, the app may be closed before it is. */
const HAS_FORMER_TOKEN = 'hasFormerMessagingToken';

/** The airline's data in a notification. */
interface NotificationData {
  aps?: { alert?: { title?: string } };
  link?: string;
}

/** Projects without Google's file for their platform don't contain the plugin. */
const hasMessaging = () => Capacitor.isPluginAvailable('FirebaseMessaging');

/** Requests permission for notifications, sends the device's token to the airline, and opens the page of a tapped notification. */
@Injectable({ providedIn: 'root' })
export class PushNotificationService {
  private readonly plugins = inject(NativePlugins);
  private readonly store = inject(StoreService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly deepLinks = inject(DeepLinkService);
  private readonly device = inject(DeviceNotificationsService);
  private readonly network = inject(NetworkService);

  /** Undefined until the phone has one, and empty once it was deleted after a log-out. */
  private token?: string;
  /** The signed-in traveller's customer number. */
  private userId?: string | null;
  /** Whether the airline has the token for this traveller. */
  private registered = false;
  private listening?: Promise<unknown>;
  /** The last attempt to delete the token. */
  private deletion?: Promise<void>;

  constructor() {
    if (!Capacitor.isNativePlatform()) return;
    this.store.userNullable$.subscribe((user) => {
      const isAnother = user?.customerNumber !== this.userId;
      // Cleared at sign-out: without a traveller, a request would open the login page.
      this.userId = user?.customerNumber;
      if (!user || !isAnother) return;
      if (this.token === '') void this.registerPushNotifications();
      else this.register();
    });
    const { offlineToOnline$ } = this.network;
    offlineToOnline$.subscribe(() => {
      if (this.userId && !this.registered) this.register();
    });
    const loggedOut$ = this.store.onLogOut$.pipe(
      filter((why) => why !== 'refused' && !!this.token),
      tap(() => writeSession(HAS_FORMER_TOKEN, true)),
    );
    const isLeft = readSession<boolean>(HAS_FORMER_TOKEN) && hasMessaging();
    merge(isLeft ? of(undefined) : EMPTY, loggedOut$)
      .pipe(switchMap(() => defer(() => (this.deletion = this.deleteToken())).pipe(retry({ delay: () => offlineToOnline$ }))))
      .subscribe();
  }

  /** Runs when the app starts, and again when the traveller has changed the phone's settings. */
  async registerPushNotifications() {
    if (!hasMessaging()) return;
    try {
      const { FirebaseMessaging } = await this.plugins.messaging();
      // Only once, or a tapped notification would open twice.
      this.listening ??= this.listen(FirebaseMessaging);
      await this.listening;
      const { receive } = await FirebaseMessaging.requestPermissions();
      this.store.notificationEnableSubject.next(receive === 'granted');
      // Otherwise the phone would return the former token. Android still does for a moment after the deletion, so the next login asks again.
      await this.deletion?.catch(() => undefined);
      const waitsForLogin = this.token === '' && !this.userId;
      if (receive === 'granted' && !waitsForLogin) await this.join(FirebaseMessaging);
    } catch (error) {
      console.error('Push notifications are not available:', error);
    }
  }

  /** Sends the token to the airline. If that fails, it is sent again when the network is back. */
  register() {
    if (!this.token) return;
    this.registered = false;
    this.device.registerDeviceNotifications(this.token).subscribe({
      next: ({ data }) => (this.registered = !!data?.addFcmToken?.user),
      error: () => (this.registered = false),
    });
  }

  /** The airline would go on sending the member's notifications to this token. The next login gets another one. */
  private async deleteToken() {
    // Without a network, Android keeps the token but reports no failure.
    await firstValueFrom(this.network.networkConnection$.pipe(filter(({ connected }) => connected)));
    const { FirebaseMessaging } = await this.plugins.messaging();
    await FirebaseMessaging.deleteToken();
    removeSession(HAS_FORMER_TOKEN);
    this.token = '';
    this.store.pushNotificationTokenSubject.next(null);
    // Somebody may have logged in before the network was back.
    if (this.userId) void this.registerPushNotifications();
  }

  private async join(messaging: FirebaseMessagingPlugin) {
    await messaging.getToken().then(
      ({ token }) => this.takeToken(token),
      // An iPhone may not have its own token yet. Then `tokenReceived` follows.
      (error: unknown) => console.error('Error on registration: ', error),
    );
    await messaging
      .subscribeToTopic({ topic: EVERYONE })
      .catch((error: unknown) => console.error(`Error on subscribing to "${EVERYONE}":`, error));
  }

  private listen(messaging: FirebaseMessagingPlugin) {
    return Promise.all([
      messaging.addListener('tokenReceived', ({ token }) => this.takeToken(token)),
      messaging.addListener('notificationActionPerformed', (event) => this.follow(event)),
    ]);
  }

  private takeToken(token: string) {
    // A new token arrives twice: as an event and as the answer to `getToken`.
    if (!token || token === this.token) return;
    this.token = token;
    this.store.pushNotificationTokenSubject.next(token);
    if (this.userId) this.register();
  }

  private follow({ notification }: NotificationActionPerformedEvent) {
    const data = notification.data as NotificationData | undefined;
    this.analytics.pushTag({
      event: 'campaign_details',
      utm_source: 'tavro_apps',
      utm_medium: 'push_notification',
      utm_campaign: data?.aps?.alert?.title ?? '',
    });
    if (data?.link) this.deepLinks.handleDeepLinks(data.link);
  }
}
