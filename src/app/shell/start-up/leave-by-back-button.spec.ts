import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { NativePlugins } from '../../platform/device/native-plugins';
import { FullPageLoaderService } from '../../platform/loading/full-page-loader-service';
import { CORRECTION } from '../../ui/header/page-history';
import { leaveByBackButton } from './leave-by-back-button';

interface Case {
  name: string;
  url: string;
  /** What the browser's history says about the page. */
  state?: object;
  /**
   * What the stubbed pop resolves with. False sends the handler on to its other ways out.
   */
  hasPageBelow?: boolean;
  /** A page of a finished flow that the tab still keeps below this one. */
  finished?: string;
  isLoading?: boolean;
  /**
   * The effects in call order, joined by a comma and a space. A router navigation counts as its
   * target address.
   */
  done: string;
}

// For '/tabs/my-trips/trip/AHEADX', pop is tried first and resolves with false, so back follows:
// 'pop, back'.
it.each<Case>([
  { name: 'goes back a page', url: '/tabs/flight-status/details', hasPageBelow: true, done: 'pop' },
  { name: 'returns from a correction to the summary', url: '/tabs/booking/bags', state: CORRECTION, hasPageBelow: true, done: 'back' },
  { name: 'goes back to another tab', url: '/tabs/my-trips/trip/AHEADX?lastName=Kline', done: 'pop, back' },
  { name: 'undoes a step on the first page', url: '/tabs/ai-faq', state: { stepsOnPage: 1 }, done: 'pop, back' },
  { name: 'leads home from the first page of a tab', url: '/tabs/booking?origin=BOS', hasPageBelow: true, done: '/tabs/home' },
  { name: 'leads home, not back to a confirmation', url: '/tabs/booking', finished: '/tabs/booking/success', done: '/tabs/home' },
  { name: 'leaves the app from home', url: '/tabs/home?visit=2', done: 'minimizeApp' },
  { name: 'leaves the app from the offline page', url: '/tabs/offline', done: 'pop, minimizeApp' },
  { name: 'leaves the app when no page is behind', url: '/tabs/more', state: {}, done: 'minimizeApp' },
  { name: 'leaves the app while it loads a trip', url: '/tabs/booking/seats', isLoading: true, done: 'pop, minimizeApp' },
])('$name', async ({ url, state = { ɵrouterPageId: 3 }, hasPageBelow = false, finished, isLoading = false, done: expected }) => {
  const done: string[] = [];
  const App = { minimizeApp: () => Promise.resolve(done.push('minimizeApp')) };
  const views = [{ url: finished }, { url }];
  const navigation = {
    topOutlet: { stackCtrl: { views, activeView: views[1] } },
    // The push returns the new length, at least 1, so the result depends on hasPageBelow alone.
    pop: () => Promise.resolve(!!done.push('pop') && hasPageBelow),
    back: () => void done.push('back'),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: NativePlugins, useValue: { app: () => Promise.resolve({ App }) } },
      { provide: NavController, useValue: navigation },
    ],
  });
  vi.spyOn(TestBed.inject(Location), 'getState').mockReturnValue(state);
  TestBed.inject(FullPageLoaderService).loading = isLoading;
  const router = TestBed.inject(Router);
  vi.spyOn(router, 'url', 'get').mockReturnValue(url);
  vi.spyOn(router, 'navigateByUrl').mockImplementation((to) => Promise.resolve(!!done.push(String(to))));
  TestBed.runInInjectionContext(leaveByBackButton);
  let handled: unknown;
  // Ignores the priority, runs the handler at once and keeps its promise.
  const register = (_: number, handle: (next: () => void) => unknown) => (handled = handle(() => undefined));
  TestBed.inject(Platform).backButton.next({ register });
  // The handler awaits pop and the plugins, so checking earlier would miss later effects such as
  // minimizeApp.
  await handled;
  expect(done.join(', ')).toBe(expected);
});
