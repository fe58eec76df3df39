import { NgOptimizedImage } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input } from '@angular/core';
import { outputFromObservable, takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, lastValueFrom, map, of, Subject } from 'rxjs';
import { IdentityTokens } from '../../core/api/identity-tokens';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { LiveChat } from '../../platform/chat/live-chat';
import { firstUse } from '../../platform/loading/first-use';
import { NetworkService } from '../../platform/network/network-service';
import { ButtonsPrimary } from '../buttons/buttons-primary';
import { ChatBubble } from '../icons/chat-bubble';
import { ChatCount } from '../icons/chat-count';
import type { WayOn } from '../page/page-writes';
import { focusTitle } from './focus-title';
import { IconArrowBack } from './icon-arrow-back';
import { PageHistory } from './page-history';
import { ShownHeader } from './shown-header';
import { WifiBooking } from './wifi-booking';

// Loads the logo early, because some pages with it also open without a connection.
void firstUse.then(() => (new Image().src = 'assets/images/tavro_white_logo.svg'));

/**
 * The bar at the top of a page: the back button, the title or the airline's logo, and a button for logging in or for the chat. On board, it
 * shows the trip that the wifi is for.
 */
@Component({
  selector: 'booking-mobile-top-navbar',
  imports: [ButtonsPrimary, ChatBubble, ChatCount, IconArrowBack, NgOptimizedImage],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': 'theme()' },
  templateUrl: './top-navbar.html',
  styleUrl: './top-navbar.css',
})
export class TopNavbar {
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly history = inject(PageHistory);
  private readonly navigation = inject(NavController);
  private readonly outlet = inject(IonRouterOutlet, { optional: true });
  private readonly analytics = inject(AnalyticsService);
  private readonly identity = inject(IdentityTokens, { optional: true });
  private readonly chat = inject(LiveChat, { optional: true });
  protected readonly wifi = inject(WifiBooking, { optional: true });
  private readonly destroyRef = inject(DestroyRef);
  private readonly backSubject = new Subject<void>();

  readonly headerTitle = input('');
  /** What screen readers say after the title, because several pages share it. */
  readonly titleDetail = input('');
  readonly showBackButton = input(false, { transform: booleanAttribute });
  /** Where the back button goes if there is no previous page. */
  readonly defaultHref = input('');
  /** Where the traveller returns after logging in. Defaults to the current page. */
  readonly redirectUri = input('');
  /** Lets a page save what was chosen there before it continues with the login, whose page may replace the app. */
  readonly beforeLogin = input<(logIn: WayOn) => void>((logIn) => void logIn());
  readonly showLogo = input(false, { transform: booleanAttribute });
  readonly showChat = input(false, { transform: booleanAttribute });
  readonly showLogin = input(true, { transform: booleanAttribute });
  readonly theme = input<'dark' | 'light' | 'transparent' | 'sky-blue'>('dark');
  /** If the page listens to this, it decides itself where the back button goes. */
  readonly backAction = outputFromObservable(this.backSubject);

  private readonly connected = toSignal(inject(NetworkService).networkConnection$.pipe(map((status) => status.connected)));
  protected readonly signedIn = toSignal(this.store.authenticated$, { requireSync: true });
  protected readonly unreadCount = toSignal(this.chat?.unreadCount$ ?? of(0), { initialValue: 0 });
  /** Whether the traveller can log in from this page. On a desktop, the button is in the bar with the tabs. */
  readonly offersLogin = computed(() => !!this.connected() && this.showLogin() && this.signedIn() === false);
  protected readonly end = computed(() => {
    if (this.wifi?.activeBookingPnr()) return 'wifi';
    if (!this.connected()) return '';
    if (this.showChat()) return this.chat ? 'chat' : '';
    return this.offersLogin() ? 'login' : '';
  });

  constructor() {
    focusTitle();
    inject(ShownHeader).follow(this);
  }

  protected goBack() {
    this.analytics.sendClickEvent('go_back', 'click');
    if (this.backSubject.observed) this.backSubject.next();
    else if (this.history.leadsBack(this.outlet)) this.navigation.back();
    else if (this.outlet?.canGoBack()) void this.navigation.pop();
    else if (this.history.hasPageBehind) this.navigation.back();
    else if (this.defaultHref()) void this.navigation.navigateBack(this.defaultHref(), { replaceUrl: true });
  }

  logIn() {
    this.beforeLogin()(() => {
      const login$ = this.identity?.loginUser(this.redirectUri() || undefined) ?? EMPTY;
      return lastValueFrom(login$.pipe(takeUntilDestroyed(this.destroyRef)), { defaultValue: undefined });
    });
  }

  protected openChat() {
    const signedIn = this.signedIn();
    this.analytics.sendClickEvent(`top_navbar:Live Chat:logged_in=${signedIn}`, 'click');
    if (signedIn) this.chat?.openChat();
    else void this.router.navigateByUrl('/tabs/unauthenticated-live-chat');
  }
}
