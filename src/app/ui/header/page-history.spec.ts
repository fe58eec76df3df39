import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withRouterConfig } from '@angular/router';
import { PageHistory } from './page-history';

it('goes back past all pages of a finished flow at once', async () => {
  let isFinished = false;
  const isOpen = () => !isFinished || TestBed.inject(Router).parseUrl('/search');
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
  for (const url of ['/home', '/search', '/guests', '/seats', '/bags', '/passes']) await router.navigateByUrl(url);
  isFinished = true;
  const location = TestBed.inject(Location);
  location.back();
  await vi.waitFor(() => expect(router.url).toBe('/search'));
  location.back();
  await vi.waitFor(() => expect(router.url).toBe('/home'));
});
