/*
 * Turns the login state, the connection, the feature flags and the saved passes into signals, from
 * which `moreSections` picks the entries to show, again whenever one of them changes. A press on
 * an entry goes to `open`, which logs in, starts the chat, or opens a page in the app or on the
 * website, and reports the press. For members, the row with the name waits until the points arrive
 * or a time limit passes. The constructor also starts `openChatOnLoad`, which continues a chat
 * request that was interrupted by a login.
 */
import { formatNumber } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, map, merge, of, startWith, switchMap, timer } from 'rxjs';
import logo from '../../../../public/assets/images/tavro_light_logo.svg' with { loader: 'dataurl' };
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { AuthService } from '../../core/identity/auth-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { firstNameOf } from '../../core/model/first-name';
import { MobileProfileRoutes } from '../../core/navigation/routes';
import { TabName } from '../../core/navigation/tab-name';
import { TabsService } from '../../core/navigation/tabs-service';
import { StoreService } from '../../core/state/store-service';
import { SelectBenefitsIndicatorService } from '../../loyalty/select-benefits/select-benefits-indicator-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { lazily } from '../../platform/loading/lazily';
import { NetworkService } from '../../platform/network/network-service';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { RaisedMarks } from '../../ui/format/raised-marks';
import { TopNavbar } from '../../ui/header/top-navbar';
import { ChatBubble } from '../../ui/icons/chat-bubble';
import { ChatCount } from '../../ui/icons/chat-count';
import { Chevron } from '../../ui/icons/chevron';
import { OpenInANewTab } from '../../ui/icons/open-in-a-new-tab';
import { TavroCheck } from '../../ui/icons/tavro-check';
import { DialogService } from '../../ui/modal/dialog-service';
import { scrollUpWithTab } from '../../ui/page/scroll-up-with-tab';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { GladlyService } from '../chat/gladly-service';
import type { MoreEntry } from './more-entries';
import { legalEntries, moreSections } from './more-entries';
import { openChatOnLoad } from './open-chat-on-load';
import { tapCounter } from './tap-counter';
import { UserCircleIcon } from './user-circle-icon';

/** If the points haven't arrived by then, the member's name is shown without them. */
const POINTS_LIMIT_MILLIS = 10_000;

