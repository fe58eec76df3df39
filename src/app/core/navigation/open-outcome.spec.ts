/*
 * Runs `openOutcome` against a real router whose navigation is either cut off by a step back in
 * the history or refused by a guard. The first test expects further tries until the page is shown,
 * the second a single try.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import type { CanDeactivateFn } from '@angular/router';
import { provideRouter, Router, withRouterConfig } from '@angular/router';
import { openOutcome } from './open-outcome';

const pause = (millis: number) => new Promise((resolve) => setTimeout(resolve, millis));

it.each([
  { step: 'before the page opens', mayLeave: false, isEarly: true },
  { step: 'while the page opens', mayLeave: false, isEarly: false },
  { step: 'while the page opens, and may', mayLeave: true, isEarly: false },
])('opens the page although the traveller goes back $step', async ({ mayLeave, isEarly }) => {
  // Refuses only the step from the summary back to the flights, so that the way on to `/success`
  // stays open.
  const goesOn: CanDeactivateFn<unknown> = (_page, _route, _state, { url }) => mayLeave || url !== '/flights';
  const routes = [
    { path: 'summary', canDeactivate: [goesOn], children: [] },
    { path: 'success', canActivate: [() => pause(20).then(() => true)], children: [] },
    { path: '**', children: [] },
  ];
  // With `computed`, the router undoes a refused step back by moving through the history again,
  // and that move can cut off a navigation under way.
  TestBed.configureTestingModule({ providers: [provideRouter(routes, withRouterConfig({ canceledNavigationResolution: 'computed' }))] });
  const [router, location] = [TestBed.inject(Router), TestBed.inject(Location)];
  router.initialNavigation();
  for (const url of ['/trip', '/flights', '/summary']) await router.navigateByUrl(url);
  location.back();
  if (isEarly) await vi.waitFor(() => expect(location.path()).toBe('/flights'));
  const open = vi.fn(() => router.navigateByUrl('/success', { replaceUrl: true }));
  expect(await openOutcome(router, open)).toBe(true);
  await pause(100);
  expect([router.url, location.path()]).toEqual(['/success', '/success']);
  // More than one call shows that the first try really was cut off.
  expect(open.mock.calls.length).toBeGreaterThan(1);
});

it('leaves it at that if a guard refuses the page', async () => {
  const routes = [
    { path: 'success', canActivate: [() => false], children: [] },
    { path: '**', children: [] },
  ];
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  const router = TestBed.inject(Router);
  const open = vi.fn(() => router.navigateByUrl('/success'));
  // A refusal has another cancellation code than a superseded navigation, so there is no second
  // try.
  expect([await openOutcome(router, open), open.mock.calls.length]).toEqual([false, 1]);
});
