/*
 * Drives `TabsService` with a real router and reports tabs to it as the tab bar would. `start`
 * sets up the service and records the tabs told to scroll, and `last` reads the current tab. The
 * tests cover repeated selection, the previous tab, a refused page and the flags that send a tab
 * back to its root.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { getTabFromUrl } from './get-tab-from-url';
import { TabName } from './tab-name';
import { TabsService } from './tabs-service';

const { Home, Booking, MyTrips, MyTripsOffline, More, Other, Profile } = TabName;

function start() {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'tabs/profile', canActivate: [() => false], children: [] },
        { path: '**', children: [] },
      ]),
    ],
  });
  const tabs = TestBed.inject(TabsService);
  const scrolled: TabName[] = [];
  tabs.tabThatShouldScrollTop$.subscribe((tab) => scrolled.push(tab));
  /** Reports a change as the tab bar does: when the button is pressed, and when the page is shown. */
  const change = (tab: TabName) => {
    tabs.selectedTab.next(tab);
    tabs.handleTabsDidChange(tab);
  };
  return { tabs, scrolled, change, router: TestBed.inject(Router) };
}

/**
 * Works without waiting because `selectedTab$` replays its last two values on subscription, and
 * the later one overwrites the earlier.
 */
function last(tabs: TabsService) {
  let tab: TabName | undefined;
  tabs.selectedTab$.subscribe((each) => (tab = each)).unsubscribe();
  return tab;
}

it('scrolls a tab to its top when it is selected again, but not when the app opens', () => {
  const { tabs, scrolled, change } = start();
  // Dropped as the first event, so only the initial Home remains and there is no pair to compare
  // yet.
  tabs.handleTabsDidChange(Home);
  expect(scrolled).toEqual([]);
  tabs.selectedTab.next(Home);
  // Emits Booking twice: the pair Home and Booking is ignored, the pair Booking and Booking
  // scrolls.
  change(Booking);
  expect(scrolled).toEqual([Home, Booking]);
});

it('knows the previous tab, even if the app opened on another one than home', () => {
  const { tabs, change } = start();
  let previous: TabName | undefined;
  tabs.previousSelectedTab$.subscribe((tab) => (previous = tab));
  tabs.handleTabsDidChange(Booking);
  expect(last(tabs)).toBe(Booking);
  change(More);
  expect(previous).toBe(Booking);
});

it('returns to the current tab when the pressed one may not be opened', async () => {
  const { tabs, router } = start();
  await router.navigateByUrl('/tabs/my-trips-offline');
  tabs.selectedTab.next(MyTripsOffline);
  tabs.selectedTab.next(Profile);
  // The guard refuses, so the router stays at `/tabs/my-trips-offline` and the service selects the
  // tab named in that URL.
  await router.navigateByUrl('/tabs/profile');
  expect(last(tabs)).toBe(MyTripsOffline);
});

it('opens a tab at its root page until that has been shown', async () => {
  const { tabs, router } = start();
  tabs.setAllClearFlags(true);
  tabs.setClearFlags(false, [MyTrips]);
  expect(tabs.needTabReset('/tabs/booking/payment?x=1')).toEqual({ route: '/tabs/booking', tab: Booking });
  // The path ends at `?`, so `/booking` in the query doesn't count, and the flag of My Trips has
  // been removed.
  expect(tabs.needTabReset('/tabs/my-trips/trip?next=/booking')).toEqual({ route: null, tab: null });
  // A hyphen follows `/tabs/booking`, so this isn't the root page and the flag of Booking stays.
  await router.navigateByUrl('/tabs/booking-terms');
  expect(tabs.needTabReset('/tabs/booking/payment').tab).toBe(Booking);
  await router.navigateByUrl('/tabs/booking?from=BOS');
  expect(tabs.needTabReset('/tabs/booking/payment').tab).toBeNull();
});

it.each([
  ['/tabs/my-trips?next=/booking', MyTrips],
  ['/tabs/my-trips-offline', MyTrips],
  ['/tabs/check-in/search', Other],
])('assigns %s to the tab "%s"', (url, tab) => {
  expect(getTabFromUrl(url)).toBe(tab);
});
