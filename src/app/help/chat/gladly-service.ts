/*
 * Connects the app to the native chat plugin. `init` passes the plugin's events into subjects,
 * from which the public streams are derived, so these stay silent until it has run. A press on the
 * chat button goes through `wanted` to the question about notifications and then to `showChat`;
 * closing the chat may lead to the same question again. Logins and registrations wait for data
 * from the store, and a sign-out cancels whatever is still waiting.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import {
  BehaviorSubject,
  catchError,
  exhaustMap,
  filter,
  forkJoin,
  map,
  of,
  Subject,
  switchMap,
  take,
  takeUntil,
  throttleTime,
  timeout,
} from 'rxjs';
import { GladlyConfig } from '../../core/config/config-tokens';
import type { User } from '../../core/model/account';
import { EmailType } from '../../core/model/booking/booking-codes';
import { firstNameOf } from '../../core/model/first-name';
import { HOUR } from '../../core/model/time/time-lengths';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { LiveChat } from '../../platform/chat/live-chat';
import { lazily } from '../../platform/loading/lazily';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import type { GladlyInitOptions } from './gladly-chat-plugin';
import { GLADLY_CHAT_PLUGIN, hasChat } from './gladly-chat-plugin';

/**
 * The values must equal the names that the plugin sends. `init` casts a name without checking it,
 * and one that isn't listed here reaches none of the streams below.
 */
export enum GladlyEventName {
  SDKInitialized = 'SDKInitialized',
  ChatClientOpened = 'ChatClientOpened',
  ChatClientLoaded = 'ChatClientLoaded',
  ChatClientOpenedFromPushNotification = 'ChatClientOpenedFromPushNotification',
  ChatClientClosed = 'ChatClientClosed',
  ChatClientDestroyed = 'ChatClientDestroyed',
  PushTokenRegistered = 'PushTokenRegistered',
  PushTokenUnregistered = 'PushTokenUnregistered',
}

const night = { r: 0, g: 22, b: 51, a: 255 };
const white = { r: 255, g: 255, b: 255, a: 255 };
const uiConfig: GladlyInitOptions['uiConfig'] = {
  headerText: 'Live Chat',
  headerBackgroundColor: night,
  statusBarColor: night,
  dismissTextColor: white,
  textColor: white,
  closeAlignmentLeft: false,
  statusBarStyle: 1,
};

const HOURS_BETWEEN_PROMPTS = 24;
/** A phone that can't register for notifications never says whether they are allowed. */
const PERMISSION_LIMIT_MILLIS = 5000;
const MOST_SHOWN = 99;

/**
 * The live chat: signs the traveller in, opens the chat, and counts unread messages. Without a chat it opens the airline's contacts.
 */
