import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import {
  combineLatest,
  distinctUntilChanged,
  filter,
  interval,
  map,
  merge,
  startWith,
  Subject,
  switchMap,
  take,
  tap,
  timer,
  withLatestFrom,
} from 'rxjs';
import { LoyaltyService } from '../core/account/loyalty-service';
import { LOYALTY_REWARD_NAME } from '../core/config/shared-texts';
import { FeatureFlag } from '../core/model/feature-flag';
import { firstNameOf } from '../core/model/first-name';
import { airlineNow } from '../core/model/time/airline-now';
import { MINUTE } from '../core/model/time/time-lengths';
import { TabName } from '../core/navigation/tab-name';
import { StoreService } from '../core/state/store-service';
import { nextTripDepartureIsWithin48Hours } from '../flight-status/next-trip/departure-windows';
import type { NextTripDisplayData } from '../flight-status/next-trip/next-trip-data';
import { NextTripService } from '../flight-status/next-trip/next-trip-service';
import { FeatureFlagService } from '../platform/flags/feature-flag-service';
import { NetworkService } from '../platform/network/network-service';
import { followResolutions } from '../trips/changed-flight/follow-resolutions';
import { taskAfterPaint } from '../ui/after-paint';
import { TopNavbar } from '../ui/header/top-navbar';
import { pageVisits } from '../ui/page/page-visits';
import { scrollUpWithTab } from '../ui/page/scroll-up-with-tab';
import { Skeleton } from '../ui/skeleton/skeleton';
import { Sky } from '../ui/sky/sky';
import { SkinnyBannerSlot } from '../widgets/skinny-banner/skinny-banner-slot';
import { CobrandSkinnyBanner } from './cobrand-banners/cobrand-skinny-banner';
import { CobrandSkinnyBannerV2 } from './cobrand-banners/cobrand-skinny-banner-v2';
import { HomeComponentService } from './content/home-component-service';
import { HomeContent } from './content/home-content';
import { followAircraft } from './follow-aircraft';
import { homeLayout, segmentsToShow } from './home-layout';
import type { ShownTrip } from './next-trip-card/home-trip';
import { HomeTrip } from './next-trip-card/home-trip';
import { FlightSearchMedia } from './search/flight-search-media';
import { MiniFlightSearch } from './search/mini-flight-search';
import { AppUpdateBanner } from './welcome/app-update-banner';
import { PointsBalance } from './welcome/points-balance';
import { WelcomeAboard } from './welcome/welcome-aboard';

/** How long the page waits for a next trip before it shows something else. */
const LONGEST_WAIT = 3000;
const BEFORE_SCROLLING = 750;

const hasTrip = (data: Partial<NextTripDisplayData> | undefined): data is NextTripDisplayData => !!data?.statusResult;

