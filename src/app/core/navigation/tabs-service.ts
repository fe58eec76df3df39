import { inject, Injectable } from '@angular/core';
import { EventType, NavigationCancellationCode, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { distinctUntilChanged, filter, map, pairwise, shareReplay, startWith, Subject } from 'rxjs';
import { getTabFromUrl } from './get-tab-from-url';
import { MobileProfileRoutes } from './routes';
import { TabName } from './tab-name';
import type { BarTab } from './tabs';
import { BAR_TABS, TABS } from './tabs';

const isTabName = (name: string): name is TabName => Object.values<string>(TabName).includes(name);
const isWithin = (url: string, route: string) => url.startsWith(route) && /^([/?#]|$)/.test(url.slice(route.length));

/** Knows which tab is shown, and which tabs must start at their root page again. */
@Injectable({ providedIn: 'root' })
export class TabsService {
  private readonly router = inject(Router);

  /** Every selected tab. A change to another tab is emitted twice: when its button is pressed, and when its page is shown. */
  readonly selectedTab = new Subject<TabName>();
  /** A new subscriber receives the last two, which show whether a tab was selected again. */
  readonly selectedTab$: Observable<TabName> = this.selectedTab.pipe(
    // Ignores the home tab that is reported when the app opens.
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
  /** The tab that was selected again, so that its root page scrolls to the top. */
  readonly tabThatShouldScrollTop$: Observable<TabName> = this.selectedTab$.pipe(
    pairwise(),
    filter(([previous, tab]) => previous === tab),
    map(([, tab]) => tab),
  );

  /** The tabs that open at their root page the next time. */
  private readonly cleared = new Set<BarTab>();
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

  /** A tab whose flag is set opens at its root page the next time. */
  setClearFlags(flag: boolean, tabs: readonly TabName[]) {
    for (const tab of BAR_TABS.filter((each) => tabs.includes(each))) this.cleared[flag ? 'add' : 'delete'](tab);
  }

  setAllClearFlags(flag: boolean) {
    this.setClearFlags(flag, Object.values(TabName));
  }

  /** The root page to show instead of this URL, if any. */
  needTabReset(url: string): { route: string | null; tab: TabName | null } {
    const tab = getTabFromUrl(url);
    return tab && this.cleared.has(tab) ? { route: TABS[tab].root, tab } : { route: null, tab: null };
  }

  navigateToTabRoot(tab: TabName) {
    if (tab === TabName.Profile) {
      this.setClearFlags(true, [tab]);
      void this.router.navigateByUrl(MobileProfileRoutes.AccountMenu);
    }
    this.selectedTab.next(tab);
  }

  /** Selects the tab that is still shown after the pressed one could not be opened. */
  private selectShownTab() {
    const [, , name = ''] = this.router.url.split(/[/?#]/);
    const shown = isTabName(name) ? name : getTabFromUrl(this.router.url);
    if (shown !== this.selected) this.selectedTab.next(shown);
  }

  private endReset(url: string) {
    this.setClearFlags(
      false,
      BAR_TABS.filter((tab) => isWithin(url, TABS[tab].root)),
    );
  }
}
