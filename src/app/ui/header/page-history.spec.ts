import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import type { Event } from '@angular/router';
import { EventType, provideRouter, Router, withRouterConfig } from '@angular/router';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { filter, firstValueFrom } from 'rxjs';
import { PageHistory } from './page-history';

/** Visits these pages. Afterwards, those of the flow lead to `end`. */
async function finishFlow(urls: string[], end = '/search') {
  let isFinished = false;
  const isOpen = () => !isFinished || TestBed.inject(Router).parseUrl(end);
  const routes = [
    { path: 'guests', canActivate: [isOpen], children: [] },
    { path: 'seats', canActivate: [isOpen], children: [] },
    { path: 'bags', canActivate: [isOpen], children: [] },
    { path: '**', children: [] },
  ];
  TestBed.configureTestingModule({ providers: [provideRouter(routes, withRouterConfig({ canceledNavigationResolution: 'computed' }))] });
  const history = TestBed.inject(PageHistory);
  const router = TestBed.inject(Router);
  router.initialNavigation();
  for (const url of urls) await router.navigateByUrl(url, { replaceUrl: url === urls[0] });
  isFinished = true;
  return { history, router, location: TestBed.inject(Location) };
}

it.each([
  ['', '/search', '/search'],
  [' that began at one of the trip’s flights', '/tabs/my-trips/trip/FAMILY/Q3~1', '/tabs/my-trips/trip/FAMILY'],
])('goes back past all pages of a finished flow%s at once', async (_, start, end) => {
  const { router, location } = await finishFlow(['/home', start, '/guests', '/seats', '/bags', '/passes'], end);
  location.back();
  await vi.waitFor(() => expect(router.url).toBe(end));
  location.back();
  await vi.waitFor(() => expect(router.url).toBe('/home'));
});

it('stays in the app when a finished flow began on its first page', async () => {
  const { history, router, location } = await finishFlow(['/search', '/guests', '/seats', '/passes']);
  location.back();
  await vi.waitFor(() => expect(router.url).toBe('/search'));
  const back = vi.spyOn(location, 'back');
  const isOnFirstPage = ({ type }: Event) => type === EventType.NavigationSkipped && !history.hasPageBehind;
  const arrived = firstValueFrom(router.events.pipe(filter(isOnFirstPage)));
  location.back();
  await arrived;
  // The second step passes over the guests.
  expect(back).toHaveBeenCalledTimes(2);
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
