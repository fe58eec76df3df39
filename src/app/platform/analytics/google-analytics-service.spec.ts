/*
 * Checks the shared part of the analytics class: which loyalty details it reports and how it
 * strips a page's address. A small subclass fills in the abstract methods with mocks, so nothing
 * is sent and the page view can be inspected. The start function supplies routes whose parameters
 * sit at two levels, as the address test needs.
 */
import { ChangeDetectionStrategy, Component, Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { firstValueFrom, NEVER } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from './google-analytics-service';

@Component({ changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class Page {}

@Injectable()
class Analytics extends GoogleAnalyticsService {
  override pushTag = vi.fn();
  override pushPageView = vi.fn();
  override handleNonPageView = vi.fn();
  override handleAuthEvent = vi.fn();
  override setUserId = vi.fn();
  /**
   * Never emits, because these tests don't need an installation id.
   */
  override getId = () => NEVER;
}

function start() {
  // The journey key belongs to a child route and the record locator to its parent, so both are
  // found only if the whole route tree is searched.
  const routes = [
    { path: 'tabs/my-trips/:recordLocator', component: Page, children: [{ path: 'flight/:journeyKey', component: Page }] },
    { path: '**', component: Page },
  ];
  TestBed.configureTestingModule({ providers: [new TestAirline().providers, provideRouter(routes), Analytics] });
  return { analytics: TestBed.inject(Analytics), store: TestBed.inject(StoreService) };
}

// Points are expected to the nearest 500: 12,749 becomes 12500 and 12,750 becomes 13000. A balance
// of -1 means unknown and is left out, whereas 0 is reported. The last case sets no tier and
// expects no reward level.
it.each<[{ points: number; credits: number; level?: number }, object]>([
  [
    { points: 12_749, credits: 0, level: 0 },
    { tavropoint_balance: '12500', flight_credits: '0', reward_level: 'Tavry Member' },
  ],
  [
    { points: 12_750, credits: -1, level: 4 },
    { tavropoint_balance: '13000', reward_level: 'Tavry Club' },
  ],
  [{ points: -1, credits: 12.5 }, { flight_credits: '12.5' }],
])('includes only what is known about a member within half a second: %o', async ({ points, credits, level }, told) => {
  const { analytics, store } = start();
  store.loyaltyPointsSubject.next(points);
  store.creditShellSubject.next(credits);
  if (level !== undefined) store.loyaltyTierSubject.next({ level, levelEndDate: '' });
  expect(await firstValueFrom(analytics.getGAFormatedLoyalty())).toEqual(told);
});

// In the last case the address loses "/tabs" and is decoded, so that the journey key matches its
// route parameter. Removing both keys leaves "/my-trips//flight/", and the double slash then
// becomes one.
it.each([
  ['/tabs/home?tab=1', '/home'],
  ['/tabs/my-trips/ABC123', '/my-trips/'],
  ['/tabs/my-trips/ABC123/flight/VFZ-MjE0%7CQk9T%3D%3D', '/my-trips/flight/'],
])('reports %s as %s, without booking references', async (url, screen) => {
  const { analytics } = start();
  document.title = 'Tavro Airways';
  // The navigation must finish first, because handlePageView reads the router's current address
  // and parameters.
  await RouterTestingHarness.create(url);
  analytics.handlePageView();
  expect(analytics.pushPageView).toHaveBeenCalledExactlyOnceWith('Tavro Airways', screen);
});
