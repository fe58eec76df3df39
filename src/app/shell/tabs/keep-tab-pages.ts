import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { NavigationStart } from '@angular/router';
import { EventType, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { fromEvent } from 'rxjs';
import { isReplacedForNow } from '../../core/navigation/offline-routes';
import { StoreService } from '../../core/state/store-service';
import type { TabContainer } from './tab-container';

type Outlet = NonNullable<TabContainer['outlet']>;

interface PageStack {
  views: { element: HTMLElement; ref: { destroy(): void }; unlistenEvents(): void }[];
  activeView?: PageStack['views'][0];
}

const stackOf = (outlet: Outlet) => outlet['stackCtrl'] as PageStack;

/**
 * Keeps each tab's pages after steps in the browser's history and replaced addresses. Otherwise the phone kit would lose one of them each
 * time. Removes the pages at sign-out, because they belong to the traveller who opened them.
 */
export function keepTabPages(outletOf: () => Outlet | undefined) {
  const router = inject(Router);
  const navigation = inject(NavController);
  let lastUrl = '';
  let haveSlid = false;
  // After a swipe back, Safari has already slid the pages itself. The navigation begins only after this event.
  fromEvent<PopStateEvent>(window, 'popstate')
    .pipe(takeUntilDestroyed())
    .subscribe(({ hasUAVisualTransition }) => (haveSlid = hasUAVisualTransition));
  router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
    const outlet = outletOf();
    if (!outlet) return;
    if (event.type === EventType.NavigationStart) {
      outlet.animated = !haveSlid || event.navigationTrigger !== 'popstate';
      protectPages(outlet, event, router);
    }
    if (event.type === EventType.NavigationEnd) {
      // After a step back on the same page, the kit would take the next page for the step back, and drop the pages below it. The next
      // navigation may have begun already.
      if (router.currentNavigation()?.id === event.id) navigation.consumeTransition();
      if (isSamePageForOtherTrip(router, lastUrl)) visitAgain(stackOf(outlet));
      lastUrl = router.url;
    }
  });
  inject(StoreService)
    .onLogOut$.pipe(takeUntilDestroyed())
    .subscribe(() => {
      const outlet = outletOf();
      if (outlet) dropMembersPages(stackOf(outlet));
    });
}

function isSamePageForOtherTrip(router: Router, lastUrl: string) {
  const [last, now] = [lastUrl, router.url].map((url) => ({ path: url.split('?')[0], trip: tripIn(router, url) }));
  return last!.path === now!.path && !!last!.trip && !!now!.trip && last!.trip !== now!.trip;
}

const tripIn = (router: Router, url: string) => router.parseUrl(url).queryParamMap.get('recordLocator');

/** The kit reports no new visit if a link opens the page on screen for another trip. */
function visitAgain({ activeView }: PageStack) {
  for (const event of ['ionViewWillLeave', 'ionViewDidLeave', 'ionViewWillEnter', 'ionViewDidEnter'])
    activeView?.element.dispatchEvent(new CustomEvent(event));
}

function protectPages(outlet: Outlet, { navigationTrigger }: NavigationStart, router: Router) {
  const navigation = router.currentNavigation();
  // The kit mistakes a step in the browser's history for a page that replaces another one.
  if (navigation && navigationTrigger === 'popstate') navigation.extras.replaceUrl = false;
  // When a page does replace another one, the kit drops the last one in its list, so that must be the current page.
  const stack = stackOf(outlet);
  const { views, activeView } = stack;
  if (!activeView) return;
  stack.views = [...views.filter((view) => view !== activeView), activeView];
  // The page comes back once the network does, so the kit gets a second entry to drop.
  if (navigation && isReplacedForNow(navigation, router.url)) stack.views.push(activeView);
}

/**
 * A page that was left is no longer redrawn. It would keep its old content, and the next traveller's tab would open there. The page on
 * screen goes as soon as it is left, with what was typed there.
 */
function dropMembersPages(stack: PageStack) {
  const { activeView } = stack;
  stack.views.filter((view) => view !== activeView).forEach((view) => dropPage(stack, view));
  activeView?.element.addEventListener('ionViewDidLeave', () => {
    // `visitAgain` sends this event to a page that stays on screen.
    if (stack.activeView !== activeView) dropPage(stack, activeView);
  });
}

function dropPage(stack: PageStack, left: PageStack['views'][0]) {
  stack.views = stack.views.filter((view) => view !== left);
  left.ref.destroy();
  left.unlistenEvents();
}
