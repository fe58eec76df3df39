/*
 * Connects what the portal, the airline and the network report with what the traveller sees and
 * taps on board. Entering the page, a pull to refresh and several outside changes start a check,
 * which updates the access held by WifiService. The signals here turn that access into a tile, and
 * the tile's action selects an entry in the actions table. A finished check may also act by
 * itself: it requests access that is already paid for, continues a sale after login, or moves on
 * to another page. Checks, access requests and waiting for sponsors end when the traveller leaves.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, Injector, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import type { Observable } from 'rxjs';
import {
  catchError,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  map,
  merge,
  of,
  skip,
  startWith,
  Subject,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { BookingVisits } from '../../core/booking/booking-visits';
import { PromoLocation, PromoType } from '../../core/cms/cms-content';
import { CmsService } from '../../core/cms/cms-service';
import { ContentLinks } from '../../core/cms/content-links';
import { VIASAT_CONFIG } from '../../core/config/config-tokens';
import { AuthService } from '../../core/identity/auth-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { dateOf } from '../../core/model/time/calendar-day';
import { MessagingAccessState, WifiAccessState } from '../../core/model/wifi-access-state';
import { OnboardExperiencePaths } from '../../core/navigation/paths';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { ErrorService } from '../../platform/errors/error-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { firstUse } from '../../platform/loading/first-use';
import { lazily } from '../../platform/loading/lazily';
import { NetworkService } from '../../platform/network/network-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import type { AddTripDialogData } from '../../trips/list/add-trip-modal';
import { TopNavbar } from '../../ui/header/top-navbar';
import { lateDialogs } from '../../ui/modal/late-dialogs';
import { pageVisits } from '../../ui/page/page-visits';
import { pageWrites } from '../../ui/page/page-writes';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { SinglePromoBanner } from '../../widgets/editorial/blocks/single-promo-banner';
import { LandingPageView } from '../../widgets/editorial/landing/landing-page-view';
import { WifiAlreadyPurchased } from '../access/wifi-documents';
import { isPurchased } from '../access/wifi-grant';
import { WifiService } from '../access/wifi-service';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import { formatTimeToGo, readFlight } from '../portal/portal-flight';
import { TEST_DEVICE } from '../portal/portal-records';
import { WifiStore } from '../portal/wifi-store';
import { FlightProgress } from './flight-progress';
import { EsiPortalTag, SponsoredAccess } from './sponsored-access';
import { WifiPageButtons } from './wifi-page-buttons';
import type { TileAction } from './wifi-tile';
import { wifiTile } from './wifi-tile';

const NOT_ADDED = 'Failed to add WiFi to booking. Please try again later.';
const NOT_CONNECTED = 'There was an error connecting you to the internet. Please retry in a few minutes.';
const NOT_APPLIED = 'There was a problem with your request, please refresh this page and try again.';
const ABOUT_ADDING = 'It looks like your trip isn’t connected to your account. Please input your confirmation below to get connected';

/**
 * The keys are the names that openDialog takes. The loaders run once ahead of need below, and a
 * module that has been loaded then needs no network when its dialog opens.
 */
const DIALOGS = {
  addTrip: () => import('../../trips/list/add-trip-modal').then((file) => file.AddTripModal),
  connected: () => import('./wifi-enabled-modal').then((file) => file.WifiEnabledModal),
  messaging: () => import('./wifi-messaging-modal').then((file) => file.WifiMessagingModal),
};
const loadPromotion = () => import('./card-promotion');
// Travellers with a saved boarding pass load this page before the flight. On board it may be too late to load the rest.
void firstUse
  .then(() => Promise.all([import('../../ui/modal/dialog-service'), loadPromotion(), ...Object.values(DIALOGS).map((load) => load())]))
  .catch(() => undefined);