/** The app's first page: the next trip with its next step, else an invitation to search. */
@Component({
  selector: 'app-home',
  imports: [
    AppUpdateBanner,
    CobrandSkinnyBanner,
    CobrandSkinnyBannerV2,
    FlightSearchMedia,
    HomeContent,
    HomeTrip,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    MiniFlightSearch,
    PointsBalance,
    Skeleton,
    SkinnyBannerSlot,
    Sky,
    TopNavbar,
    WelcomeAboard,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './home-page.html',
  styleUrl: './home-page.css',
})
export class HomePage {
  private readonly nextTrips = inject(NextTripService);
  private readonly store = inject(StoreService);
  private readonly flags = inject(FeatureFlagService);
  private readonly network = inject(NetworkService);
  private readonly loyalty = inject(LoyaltyService);
  protected readonly editorial = inject(HomeComponentService);
  private readonly visits = pageVisits();
  private readonly pulled$ = new Subject<void>();

  private readonly content = viewChild(IonContent);

  protected readonly user = toSignal(this.store.userNullable$);
  protected readonly firstName = computed(() => firstNameOf(this.user()?.profile));
  protected readonly points = toSignal(this.store.redeemablePoints$, { requireSync: true });
  private readonly isSignedIn = toSignal(this.store.authenticated$);
  private readonly isKnownCardHolder = toSignal(
    combineLatest([this.store.isCardHolder$, this.store.hasGottenCardholderData$]).pipe(map(([is, isKnown]) => (isKnown ? is : undefined))),
  );
  protected readonly isCobrandCardHolder = computed(() => !!this.user() && !!this.isKnownCardHolder());

  /** Read only when the page is entered, so that a new flag doesn't rearrange it under the traveller's thumb. */
  private readonly variant = signal(this.readVariant());
  protected readonly layout = computed(() => homeLayout(this.variant()));

  private readonly nextTrip = toSignal(this.nextTrips.nextTripDisplayData$);
  private readonly now$ = merge(interval(MINUTE), this.visits.entered$, this.store.appIsOpen$).pipe(map(airlineNow));
  private readonly now = toSignal(this.now$, { initialValue: airlineNow() });
  private readonly hasWaited = toSignal(timer(LONGEST_WAIT).pipe(map(() => true)), { initialValue: false });

  /** The trip on the card; undefined without a trip in the next few days. */
  protected readonly shownTrip = computed((): ShownTrip | undefined => {
    const trip = this.nextTrip();
    if (!hasTrip(trip)) return undefined;
    const segments = segmentsToShow(trip.statusResult, this.now());
    const code = trip.statusResult.journey.designator.destination;
    if (!segments.length) return undefined;
    return { trip, segments, destination: trip.stationInformation[code]?.locationName ?? code };
  });
  /** A member's trip may still be loading. */
  protected readonly isWaiting = computed(() => this.isSignedIn() !== false && !this.nextTrip() && !this.hasWaited());
  /** Offers for the airline's card wait until the app knows whether the traveller has one. */
  protected readonly knowsCardHolder = computed(
    () => this.isSignedIn() === false || this.isKnownCardHolder() !== undefined || this.hasWaited(),
  );
  /** Set once the traveller has begun a search here. The search then stays, and a trip that is found later appears below it. */
  protected readonly isSearching = signal(false);
  protected readonly hasContent = signal(false);
  /** True until the trip has been reloaded after the traveller answered a flight change. */
  protected readonly isResolving = signal(false);
  protected readonly wifiAvailable$ = followAircraft();
  protected readonly minutesAgo = this.nextTrips.minutesAgo;
  protected readonly pointsName = LOYALTY_REWARD_NAME;

  constructor() {
    const readResolved = () => this.nextTrips.findNextTrip(() => this.isResolving.set(false));
    this.visits.entered$.pipe(takeUntilDestroyed()).subscribe(() => {
      this.variant.set(this.readVariant());
      if (this.shownTrip()) this.isSearching.set(false);
      // The answer may have ended while another page was open, and only that page was notified.
      if (this.isResolving()) readResolved();
    });
    followResolutions(() => this.isResolving.set(true), readResolved);
    this.keepTripFresh();
    this.keepPointsFresh();
    this.network.offlineToOnline$.pipe(takeUntilDestroyed()).subscribe(() => this.nextTrips.findNextTrip());
    const connected$ = this.network.networkConnection$.pipe(
      take(1),
      filter(({ connected }) => connected),
    );
    // Requests the content while the page is still being built. The page shows it once it has been drawn.
    connected$
      .pipe(
        switchMap(() => this.editorial.getShownContent()),
        takeUntilDestroyed(),
      )
      .subscribe();
    const afterDrawing = taskAfterPaint();
    // The editors' content would hold up the search.
    merge(this.visits.entered$.pipe(switchMap(() => connected$)), this.network.offlineToOnline$)
      .pipe(
        filter(() => !this.hasContent()),
        takeUntilDestroyed(),
      )
      .subscribe(() => afterDrawing(() => this.getHomePageCMS()));
    scrollUpWithTab(TabName.Home, this.content);
  }

  protected refreshNextTripData({ target }: RefresherCustomEvent) {
    this.pulled$.next();
    this.nextTrips.findNextTrip(() => void target.complete());
  }

  private getHomePageCMS() {
    this.editorial.setUpHomePageCms(({ fragment }) => {
      this.hasContent.set(true);
      // Scrolls once the content is rendered, unless the traveller has moved on in the meantime.
      if (fragment) setTimeout(() => this.visits.isShown() && document.getElementById(fragment)?.scrollIntoView(), BEFORE_SCROLLING);
    });
  }

  private readVariant() {
    return this.flags.getFeatureFlagValueSync(FeatureFlag.AppHomeScreenMultivariantTest);
  }

  /** Points change while other pages are open. The login loads the first balance, so this waits for it unless that load failed. */
  private keepPointsFresh() {
    merge(this.visits.entered$, this.visits.cameBack$, this.pulled$)
      .pipe(
        withLatestFrom(this.network.networkConnection$),
        filter(([, { connected }]) => connected && !!this.isSignedIn()),
        filter(() => this.store.snapshot().redeemablePoints >= 0 || this.hasWaited()),
        switchMap(() => this.loyalty.getRedeemablePoints()),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /**
   * Refreshes the flight's status every minute within two days of the departure, as long as there is a network and the traveller sees the
   * page. Travellers who come back to it see the trip as it is now.
   */
  private keepTripFresh() {
    const { entered$, left$, cameBack$, isShown } = this.visits;
    const isSeen$ = merge(
      entered$.pipe(map(() => true)),
      left$.pipe(map(() => false)),
      this.store.appIsOpen$.pipe(map((isOpen) => isOpen && isShown())),
    ).pipe(startWith(isShown()));
    // A first search that failed has left nothing to show.
    merge(cameBack$, entered$.pipe(filter(() => !this.nextTrip() || this.minutesAgo() > 0)))
      .pipe(
        filter(() => !!this.isSignedIn()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.nextTrips.findNextTrip());
    combineLatest([this.nextTrips.nextTripDisplayData$, this.network.networkConnection$, isSeen$, merge(timer(0), this.now$)])
      .pipe(
        // With a trip at the top, the page is useful offline too, such as at a gate without a signal.
        tap(([trip]) => this.store.homeWorksOffline.next(segmentsToShow(trip.statusResult, airlineNow()).length > 0)),
        map(
          ([trip, { connected }, isSeen]) =>
            isSeen && connected && hasTrip(trip) && nextTripDepartureIsWithin48Hours(trip.statusResult, airlineNow()),
        ),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe((isNear) => (isNear ? this.nextTrips.safeStartBackgroundRefresh() : this.nextTrips.safeStopBackgroundRefresh()));
  }
}
