import { inject, Injectable } from '@angular/core';
import { EventType, NavigationCancellationCode, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { distinctUntilChanged, filter, map, pairwise, shareReplay, startWith, Subject } from 'rxjs';
import { getTabFromUrl } from './get-tab-from-url';
import { MobileBookingRoutes, MobileMyTripsRoutes, MobileOtherRoutes, MobileProfileRoutes } from './routes';
import { TabName } from './tab-name';

/** Where each tab begins, and the flag that makes it begin there again. The first that fits an address counts. */
const ROOTS = [
  { tab: TabName.Home, flag: 'homeCleared', route: MobileOtherRoutes.Home },
  { tab: TabName.MyTrips, flag: 'myTripsCleared', route: MobileMyTripsRoutes.Base },
  { tab: TabName.Booking, flag: 'bookingCleared', route: MobileBookingRoutes.Base },
  { tab: TabName.Profile, flag: 'profileCleared', route: MobileProfileRoutes.Profile },
  { tab: TabName.More, flag: 'moreCleared', route: '/tabs/more' },
] as const;

const isTabName = (name: string): name is TabName => Object.values<string>(TabName).includes(name);
const isWithin = (url: string, route: string) => url.startsWith(route) && /^([/?#]|$)/.test(url.slice(route.length));

/** Knows which tab is shown, and which tabs must begin at their root page again. */
@Injectable({ providedIn: 'root' })
export class TabsService {
  private readonly router = inject(Router);

  /** Every choice of a tab. Changing to another one is told twice: by its button, and once its page is there. */
  readonly selectedTab = new Subject<TabName>();
  /** Gives a new subscriber the last two, which tell whether a tab was chosen again. */
  readonly selectedTab$: Observable<TabName> = this.selectedTab.pipe(
    // The app opens at home, and tells so.
    filter((tab, count) => count > 0 || tab !== TabName.Home),
    startWith(TabName.Home),
    shareReplay(2),
  );
  readonly previousSelectedTab$: Observable<TabName> = this.selectedTab$.pipe(
    distinctUntilChanged(),
    pairwise(),
    map(([previous]) => previous),
    startWith(TabName.Home),
  );
  /** The tab that was chosen once more: its root page returns to its top. */
  readonly tabThatShouldScrollTop$: Observable<TabName> = this.selectedTab$.pipe(
    pairwise(),
    filter(([previous, tab]) => previous === tab),
    map(([, tab]) => tab),
  );

  private readonly tabsGuardModel = {
    homeCleared: false,
    myTripsCleared: false,
    bookingCleared: false,
    profileCleared: false,
    moreCleared: false,
  };
  private selected = TabName.Home;

  constructor() {
    this.selectedTab$.subscribe((tab) => (this.selected = tab));
    this.router.events.subscribe((event) => {
      if (event.type === EventType.NavigationEnd) this.endReset(event.urlAfterRedirects);
      const isRefused = event.type === EventType.NavigationCancel && event.code === NavigationCancellationCode.GuardRejected;
      if (isRefused || event.type === EventType.NavigationSkipped || event.type === EventType.NavigationError) this.selectShownTab();
    });
  }

  handleTabsDidChange(name: string) {
    this.selectedTab.next(isTabName(name) ? name : getTabFromUrl(this.router.url));
  }

  /** A tab whose flag is set begins at its root page when it is next entered. */
  setClearFlags(flag: boolean, tabs: readonly TabName[]) {
    for (const root of ROOTS) if (tabs.includes(root.tab)) this.tabsGuardModel[root.flag] = flag;
  }

  setAllClearFlags(flag: boolean) {
    this.setClearFlags(flag, Object.values(TabName));
  }

  /** The root page that must be shown in place of this address. */
  needTabReset(url: string): { route: string | null; tab: TabName | null } {
    const { route = null, tab = null } = ROOTS.find((root) => url.includes(`/${root.tab}`) && this.tabsGuardModel[root.flag]) ?? {};
    return { route, tab };
  }

  navigateToTabRoot(tab: TabName) {
    if (tab === TabName.Profile) {
      this.setClearFlags(true, [tab]);
      void this.router.navigateByUrl(MobileProfileRoutes.AccountMenu);
    }
    this.selectedTab.next(tab);
  }

  /** A tab that was pressed but could not be entered is not the one that is shown. */
  private selectShownTab() {
    const [, , name = ''] = this.router.url.split(/[/?#]/);
    const shown = isTabName(name) ? name : getTabFromUrl(this.router.url);
    if (shown !== this.selected) this.selectedTab.next(shown);
  }

  private endReset(url: string) {
    this.setClearFlags(
      false,
      ROOTS.filter(({ route }) => isWithin(url, route)).map(({ tab }) => tab),
    );
  }
}