/** The first page on board, with the progress of the flight and the way to the internet. */
@Component({
  selector: 'booking-mobile-wifi',
  imports: [
    FlightProgress,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    LandingPageView,
    SinglePromoBanner,
    Skeleton,
    Sky,
    TopNavbar,
    WifiPageButtons,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './wifi-landing-page.html',
})
export class WifiLandingPage {
  private readonly wifi = inject(WifiService);
  private readonly portal = inject(OnboardNetworkService);
  private readonly wifiStore = inject(WifiStore);
  private readonly store = inject(StoreService);
  private readonly flags = inject(FeatureFlagService);
  private readonly network = inject(NetworkService);
  private readonly sponsors = inject(SponsoredAccess);
  private readonly sessions = inject(BookingVisits);
  private readonly storage = inject(StorageService);
  private readonly auth = inject(AuthService);
  private readonly openDialog = lateDialogs(DIALOGS);
  private readonly browser = inject(BrowserService);
  private readonly links = inject(ContentLinks);
  private readonly message = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly entertainment = inject(VIASAT_CONFIG).IFELink;

  /**
   * Ionic keeps a page alive beneath the pages opened above it. Work is therefore tied to entering
   * and leaving, as the same instance can be entered many times.
   */
  private readonly visits = pageVisits();
  protected readonly writes = pageWrites();
  /** True reads the trip from the airline again. */
  private readonly checkWanted = new Subject<boolean>();
  private readonly sponsoredWanted = new Subject<EsiPortalTag>();
  /**
   * Starts as true, so that a connected traveller sees the checking title and not a verdict before
   * the first check.
   */
  protected readonly isChecking = signal(true);

  /**
   * Repeated reports with the same value are dropped, so a change of another network property
   * doesn't start a new check.
   */
  private readonly connected$ = this.network.networkConnection$.pipe(
    map(({ connected }) => connected),
    distinctUntilChanged(),
  );
  /**
   * Counts as disconnected until the network has reported, which keeps the tile disabled.
   */
  protected readonly connected = toSignal(this.connected$, { initialValue: false });
  private readonly record = toSignal(this.wifiStore.onboardFlightInfo$);
  private readonly resources = toSignal(this.store.primaryResources$);
  /**
   * Stays empty until both the flight record and the stations are there. The order of the spreads
   * matters: values from readFlight replace those of the record, and timeToGo becomes a text. The
   * untouched record remains available as codes.
   */
  protected readonly flight = computed(() => {
    const record = this.record();
    const stations = this.resources()?.allStations.values;
    return record && stations && { ...record, ...readFlight(record, stations), codes: record, timeToGo: formatTimeToGo(record.timeToGo) };
  });

  private readonly canLookUp = this.flags.isEnabledSignal(FeatureFlag.UnauthWifiLookup);
  protected readonly tile = computed(() =>
    wifiTile(this.wifi.access(), {
      connected: this.connected(),
      lookup: this.canLookUp(),
      checking: this.isChecking(),
      granting: this.wifi.isGranting(),
    }),
  );
  protected readonly isWifiBusy = computed(() => this.writes.isBusy() || this.wifi.isGranting());
  protected readonly messagingTitle = computed(() =>
    this.wifi.messagingAccess() === MessagingAccessState.NO_ACCESS ? 'Get Free Messaging' : 'Messaging',
  );
  /**
   * Compares with false on purpose: while the ground connection is still unknown, the map stays
   * available to a connected device.
   */
  protected readonly mapUnavailable = computed(() => this.wifi.groundConnectionAvailable() === false || !this.connected());

  /**
   * With requireSync, Angular throws unless the store emits at once on subscription, so the signal
   * has no undefined state.
   */
  protected readonly isCardHolder = toSignal(this.store.isCardHolder$, { requireSync: true });
  /**
   * A signal made from a failed stream throws whenever it is read. Turning the failure into null
   * keeps the page working without a promotion.
   */
  protected readonly promotion = toSignal(
    inject(CmsService)
      .getSinglePromoBanner(PromoLocation.INFLIGHT_PAGE, PromoType.COBRAND_APPLY)
      .pipe(catchError(() => of(null))),
  );
  protected readonly isApplying = signal(false);

  constructor() {
    const { entered$, left$ } = this.visits;
    entered$.pipe(takeUntilDestroyed()).subscribe(() => this.portal.startOnboardProgressPolling());
    left$.pipe(takeUntilDestroyed()).subscribe(() => this.portal.stopOnboardProgressPolling());
    // A check during a sale would remove the sold wifi from the session.
    const isFree = () => !this.writes.isBusy();
    // Entering during a sale starts no check. A newer request replaces a running check through
    // switchMap. The takeUntil sits on the inner stream, so leaving cancels the check but keeps
    // the outer subscription ready for the next visit.
    merge(
      entered$.pipe(
        filter(isFree),
        map(() => false),
      ),
      this.checkWanted,
    )
      .pipe(
        switchMap((refresh) => this.check(refresh).pipe(takeUntil(left$))),
        takeUntilDestroyed(),
      )
      .subscribe();
    // Subscribes to the reasons anew at each entry, so changes during an absence don't pile up.
    // The check on entry covers them.
    entered$
      .pipe(
        switchMap(() => this.reasonsToCheck().pipe(filter(isFree), takeUntil(left$))),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.checkWanted.next(false));
    // A second request replaces the wait for the first. Completion means that access was gained or
    // the wait ran out, and the check that follows finds out which. The failure is caught on the
    // inner stream, because an error reaching the outer one would make later taps do nothing.
    // Leaving ends the wait without a check.
    this.sponsoredWanted
      .pipe(
        switchMap((tag) =>
          this.sponsors.redirectToESIPortal(tag).pipe(
            tap({ complete: () => this.checkWanted.next(true) }),
            catchError((failure: unknown) => this.tellOfFailure(NOT_CONNECTED, failure)),
            takeUntil(left$),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  protected refreshWifiState({ target }: RefresherCustomEvent) {
    // The tile itself shows that the check is running.
    void target.complete();
    this.wifi.startAsyncTasks();
    this.checkWanted.next(true);
  }

  /**
   * Also called by goOnWithSale, so a continued sale takes the same path as a tap. The action is
   * read at this moment: with the tile at 'pay', for example, actions.pay retrieves the booking
   * and then opens the payment. A null action does nothing beyond the analytics event.
   */
  protected onPrimaryButtonClicked() {
    this.analytics.sendClickEvent('onboard_wifi_tile', OnboardExperiencePaths.Payment);
    const { action } = this.tile();
    if (action) this.actions[action]();
  }

  protected onMessagingClicked() {
    if (this.wifi.messagingAccess() !== MessagingAccessState.NO_ACCESS) {
      void this.openDialog('messaging', {});
      return;
    }
    // If the wifi tile offers sponsored internet, the traveller is sent for that, otherwise for
    // sponsored messaging.
    const isInternetSponsored = this.tile().action === 'sponsored';
    this.sponsoredWanted.next(isInternetSponsored ? EsiPortalTag.SPONSORED_INTERNET : EsiPortalTag.SPONSORED_MESSAGING);
  }

  protected onIFEClicked() {
    this.analytics.sendClickEvent('onboard_movies_tile', this.entertainment);
    void this.browser.openPage(this.entertainment, { useExternalBrowser: true, isOnBoard: true });
  }

  protected onFlightMapClicked() {
    this.analytics.sendClickEvent('onboard_flight_map_tile', OnboardExperiencePaths.FlightMap);
    const flight = this.flight();
    if (!flight) return;
    const { origin, destination, number: flightNumber } = flight;
    // The day from the booking comes first. The day derived from the portal's record fills in when
    // no leg of the trip matches.
    const queryParams = { date: this.dayOnTrip() ?? flight.day, origin, destination, flightNumber };
    void this.router.navigate([MobileOnboardExperienceRoutes.FlightMap], { queryParams });
  }

  protected handleLandingPageLinkClicked(address: string) {
    if (address.includes(OnboardExperiencePaths.OnboardMenu))
      this.analytics.sendClickEvent('onboard_menu_tile', OnboardExperiencePaths.OnboardMenu);
    this.links.open(address, [{ tag: 'utm_campaign', value: 'wifi_marketing_promo' }]);
  }

  /**
   * Ignores further taps until the first has ended. The flag is cleared in finalize, so success,
   * failure and destruction of the page all release it. Leaving the page doesn't cancel the
   * request.
   */
  protected singlePromoBannerLinkClicked(link: string) {
    if (this.isApplying()) return;
    this.isApplying.set(true);
    defer(() => lazily(loadPromotion))
      .pipe(
        switchMap(({ CardPromotion }) => this.injector.get(CardPromotion).apply(link)),
        catchError((failure: unknown) => this.tellOfFailure(NOT_APPLIED, failure)),
        finalize(() => this.isApplying.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe();
  }

  /**
   * The Record type demands an entry for every TileAction, so an action added in wifi-tile.ts
   * doesn't compile until it is handled here.
   */
  private readonly actions: Readonly<Record<TileAction, () => void>> = {
    // Passes the function and not its current value, so the service can ask later whether the page
    // is still shown.
    sell: () => this.sell(this.wifi.sellWifi(this.visits.isShown)),
    pay: () => this.sell(this.wifi.retrieveBooking(this.visits.isShown)),
    grant: () => this.requestAccess(),
    retry: () => {
      this.wifi.resetAccessState();
      this.requestAccess();
    },
    checkAgain: () => this.checkWanted.next(true),
    logIn: () => this.logIn(),
    findTrip: () => void this.router.navigateByUrl(MobileOnboardExperienceRoutes.Search),
    addTrip: () => this.addTrip(),
    sponsored: () => this.sponsoredWanted.next(EsiPortalTag.SPONSORED_INTERNET),
    tellConnected: () => void this.openDialog('connected', {}),
  };

  /** Only acts on a finished check, because a running one knows nothing yet. */
  private check(refresh: boolean): Observable<unknown> {
    // When a new check replaces a running one, switchMap first unsubscribes the old one, whose
    // finalize sets this to false. Only then does this method run, so true is the value that
    // stays.
    this.isChecking.set(true);
    // The app may have started without a network, and the phone may have joined the cabin's network later.
    if (!this.connected()) void this.network.lookForAircraft();
    // The tap hears of completion before finalize has cleared isChecking, and followUp would give
    // up at once. The microtask lets finalize go first. A failed or cancelled check doesn't
    // complete at the tap, so it has no follow-up.
    return this.wifi.setInitialWifiState({ refresh }).pipe(
      finalize(() => this.isChecking.set(false)),
      tap({ complete: () => queueMicrotask(() => this.followUp()) }),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        // Ends the failed check quietly, which keeps the stream of checks alive for the next
        // request.
        return EMPTY;
      }),
    );
  }

  private followUp() {
    // Asks again, because another check may have started or the traveller may have left before the
    // microtask ran.
    if (this.isChecking() || !this.visits.isShown()) return;
    const state = this.wifi.wifiAccess();
    // Replaces this page, because Back would return here and lead away again.
    if (state === WifiAccessState.UNAVAILABLE) void this.router.navigateByUrl(MobileOnboardExperienceRoutes.WifiInfo, { replaceUrl: true });
    else if (isPurchased(state)) this.requestAccess();
    else this.goOnWithSale();
  }

  /** If the traveller had to log in to buy wifi, continues with the purchase, provided that they are still on the same flight. */
  private goOnWithSale() {
    // Reads the note that logIn has stored. If the traveller isn't signed in, or another check is
    // running by the time it arrives, the note is left for a later check.
    this.storage
      .getItem<{ flightId?: string }>(StorageKey.SellWifi)
      .pipe(
        filter((wanted) => !!wanted && this.store.snapshot().authenticated && !this.isChecking()),
        takeUntil(this.visits.left$),
      )
      .subscribe((wanted) => {
        // Removed before the comparison, so it works once at most. A note for flight 'A1' read on
        // flight 'B2' is dropped, and nothing is sold.
        this.storage.removeItem(StorageKey.SellWifi);
        const isSame = wanted?.flightId === this.record()?.flightId;
        // The check may have brought a better answer than a sale. If the tile now says
        // 'tellConnected', for example, nothing is bought.
        if (isSame && ['sell', 'pay'].includes(this.tile().action ?? '')) this.onPrimaryButtonClicked();
      });
  }

  /**
   * What counts is a change since the page was entered, so skip(1) leaves out the first value. For
   * the waived fee, startWith supplies that starting point: false on entry and true after an
   * update starts a check, while true on entry starts none. The emitted values don't matter, as
   * the subscriber just asks for a check.
   */
  private reasonsToCheck(): Observable<unknown> {
    const hasSignedInOrOut$ = this.store.authenticated$.pipe(skip(1), distinctUntilChanged());
    // The first flags may arrive after the page has opened.
    const isWaived$ = this.store.growthbookUpdated$.pipe(
      startWith(undefined),
      map(() => this.flags.isEnabledSync(FeatureFlag.WaiveWifiFee)),
      distinctUntilChanged(),
      skip(1),
      filter(Boolean),
    );
    // The portal may have withdrawn the access while the app was in the background.
    const isBack$ = this.store.appIsOpen$.pipe(
      filter((isOpen) => isOpen && this.wifi.wifiAccess() === WifiAccessState.FULL_ACCESS),
      filter(() => this.wifi.deviceInfo()?.deviceCategory !== TEST_DEVICE),
    );
    // The record is polled, so most emissions repeat the same flight. The ids 'A1', 'A1', 'B2'
    // lead to one check, at 'B2'.
    const isOtherFlight$ = this.wifiStore.onboardFlightInfo$.pipe(
      map(({ flightId }) => flightId),
      distinctUntilChanged(),
      skip(1),
    );
    // Without a connection, the previous check could find out little.
    const isConnected$ = this.connected$.pipe(skip(1), filter(Boolean));
    return merge(hasSignedInOrOut$, isWaived$, isBack$, isOtherFlight$, isConnected$);
  }

  /** If the traveller has left the page in the meantime, they don't find a payment when they come back. */
  private sell(booking$: Observable<unknown>) {
    // Emits whether the payment may open. False, for a traveller who has left or already owns
    // wifi, leads to a check that reads the trip again. After leaving, that check drops the added
    // wifi from the session. Other failures pass through and end in the NOT_ADDED text.
    const sold$ = booking$.pipe(
      map(() => this.visits.isShown()),
      catchError((failure: unknown) => {
        if (failure instanceof WifiAlreadyPurchased) return of(false);
        throw failure;
      }),
    );
    this.writes.run(sold$, {
      done: (isSold) => (isSold ? this.openPayment() : this.checkWanted.next(true)),
      failed: NOT_ADDED,
    });
  }

  private async openPayment() {
    const isOpen = await this.router.navigateByUrl(MobileOnboardExperienceRoutes.Payment);
    // The router resolves to a falsy value if the navigation didn't go through. Without a payment
    // page to take over the booking, it is let go here.
    if (!isOpen) this.sessions.letGo();
    return isOpen;
  }

  private requestAccess() {
    // Takes away the message of an earlier attempt, so it isn't still there while the new one
    // runs.
    this.message.close();
    this.wifi
      .upgradeAccess()
      .pipe(
        catchError((failure: unknown) => this.tellOfFailure(NOT_CONNECTED, failure)),
        takeUntil(this.visits.left$),
      )
      .subscribe();
  }

  private logIn() {
    // Stored before the login begins. The change of authentication then starts a check on this
    // page, whose follow-up finds the note and compares its flight with the current one.
    this.storage.setItem(StorageKey.SellWifi, { flightId: this.record()?.flightId });
    this.auth.loginUser(MobileOnboardExperienceRoutes.Base).pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }

  private addTrip() {
    const data: AddTripDialogData = {
      subtitle: ABOUT_ADDING,
      // The dialog makes the request itself through this function. On success, the check reads the
      // trip from the airline again and so takes in the new booking.
      addTripRequest: (code) => this.wifi.addBooking(code),
      onSuccess: () => this.checkWanted.next(true),
    };
    void this.openDialog('addTrip', { data });
  }

  /** The date in the booking is more reliable than the aircraft's clock. */
  private dayOnTrip() {
    const { booking, legKey } = this.wifi.wifiTripInfo();
    // Flattens journeys, segments and legs into one list, to find the leg that matches the current
    // flight. Without a booking there is no list, and the optional chaining below carries
    // undefined on.
    const legs = booking?.journeys.flatMap(({ segments }) => segments.flatMap((segment) => segment.legs));
    return dateOf(legs?.find((leg) => leg.legKey === legKey)?.designator.departure);
  }

  /**
   * Made for use in catchError: it informs the traveller, reports the error and returns an empty
   * stream, so the caller's stream completes instead of failing.
   */
  private tellOfFailure(text: string, failure: unknown) {
    this.message.tell(text, { failure, timeout: 5000 });
    this.errors.processError(failure);
    return EMPTY;
  }
}
