import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { EventType, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { catchError, defer, distinctUntilChanged, EMPTY, filter, map, merge, retry, switchMap, take, withLatestFrom } from 'rxjs';
import { environment } from '../../../environments/environment';
import { AccountRecovery } from '../../core/account/account-recovery';
import { BookingInitService } from '../../core/api/booking-init-service';
import { IdentityTokens } from '../../core/api/identity-tokens';
import { VexaErrorService } from '../../core/api/vexa-error-service';
import { earlierCommits, lastSentCommit, removeOldCommits } from '../../core/booking/last-sent-commit';
import type { SentCommit } from '../../core/booking/pending-commit';
import { SkinnyBannerService } from '../../core/cms/skinny-banner-service';
import type { PrimaryResources } from '../../core/model/resources';
import { isConfirmation } from '../../core/navigation/flow';
import { MobileCheckInRoutes, MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { SessionEnd, SessionLife } from '../../core/session/session-life';
import { duringCommit } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { PlatformService } from '../../platform/device/platform-service';
import { lazily } from '../../platform/loading/lazily';
import { NetworkService } from '../../platform/network/network-service';
import { readSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { appPageTitles } from '../page-titles/page-titles';
import { PageTitlesService } from '../page-titles/page-titles-service';
import { AppReset } from './app-reset';
import { tellOfErrors } from './error-toasts';
import { Foreground } from './foreground';
import { LostGuests } from './lost-guests';
import { MemberTraces } from './member-traces';
import { NetworkCalls } from './network-calls';
import { removeOldTraces } from './remove-old-traces';
import { SessionExpiry } from './session-expiry';
import { TimeToBuy } from './time-to-buy';

/** Starts everything that runs as long as the app. Nothing here waits, and a failure doesn't stop the rest. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly injector = inject(Injector);
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  private readonly network = inject(NetworkService);
  private readonly calls = inject(NetworkCalls);
  private readonly reset = inject(AppReset);
  private readonly expiry = inject(SessionExpiry);
  private readonly foreground = inject(Foreground);
  private readonly analytics = inject(GoogleAnalyticsService);

  /** The order matters: subscribers must be there before their streams begin. */
  begin() {
    this.store.environmentConfigSubject.next(environment);
    this.showStoredResources();
    runInInjectionContext(this.injector, tellOfErrors);
    this.followInterruptedCommit();
    this.followTokenErrors();
    this.network.offlineToOnline$.subscribe(() => this.calls.catchUp());
    this.expiry.setupSessionRecovery();
    this.injector.get(TimeToBuy).follow();
    this.notePages();
    this.injector.get(LostGuests).followRefusals();
    this.injector.get(MemberTraces).follow();
    this.followAccount();
    this.recoverAccount();
    this.injector.get(BookingInitService).initialize();
    void this.injector.get(PlatformService).initialize();
    void this.network.init();
    this.injector.get(PageTitlesService).trackPageChange({ pageTitles: appPageTitles }, () => this.analytics.handlePageView());
    this.network.networkConnection$.pipe(take(1)).subscribe(({ connected }) => {
      if (connected) this.calls.initialNetworkCalls();
    });
    this.injector.get(SkinnyBannerService).getSkinnyBannerCms();
    this.analytics.setUserId();
  }

  /** Starts what no traveller waits for, after the first screen. */
  async beginLater() {
    this.bringPaymentScripts();
    removeOldTraces().catch(() => {
      // The next start tries again.
    });
    if (Capacitor.isNativePlatform())
      void lazily(() => import('./phone-start-up')).then(({ PhoneStartUp }) => this.injector.get(PhoneStartUp).begin());
    void lazily(() => import('./wifi-setup-service')).then(({ WifiSetupService }) => this.injector.get(WifiSetupService).initService());
    await this.foreground.follow();
    const { BarclaysOfferingService } = await lazily(() => import('./barclays-offering-service'));
    this.injector.get(BarclaysOfferingService).getBarclaysOffering();
  }

  /**
   * If a reload has cut off a commit, finds out its outcome. Until then nothing may end its session or change its booking. The payment page
   * for wifi on board does this itself, because it also has to connect the device. If travellers go on without knowing the outcome, the app
   * asks for it in the background.
   */
  private followInterruptedCommit() {
    removeOldCommits();
    const urlOfSent = () => readSession<SentCommit>(StorageKey.PendingCommit)?.url;
    const isOnBoard = (url?: string) => !!url?.startsWith(MobileOnboardExperienceRoutes.Base);
    const load$ = defer(() => lazily(() => import('./interrupted-commit'))).pipe(
      retry({ delay: 2000 }),
      map(({ InterruptedCommit }) => this.injector.get(InterruptedCommit)),
    );
    this.store.commitLeftOpen$
      .pipe(
        filter(() => !isOnBoard(urlOfSent())),
        switchMap(() => load$),
      )
      .subscribe((commit) => void commit.keepAsking());
    // Members who logged out before they knew the outcome hear of it when they sign in again.
    this.store.customerNumberNullable$
      .pipe(
        distinctUntilChanged(),
        filter(() => earlierCommits().length > 0),
        switchMap(() => load$),
      )
      .subscribe((commit) => void commit.askEarlier());
    const url = urlOfSent();
    if (url && !(isOnBoard(url) && location.pathname === url))
      duringCommit(this.store, () => load$.pipe(switchMap((commit) => commit.learn()))).subscribe((leadOn) => void leadOn());
  }

  /** Loads the scripts of the wallets and the pay-monthly provider with the first trip, so that they are ready for its payment. */
  private bringPaymentScripts() {
    const load = () => lazily(() => import('../../payment/scripts/payment-scripts'));
    this.store.booking$
      .pipe(
        take(1),
        switchMap(load),
        // The payment page loads them too.
        catchError(() => EMPTY),
      )
      .subscribe(({ PaymentScripts }) => this.injector.get(PaymentScripts).begin());
  }

  /** Shows the stored cities until the new ones arrive. */
  private showStoredResources() {
    this.storage.getItem<{ value?: PrimaryResources }>('primaryResources').subscribe((stored) => {
      if (stored?.value) this.store.primaryResourcesSubject.next(stored.value);
    });
  }

  private followTokenErrors() {
    const { auth0TokenError$, navTokenError$ } = this.injector.get(VexaErrorService);
    const router = this.injector.get(Router);
    // Don't sign travellers out while they are being charged or have a boarding pass under a scanner. The next request reports it again.
    const isFree = () => {
      const isPaying = this.store.commitUnderWay.value || !!lastSentCommit();
      // The log-out would replace the page that tells the traveller what they have bought.
      return !isPaying && !router.url.includes(MobileCheckInRoutes.BoardingPasses) && !isConfirmation(router.url);
    };
    // A refusal that arrives after the sign-out must not open the provider's log-out page again.
    const isSignedIn = () => !!this.injector.get(IdentityTokens).currentAuth0Token;
    auth0TokenError$.pipe(filter(isFree), filter(isSignedIn)).subscribe(() => this.reset.logOut('refused'));
    navTokenError$.subscribe(() => this.injector.get(SessionLife).end(SessionEnd.Refused));
  }

  private notePages() {
    const opened$ = this.injector.get(Router).events.pipe(filter((event) => event.type === EventType.NavigationEnd));
    opened$
      .pipe(switchMap(({ url }) => this.storage.getItem<string>(StorageKey.PreviousUrl).pipe(map((previous) => ({ url, previous })))))
      .subscribe(({ url, previous }) => {
        if (url !== '/' && url !== previous) this.storage.setItem(StorageKey.PreviousRoute, url);
      });
  }

  private recoverAccount() {
    const router = this.injector.get(Router);
    const opened$ = router.events.pipe(
      filter((event) => event.type === EventType.NavigationEnd),
      map(({ urlAfterRedirects }) => urlAfterRedirects.split(/[?#]/)[0]!),
      distinctUntilChanged(),
    );
    const cameBack$ = this.store.appIsOpen$.pipe(
      filter(Boolean),
      map(() => router.url.split(/[?#]/)[0]!),
    );
    merge(opened$, cameBack$)
      .pipe(
        withLatestFrom(this.network.networkConnection$),
        filter(([, { connected }]) => connected),
      )
      .subscribe(([path]) => this.injector.get(AccountRecovery).openPage(path));
  }

  /** Travellers who have signed in may have to complete their account before they continue. */
  private followAccount() {
    this.store.authenticated$
      .pipe(
        filter(Boolean),
        take(1),
        switchMap(() => lazily(() => import('./account-dialogs'))),
        retry({ delay: 1000 }),
      )
      .subscribe(({ AccountDialogs }) => this.injector.get(AccountDialogs).follow());
  }
}
