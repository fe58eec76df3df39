import type { ElementRef } from '@angular/core';
import { afterNextRender, ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { EventType, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import type { ViewDidEnter } from '@ionic/angular';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { of } from 'rxjs';
import { MobileBookingRoutes, MobileMyTripsRoutes } from '../../core/navigation/routes';
import { TabName } from '../../core/navigation/tab-name';
import { BAR_TABS, TABS } from '../../core/navigation/tabs';
import { TabsService } from '../../core/navigation/tabs-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { LiveChat } from '../../platform/chat/live-chat';
import { NativePlugins } from '../../platform/device/native-plugins';
import { NetworkService } from '../../platform/network/network-service';
import { ShownHeader } from '../../ui/header/shown-header';
import { ChatCount } from '../../ui/icons/chat-count';
import { opensNewTab } from '../../ui/page/opens-new-tab';
import { leadBackOnline } from '../offline/lead-back-online';
import { hasBenefitsToChoose } from './benefits-to-choose';
import { ImagePreloadService } from './image-preload-service';
import { keepTabPages } from './keep-tab-pages';
import { OfflineModeBanner } from './offline-mode-banner';
import { TabContainer } from './tab-container';

/** The five tabs, and the page of the current one. */
@Component({
  selector: 'app-tabs',
  imports: [ChatCount, IonTabBar, IonTabButton, TabContainer, OfflineModeBanner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './tabs-page.html',
  styleUrl: './tabs-page.css',
})
export class TabsPage implements ViewDidEnter {
  private readonly tabs = inject(TabsService);
  private readonly router = inject(Router);
  private readonly analytics = inject(AnalyticsService);
  private readonly plugins = inject(NativePlugins);

  private readonly container = viewChild(TabContainer);
  private readonly bar = viewChild(IonTabBar);
  private readonly navigation = viewChild.required<ElementRef<HTMLElement>>('navigation');

  protected readonly buttons = BAR_TABS.map((tab) => ({ ...TABS[tab], tab }));
  protected readonly selected = toSignal(this.tabs.selectedTab$);
  protected readonly unreadCount = toSignal(inject(LiveChat, { optional: true })?.unreadCount$ ?? of(0), { initialValue: 0 });
  protected readonly header = inject(ShownHeader).current;
  protected readonly hasUnselectedBenefits = hasBenefitsToChoose();
  private readonly connection = toSignal(inject(NetworkService).networkConnection$);

  constructor() {
    const images = inject(ImagePreloadService);
    keepTabPages(() => this.container()?.outlet);
    leadBackOnline();
    // The kit's buttons would swallow a click that opens a new tab.
    afterNextRender(() =>
      this.navigation().nativeElement.addEventListener('click', (event) => opensNewTab(event) && event.stopPropagation(), true),
    );
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event.type === EventType.NavigationEnd && event.url.includes(MobileBookingRoutes.Base)) images.preload();
    });
  }

  /** The phone shows its own splash screen until this page has opened. */
  ionViewDidEnter() {
    if (Capacitor.isNativePlatform()) void this.plugins.splashScreen().then(({ SplashScreen }) => SplashScreen.hide());
  }

  protected press(tab: TabName, event: Event) {
    if (tab === TabName.Profile) {
      // The account always opens at its menu. The container would open the page that was last used.
      event.stopPropagation();
      this.tabs.navigateToTabRoot(tab);
      return;
    }
    const route = (tab === TabName.MyTrips && this.listFromCopy()) || this.tabs.needTabReset(`/tabs/${tab}`).route;
    if (route) {
      // The container would open the page whose trip was discarded, or the trip whose saved copy is shown.
      event.stopPropagation();
      void this.router.navigateByUrl(route);
    }
    const isOffline = tab === TabName.MyTrips && !this.connection()?.connected;
    this.tabs.selectedTab.next(isOffline ? TabName.MyTripsOffline : tab);
    if (tab === TabName.More) this.analytics.sendClickEvent('nav_bar:hamburger', 'click');
  }

  /** A saved trip leads to the saved list, which opens at once. From there, another press asks the airline again. */
  private listFromCopy(): string | undefined {
    const { url } = this.router;
    if (!url.startsWith(MobileMyTripsRoutes.OfflineBase)) return undefined;
    return url.startsWith(MobileMyTripsRoutes.OfflineBooking) ? MobileMyTripsRoutes.OfflineBase : TABS[TabName.MyTrips].root;
  }

  protected showTab(name: string) {
    this.tabs.handleTabsDidChange(name);
    // Trips saved for offline use have no button of their own.
    const bar = this.bar();
    if (bar && (name as TabName) === TabName.MyTripsOffline) bar.selectedTab = TabName.MyTrips;
  }

  protected isLabelSelected(tab: TabName) {
    const selected = this.selected() === TabName.MyTripsOffline ? TabName.MyTrips : this.selected();
    return tab === selected;
  }
}
