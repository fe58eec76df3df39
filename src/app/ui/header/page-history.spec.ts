import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withRouterConfig } from '@angular/router';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { PageHistory } from './page-history';

it.each([
  ['', '/search', '/search'],
  [' that began at one of the trip’s flights', '/tabs/my-trips/trip/FAMILY/Q3~1', '/tabs/my-trips/trip/FAMILY'],
])('goes back past all pages of a finished flow%s at once', async (_, start, end) => {
  let isFinished = false;
  const isOpen = () => !isFinished || TestBed.inject(Router).parseUrl(end);
  const routes = [
    { path: 'guests', canActivate: [isOpen], children: [] },
    { path: 'seats', canActivate: [isOpen], children: [] },
    { path: 'bags', canActivate: [isOpen], children: [] },
    { path: '**', children: [] },
  ];
  TestBed.configureTestingModule({ providers: [provideRouter(routes, withRouterConfig({ canceledNavigationResolution: 'computed' }))] });
  TestBed.inject(PageHistory);
  const router = TestBed.inject(Router);
  router.initialNavigation();
  for (const url of ['/home', start, '/guests', '/seats', '/bags', '/passes']) await router.navigateByUrl(url);
  isFinished = true;
  const location = TestBed.inject(Location);
  location.back();
  await vi.waitFor(() => expect(router.url).toBe(end));
  location.back();
  await vi.waitFor(() => expect(router.url).toBe('/home'));
});

it.each([
  { visited: '/trips /trip', below: '/trips', leadsBack: true },
  // The traveller has been on another tab in between, which the buttons pass over.
  { visited: '/trips /trip /home /trip', below: '/trips', leadsBack: false },
  { visited: '/trip /confirmation', below: '/payment', leadsBack: true },
  { visited: '/confirmation', below: '/payment', leadsBack: false },
  { visited: '/trips /trip', below: undefined, leadsBack: false },
])('goes back in the history: $leadsBack, after $visited with $below below', async ({ visited, below, leadsBack }) => {
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '**', children: [] }], withRouterConfig({ canceledNavigationResolution: 'computed' }))],
  });
  const history = TestBed.inject(PageHistory);
  const urls = visited.split(' ');
  for (const url of urls) await TestBed.inject(Router).navigateByUrl(url, { replaceUrl: url === urls[0] });
  const activeView = { url: urls.at(-1) };
  const views = below ? [{ url: below }, activeView] : [activeView];
  expect(history.leadsBack({ stackCtrl: { views, activeView } } as unknown as IonRouterOutlet)).toBe(leadsBack);
});