@Injectable({ providedIn: 'root' })
export class GladlyService extends LiveChat {
  private readonly plugin = inject(GLADLY_CHAT_PLUGIN);
  private readonly config = inject(GladlyConfig);
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);

  /**
   * Must stay above the streams that follow: `on` reads this field while they are being
   * initialised.
   */
  private readonly events = new Subject<GladlyEventName>();
  readonly sdkInitialized$ = this.on(GladlyEventName.SDKInitialized);
  readonly chatOpened$ = this.on(GladlyEventName.ChatClientOpened);
  readonly chatLoaded$ = this.on(GladlyEventName.ChatClientLoaded);
  readonly chatOpenedFromPush$ = this.on(GladlyEventName.ChatClientOpenedFromPushNotification);
  readonly chatClosed$ = this.on(GladlyEventName.ChatClientClosed);
  readonly chatDestroyed$ = this.on(GladlyEventName.ChatClientDestroyed);
  readonly pushTokenRegistered$ = this.on(GladlyEventName.PushTokenRegistered);
  readonly pushTokenUnregistered$ = this.on(GladlyEventName.PushTokenUnregistered);
  private readonly messageSubject = new Subject<unknown>();
  readonly gladlyMessage$ = this.messageSubject.asObservable();
  private readonly errorSubject = new Subject<unknown>();
  readonly gladlyError$ = this.errorSubject.asObservable();
  /**
   * Holds the full count; only the public stream is capped, so 150 is kept here and shown as 99.
   */
  private readonly unreadSubject = new BehaviorSubject(0);
  override readonly unreadCount$ = this.unreadSubject.pipe(map((count) => Math.min(count, MOST_SHOWN)));

  private readonly wanted = new Subject<void>();
  /**
   * Compares with `false` strictly, so that a state that isn't known yet doesn't count as a
   * sign-out.
   */
  private readonly signedOut$ = this.store.authenticated$.pipe(filter((isSignedIn) => isSignedIn === false));

  constructor() {
    super();
    // While the first press still asks for notifications, further presses do nothing.
    this.wanted.pipe(exhaustMap(() => this.askForNotifications())).subscribe(() => this.showChat());
    // A new closing replaces a check that is still running. The prompt is optional, so its failure
    // is swallowed instead of becoming an unhandled rejection.
    this.chatClosed$.pipe(switchMap(() => this.isPromptDue())).subscribe((isDue) => {
      if (isDue) this.offerAlerts().catch(() => undefined);
    });
  }

  async init() {
    const { gladlyChatAppId, env } = this.config;
    await this.plugin.gladlyInit({ app_id: gladlyChatAppId, env, uiConfig });
    this.gladlyError$.subscribe((data) => console.error('Gladly Error:', data));
    // Old listeners go first, so that another `init` doesn't deliver each event twice.
    await this.plugin.removeAllListeners();
    void this.plugin.addListener('gladly-event', ({ name }) => this.events.next(name as GladlyEventName));
    void this.plugin.addListener('gladly-error', ({ data }) => this.errorSubject.next(data));
    void this.plugin.addListener('gladly-message', ({ message }) => this.messageSubject.next(message));
    void this.plugin.addListener('gladly-unread-count', ({ unreadCount }) => this.unreadSubject.next(unreadCount));
  }

  /** Signs the traveller in to the chat once the account has a full name. A sign-out cancels this. */
  login() {
    // `take(1)` makes this a single login: later changes to the user aren't sent to the chat.
    this.store.user$.pipe(filter(hasWholeName), take(1), takeUntil(this.signedOut$)).subscribe((user) => {
      void this.plugin.login({ user: chatIdentity(user) });
    });
  }

  /** Registers the phone for the chat's notifications once it has a push token. */
  register() {
    this.store.pushNotificationToken$.pipe(take(1), takeUntil(this.signedOut$)).subscribe((token) => {
      void this.plugin.register({ device_token: token });
    });
  }

  unregister() {
    void this.plugin.unregister();
  }

  logout() {
    void this.plugin.logout();
  }

  /**
   * Resets only the count that the app shows. The plugin isn't told here; that happens when the
   * chat opens.
   */
  clearUnreadCount() {
    this.unreadSubject.next(0);
  }

  override openChat() {
    if (hasChat()) this.wanted.next();
    else void this.router.navigateByUrl('/tabs/unauthenticated-live-chat');
  }

  private on(event: GladlyEventName): Observable<true> {
    return this.events.pipe(
      filter((name) => name === event),
      map(() => true),
    );
  }

  /** Before the first chat, invites the traveller to allow notifications. The chat opens even if the traveller declines. */
  private askForNotifications() {
    // Silence counts as allowed, because a prompt couldn't help such a phone: after 5000 ms
    // without an answer the chat simply opens. `take(1)` is needed because `forkJoin` waits until
    // its sources complete.
    const isAllowed$ = this.store.notificationEnable$.pipe(take(1), timeout({ first: PERMISSION_LIMIT_MILLIS, with: () => of(true) }));
    // Emits once when the chat may open. A sign-out in the meantime completes it without a value,
    // so the chat stays closed.
    return forkJoin([isAllowed$, this.promptedAt()]).pipe(
      switchMap(([isAllowed, promptedAt]) => (isAllowed || promptedAt ? of(undefined) : this.offerAlerts())),
      // The chat works without notifications, so failures are ignored.
      catchError(() => of(undefined)),
      takeUntil(this.signedOut$),
    );
  }

  private isPromptDue() {
    // There is no time limit here, unlike before a chat: if the permission never becomes known, no
    // prompt follows.
    return forkJoin([this.store.notificationEnable$.pipe(take(1)), this.promptedAt()]).pipe(
      map(([isAllowed, promptedAt]) => {
        // After 23.9 hours nothing is due, after 24 it is. The negated comparison below matters
        // for an unreadable time, since NaN fails `>=` as well as `<`.
        const hours = promptedAt ? (Date.now() - new Date(promptedAt).getTime()) / HOUR : Infinity;
        // If the time can't be read, this asks again.
        return !isAllowed && !(hours < HOURS_BETWEEN_PROMPTS);
      }),
    );
  }

  private promptedAt() {
    return this.storage.getItem<string>(AppStorageKey.NotificationPrompted);
  }

  private async offerAlerts() {
    // The class is loaded on demand, so it can't be a field like the other services, and `inject`
    // wouldn't work after an `await`. Hence the stored injector.
    const { ChatAlerts } = await lazily(() => import('./chat-alerts'));
    await this.injector.get(ChatAlerts).offer();
  }

  private showChat() {
    // Subscribes before the chat opens, so that its first messages aren't missed.
    this.clearGladlyUnreadCountOnMessageReceived();
    void this.plugin.showChat();
    this.report('opened');
    this.gladlyMessage$.pipe(take(1)).subscribe(() => this.report('message_received'));
  }

  /** Messages that arrive while the chat is open count as read. */
  private clearGladlyUnreadCountOnMessageReceived() {
    const clear = () => void this.plugin.clearUnreadCount();
    clear();
    // The throttle passes the first message and ignores the rest for 500 ms. Messages at 0, 100,
    // 200 and 600 ms therefore clear at 0 and 600. The clear on completion covers messages that
    // were ignored just before the chat closed.
    this.gladlyMessage$.pipe(throttleTime(500), takeUntil(this.chatClosed$)).subscribe({ next: clear, complete: clear });
  }

  private report(interaction: 'opened' | 'message_received') {
    this.analytics.pushTag({ event: 'glad_app', glad_app_interaction: interaction });
  }
}

/**
 * Names made of blanks count as missing.
 */
const hasWholeName = ({ profile }: User) => !!profile.firstName?.trim() && !!profile.lastName?.trim();

function chatIdentity({ profile }: User) {
  // Only a personal address is sent; another type, such as a work address, doesn't take its place.
  const personal = profile.emails?.find(({ emailType }) => emailType === EmailType.Personal);
  return { email: personal?.address ?? '', name: `${firstNameOf(profile)} ${profile.lastName ?? ''}` };
}
