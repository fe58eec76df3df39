import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { Capacitor, SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core';
import { filter, fromEvent, map, pairwise, startWith, take } from 'rxjs';
import { appId } from '../../../../capacitor.config.json';
import { AppUpdateService } from '../../core/app-links/app-update-service';
import { DeepLinkService } from '../../core/app-links/deep-link-service';
import { PushNotificationService } from '../../core/app-links/push-notification-service';
import { AuthService } from '../../core/identity/auth-service';
import { StoreService } from '../../core/state/store-service';
import { hasChat } from '../../help/chat/gladly-chat-plugin';
import { GladlyService } from '../../help/chat/gladly-service';
import { NativePlugins } from '../../platform/device/native-plugins';
import { FeatureFlagIdService } from '../../platform/flags/feature-flag-id-service';
import { NetworkService } from '../../platform/network/network-service';
import { AppUpdateAlertService } from './app-update-alert-service';
import { goBackBySwipe } from './go-back-by-swipe';
import { leaveByBackButton } from './leave-by-back-button';

/** Starts what only a phone has: links into the app, notifications, and updates from a store. */
@Injectable({ providedIn: 'root' })
export class PhoneStartUp {
  private readonly injector = inject(Injector);
  private readonly plugins = inject(NativePlugins);
  private readonly auth = inject(AuthService);
  private readonly links = inject(DeepLinkService);
  private readonly flagIds = inject(FeatureFlagIdService);
  private readonly network = inject(NetworkService);
  private readonly updates = inject(AppUpdateService);
  private readonly updateAlerts = inject(AppUpdateAlertService);
  private readonly notifications = inject(PushNotificationService);
  private readonly store = inject(StoreService);
  private readonly chat = inject(GladlyService);

  begin() {
    if (Capacitor.isPluginAvailable('StatusBar')) void this.lightenStatusBar();
    runInInjectionContext(this.injector, leaveByBackButton);
    this.keepFieldInView();
    if (Capacitor.getPlatform() === 'ios') {
      goBackBySwipe();
      void this.showKeyboardButtons();
    }
    void this.setupDeeplinks();
    this.network.networkConnection$.pipe(take(1)).subscribe(({ connected }) => {
      if (connected) void this.updates.init();
    });
    this.network.offlineToOnline$.pipe(filter(() => !this.updates.initialized)).subscribe(() => void this.updates.init());
    this.updateAlerts.init();
    void this.notifications.registerPushNotifications();
    if (hasChat()) this.beginChat();
  }

  /** Tells the chat who signs in, and resets it when they sign out. */
  private beginChat() {
    void this.chat.init();
    this.store.authenticated$.pipe(filter(StoreService.nullUndefinedFilter)).subscribe((isSignedIn) => {
      if (isSignedIn) {
        this.chat.register();
        this.chat.login();
      } else {
        this.chat.clearUnreadCount();
        this.chat.unregister();
        this.chat.logout();
      }
    });
  }

  /** Uses light text, because the strip behind the status bar is dark on every page. */
  private async lightenStatusBar() {
    const { StatusBar, Style } = await this.plugins.statusBar();
    // The style is named after the background.
    await StatusBar.setStyle({ style: Style.Dark });
    // When an Android phone is turned, Capacitor applies the style that it remembers itself.
    await SystemBars.setStyle({ style: SystemBarsStyle.Dark, bar: SystemBarType.StatusBar });
  }

  /**
   * The keyboard makes the page lower, and could cover the field for which it opens. An iPhone reports the keyboard before the page gets
   * lower, but Android only afterwards. The field of an open list of airports is left out, because it is still scrolling to the top.
   */
  private keepFieldInView() {
    fromEvent(window, 'resize')
      .pipe(
        map(() => innerHeight),
        startWith(innerHeight),
        pairwise(),
        filter(([before, now]) => now < before),
      )
      .subscribe(([before]) => {
        const field = document.querySelector(':is(input, textarea):focus:not(shared-flight-search-station-selection.open *)');
        if (!field) return;
        const { top, bottom } = field.getBoundingClientRect();
        // Somebody who has scrolled away from the field would lose their place, for example when they turn the phone.
        if (bottom > 0 && top < before) field.scrollIntoView({ block: 'nearest' });
      });
  }

  /** The plugin removes "Done" and the arrows to the next field from an iPhone's keyboard. */
  private async showKeyboardButtons() {
    const { Keyboard } = await this.plugins.keyboard();
    await Keyboard.setAccessoryBarVisible({ isVisible: true });
  }

  /** The phone keeps the link that started the app until the first listener is there. */
  private async setupDeeplinks() {
    const { App } = await this.plugins.app();
    await App.addListener('appUrlOpen', ({ url }) => this.follow(url));
  }

  private follow(url: string) {
    if (url.includes('login/callback')) {
      this.links.handleDeepLinks(url);
      return;
    }
    this.auth.handleAuth0Response(url);
    // Only the identity provider's pages return with the app's own id in the link.
    if (url.includes(appId)) return;
    this.links.handleDeepLinks(url);
    this.flagIds.updateAnonIdManually(/idOverride=([^&]+)/.exec(url)?.[1]);
  }
}
