import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ActivatedRouteSnapshot, NavigationStart } from '@angular/router';
import { EventType, Router } from '@angular/router';
import { StoreService } from '../../core/state/store-service';
import type { TabContainer } from './tab-container';

type Outlet = NonNullable<TabContainer['outlet']>;

interface PageStack {
  views: { ref: { destroy(): void }; unlistenEvents(): void }[];
  activeView?: PageStack['views'][0];
}

const stackOf = (outlet: Outlet) => outlet['stackCtrl'] as PageStack;

const asksBeforeLeaving = ({ routeConfig, children }: ActivatedRouteSnapshot): boolean =>
  !!routeConfig?.canDeactivate?.length || children.some(asksBeforeLeaving);

/**
 * Keeps each tab's pages through browser steps, replaced addresses and refused swipes, which would cost the phone kit one of them. They
 * belong to who has opened them, and go at the sign-out.
 */
export function keepTabPages(outletOf: () => Outlet | undefined) {
  const router = inject(Router);
  router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
    const outlet = outletOf();
    if (!outlet) return;
    if (event.type === EventType.NavigationStart) protectPages(outlet, event, router);
    // A swipe that is refused would leave an empty page behind.
    if (event.type === EventType.NavigationEnd) outlet.swipeGesture = !asksBeforeLeaving(router.routerState.snapshot.root);
  });
  inject(StoreService)
    .onLogOut$.pipe(takeUntilDestroyed())
    .subscribe(() => {
      const outlet = outletOf();
      if (outlet) dropLeftPages(stackOf(outlet));
    });
}

function protectPages(outlet: Outlet, { navigationTrigger }: NavigationStart, router: Router) {
  const navigation = router.currentNavigation();
  // To the kit a step in the browser's history looks like a page that takes another one's place.
  if (navigation && navigationTrigger === 'popstate') navigation.extras.replaceUrl = false;
  // Where a page does take another one's place, the kit drops the last in its list: that must be the one that is shown.
  const stack = stackOf(outlet);
  const { views, activeView } = stack;
  if (activeView) stack.views = [...views.filter((view) => view !== activeView), activeView];
}

/** A page that was left is drawn no more: it would go on showing what it showed, and the next traveller's tab would begin there. */
function dropLeftPages(stack: PageStack) {
  const left = stack.views.filter((view) => view !== stack.activeView);
  stack.views = stack.views.filter((view) => !left.includes(view));
  for (const view of left) {
    view.ref.destroy();
    view.unlistenEvents();
  }
}