/** The page with links to everything: the app's pages, the airline's website and the chat. */
@Component({
  selector: 'booking-mobile-more',
  imports: [
    ButtonsTextLink,
    ChatBubble,
    ChatCount,
    Chevron,
    IonContent,
    OpenInANewTab,
    RaisedMarks,
    RouterLink,
    Skeleton,
    Sky,
    TavroCheck,
    TopNavbar,
    UserCircleIcon,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './more-page.html',
  styleUrl: './more-page.css',
})
export class MorePage {
  private readonly store = inject(StoreService);
  private readonly auth = inject(AuthService);
  private readonly chat = inject(GladlyService);
  private readonly router = inject(Router);
  private readonly browser = inject(BrowserService);
  private readonly dialogs = inject(DialogService);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  private readonly config = inject(KVQ_CONFIG);
  private readonly flags = inject(FeatureFlagService);
  private readonly tabs = inject(TabsService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly benefits = inject(SelectBenefitsIndicatorService);
  private readonly savedPasses = inject(BoardingPassCacheService);

  /**
   * Handed on as a signal rather than a value, because the view doesn't exist yet when the
   * constructor runs.
   */
  private readonly content = viewChild(IonContent);

  protected readonly logo = logo;
  /**
   * Null means that the login state isn't known yet. `requireSync` makes this throw if the store
   * doesn't emit as soon as it is subscribed to.
   */
  protected readonly signedIn = toSignal(this.store.authenticated$.pipe(map((isSignedIn) => isSignedIn ?? null)), { requireSync: true });
  /**
   * Counts as online until the network service reports, so that the entries that need a connection
   * aren't hidden at first.
   */
  protected readonly online = toSignal(inject(NetworkService).networkConnection$.pipe(map(({ connected }) => connected)), {
    initialValue: true,
  });
  private readonly buyTavroPointsEnabled = this.flags.isEnabledSignal(FeatureFlag.BuyTavroPoints);
  /**
   * Decides between "Info & FAQs", a page in the app, and "Support FAQs" on the website.
   */
  private readonly aiSearchEnabled = this.flags.isEnabledSignal(FeatureFlag.GladlyMobileAiSearch);
  protected readonly unreadCount = toSignal(this.chat.unreadCount$, { initialValue: 0 });
  protected readonly previousTabHref = toSignal(this.tabs.previousSelectedTab$.pipe(map((tab) => `/tabs/${tab}`)), { initialValue: '' });

  private readonly user = toSignal(this.store.userNullable$);
  /**
   * Undefined without a user. A missing last name becomes an empty string, so that the word "null"
   * is never shown.
   */
  protected readonly fullUserName = computed(() => {
    const profile = this.user()?.profile;
    return profile && `${firstNameOf(profile)} ${profile.lastName ?? ''}`;
  });
  /**
   * Negative numbers stand for unknown points.
   */
  private readonly points = toSignal(this.store.loyaltyPoints$, { initialValue: -1 });
  /**
   * Zero is a real balance and is shown; only negative numbers give an empty text. For example,
   * 1200000 starts with "1,200,000", followed by the name of the points.
   */
  protected readonly loyaltyPoints = computed(() =>
    this.points() < 0 ? '' : `${formatNumber(this.points(), 'en-US')} ${LOYALTY_REWARD_NAME}`,
  );
  /** Once visible, the row with the name stays until the traveller signs out. */
  protected readonly loyaltyPointsReceived = toSignal(
    this.store.authenticated$.pipe(switchMap((isSignedIn) => (isSignedIn ? this.pointsCome() : of(false)))),
  );

  protected readonly sections = computed(() =>
    moreSections({
      isOnline: this.online(),
      hasBoardingPass: this.savedPasses.hasCachedBoardingPass(),
      isSignedIn: this.signedIn(),
      buysPoints: this.buyTavroPointsEnabled(),
      answersQuestions: this.aiSearchEnabled(),
    }),
  );
  protected readonly hasUnselectedBenefits = this.benefits.hasUnselectedBenefits;
  protected readonly legalEntries = legalEntries;
  protected readonly profile = MobileProfileRoutes.Profile;
  /**
   * Version 1.2 would be shown as "1.2" in production and as "1.2-test" in any other environment.
   */
  protected readonly appVersion = `${this.config.version}${this.config.envName === 'production' ? '' : '-test'}`;
  private readonly countTap = tapCounter(1000);

  constructor() {
    // Has to be called while the page is being constructed, because it uses `inject`.
    openChatOnLoad();
    this.benefits.ensureLoaded();
    scrollUpWithTab(TabName.More, this.content);
  }

  protected async open(entry: MoreEntry) {
    // The text replaces `report` only if that is undefined. An empty string is kept, and so stops
    // the report at the end of this method.
    const { text, report = text, path, address, content, action } = entry;
    // Both actions return early because they send their own reports; going on would report the
    // press twice.
    if (action === 'logIn') return this.logIn();
    if (action === 'chat') return this.handleLiveChatClick();
    if (path) void this.router.navigateByUrl(path);
    // The report waits for the browser, so a page that fails to open with an error isn't reported.
    if (address) await this.navigate(address, content);
    if (report) this.report(report);
  }

  protected logOut() {
    this.report('Log Out');
    // Outside the constructor there is no injection context, so `takeUntilDestroyed` needs the
    // `DestroyRef` passed in.
    this.auth.logoutUser().pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }

  /** Opens a tool for testers after three quick taps. */
  protected openFeatureFlagTool() {
    // The environment is checked first, so taps in production aren't even counted. Elsewhere the
    // first two quick taps give 1 and 2 and stop here, and the third goes on.
    if (this.config.envName === 'production' || this.countTap() < 3) return;
    // The dynamic import loads the tool's code only when it is wanted.
    void lazily(() => import('../flag-tool/storage-manipulator')).then(({ StorageManipulator }) => this.dialogs.open(StorageManipulator));
  }

  private logIn() {
    this.report('log_in');
    this.auth.loginUser('/tabs/more').pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }

  private handleLiveChatClick() {
    // An unknown login state is null and therefore leads to the page for signed-out travellers,
    // while the report still tells null from false.
    const isSignedIn = this.signedIn();
    this.report(`Live Chat:logged_in=${isSignedIn}`);
    if (isSignedIn) this.chat.openChat();
    else void this.router.navigateByUrl('/tabs/unauthenticated-live-chat');
  }

  private navigate(address: string, utmContent?: string) {
    const utmTags = [{ tag: 'utm_campaign', value: 'app_menu' }];
    // Entries without `content` are opened with the campaign tag alone.
    if (utmContent) utmTags.push({ tag: 'utm_content', value: utmContent });
    return this.browser.openPage(address, { utmTags });
  }

  private report(name: string) {
    this.analytics.sendClickEvent(`hamburger_menu:${name}`, 'click');
  }

  /**
   * Starts with false and turns true at the first known balance, zero included, or after the time
   * limit, whichever is first. Nothing here goes back to false, so points that become unknown
   * later don't hide the name. `switchMap` in `loyaltyPointsReceived` drops this stream and its
   * timer when the login state changes.
   */
  private pointsCome() {
    return merge(this.store.loyaltyPoints$.pipe(filter((points) => points >= 0)), timer(POINTS_LIMIT_MILLIS)).pipe(
      map(() => true),
      startWith(false),
    );
  }
}
