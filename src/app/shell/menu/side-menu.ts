/*
 * Drives the side menu: which entries it lists, which section is current, and what happens when
 * something is chosen. Router events, the network state and the sign-in state are turned into
 * signals for the template. Choosing an entry goes through choose, which reports the click and
 * then opens a web page or navigates and closes the menu. Opening works the other way round: other
 * code sets isWanted in SideMenuOpening, and the menu reacts once it is rendered.
 */
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { EventType, Router } from '@angular/router';
import { IonMenu } from '@ionic/angular/ion-menu';
import { IonRippleEffect } from '@ionic/angular/ion-ripple-effect';
import { MenuController } from '@ionic/angular/menu-controller';
import { filter, map, of, startWith, switchMap, take } from 'rxjs';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { LOADING_SAVED_PASS } from '../../check-in/saved-passes/saved-passes-address';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { LiveChat } from '../../platform/chat/live-chat';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { RaisedMarks } from '../../ui/format/raised-marks';
import { ChatBubble } from '../../ui/icons/chat-bubble';
import { ChatCount } from '../../ui/icons/chat-count';
import { AppReset } from '../start-up/app-reset';
import { injectNetworkConnected } from '../start-up/network-connected';
import type { SideMenuItem } from './menu-items';
import { offlineItems, onlineItems } from './menu-items';
import { navLinkOf } from './nav-links';
import { SideMenuOpening } from './side-menu-opening';

/** The side menu. Lists everything that the app and the airline's web site offer, or what works without a network. */
@Component({
  selector: 'app-side-menu',
  imports: [ButtonsTextLink, ChatBubble, ChatCount, IonMenu, IonRippleEffect, RaisedMarks],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './side-menu.html',
  styleUrl: './side-menu.css',
})
export class SideMenu {
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly menus = inject(MenuController);
  protected readonly opening = inject(SideMenuOpening);
  private readonly browser = inject(BrowserService);
  private readonly analytics = inject(AnalyticsService);
  private readonly flags = inject(FeatureFlagService);
  private readonly reset = inject(AppReset);
  /**
   * Null where no chat is provided. The unread count then stays 0 and the chat counts as switched
   * off.
   */
  private readonly chat = inject(LiveChat, { optional: true });
  private readonly config = inject(KVQ_CONFIG);
  private readonly savedPasses = inject(BoardingPassCacheService);
  private readonly notifications = inject(NotificationService);

  /**
   * The router does not repeat past events, so the current address is put first; requireSync would
   * throw without it. The address in the event is the one before redirects, which is why navLinkOf
   * also has to know "/".
   */
  private readonly url = toSignal(
    this.router.events.pipe(
      filter((event) => event.type === EventType.NavigationEnd),
      map(({ url }) => url),
      startWith(this.router.url),
    ),
    { requireSync: true },
  );
  /**
   * For example, "/tabs/my-trips/trip/ABC123" gives MyTrips, while "/tabs/more" matches no section
   * and gives Other.
   */
  protected readonly currentNavLink = computed(() => navLinkOf(this.url()));
  /** Swipes move the flight map. */
  protected readonly swipeDisabled = computed(() => this.url().includes('flight-map'));
  protected readonly networkConnected = injectNetworkConnected();
  /**
   * The saved passes are consulted only for entries marked with needsSavedPass, which occur only
   * in the offline list.
   */
  protected readonly items = computed(() =>
    (this.networkConnected() ? onlineItems : offlineItems).filter(
      (item) => !item.needsSavedPass || this.savedPasses.hasCachedBoardingPass(),
    ),
  );
  /**
   * Needs a stream that emits as soon as it is subscribed to; otherwise requireSync throws when
   * the menu is created.
   */
  protected readonly authenticated = toSignal(this.store.authenticated$, { requireSync: true });
  protected readonly unreadCount = toSignal(this.chat?.unreadCount$ ?? of(0), { initialValue: 0 });
  /** The flag may depend on who is signed in. */
  protected readonly liveChatEnabled = toSignal(
    this.store.authenticated$.pipe(
      switchMap((isSignedIn) => (isSignedIn && this.chat ? this.isChatOn().pipe(startWith(false)) : of(false))),
    ),
  );
  /**
   * Version 1.2.3 is shown as "1.2.3" in production and as "1.2.3-test" in every other
   * environment.
   */
  protected readonly appVersion = `${this.config.version}${this.config.envName === 'production' ? '' : '-test'}`;

  /**
   * The effect runs again when isWanted changes. Setting true over true is no change, so the
   * signal must return to false before it can open the menu another time.
   */
  constructor() {
    const open = () => void this.menus.open('first');
    // The menu must be in the page before it can open.
    afterRenderEffect(() => this.opening.isWanted() && open());
  }

  protected async choose({ text, path, address, content, needsSavedPass }: SideMenuItem) {
    if (needsSavedPass) void this.notifications.showNotification(LOADING_SAVED_PASS, { type: NotificationType.Info });
    // Without a network, no click event is sent.
    if (this.networkConnected()) this.analytics.sendClickEvent(`hamburger_menu:${text}`, 'click');
    if (address) {
      // An entry without content, such as Inflight Experience, is opened without any tags.
      const utmTags = content && [
        { tag: 'utm_campaign', value: 'app_menu' },
        { tag: 'utm_content', value: content },
      ];
      await this.browser.openPage(address, utmTags ? { utmTags } : {});
    }
    if (path) await this.goToTab(path);
  }

  protected showGladlyChat() {
    this.chat?.openChat();
    this.analytics.sendClickEvent('hamburger_menu:Live Chat', 'click');
  }

  protected logOut() {
    void this.menus.close();
    this.reset.logOut();
    this.analytics.sendClickEvent('hamburger_menu:Log Out', 'click');
  }

  /**
   * Navigates first, so the new page is already there when the menu slides away. If the navigation
   * throws, the menu stays open.
   */
  private async goToTab(path: string) {
    await this.router.navigateByUrl(path);
    await this.menus.close();
  }

  /**
   * Waits until the signed-in user's attributes are set, because the flag is read synchronously
   * and could otherwise be judged without them. It is read once per sign-in: liveChatEnabled shows
   * false while waiting, and drops a pending answer when the user signs out.
   */
  private isChatOn() {
    return this.store.growthbookAuthenticatedAttributesSet$.pipe(
      take(1),
      map(() => this.flags.isEnabledSync(FeatureFlag.GladlyChat)),
    );
  }
}
