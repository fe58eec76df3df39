/*
 * Takes one page through two visits in a row. On the first, the guest starts on the ground and is
 * taken on board while the page is open, and the router has to end at the onboard base route. On
 * the second, the guest is on board from the start, and the router has to stay put. The second
 * visit needs the state that the first leaves behind, so the two can't be swapped.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { TestAirline } from '../../../testing/airline';
import { land, takeOnBoard } from '../../../testing/on-board';
import { enterPage, leavePage } from '../../../testing/page-visit';
import { TestFlags } from '../../../testing/test-flags';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { WifiInfoPage } from './wifi-info-page';

it('opens the page for guests on board as soon as the aircraft answers, but leaves travellers alone who open it on board', async () => {
  const airline = new TestAirline();
  Object.assign(airline.environment.viasatConfig, { pollingDelayMilliseconds: 0, pollingIntervalMillisecond: 50 });
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags().provider,
      provideRouter([{ path: '**', children: [] }]),
      provideIonicAngular({ animated: false }),
      { provide: AnalyticsService, useValue: {} },
      { provide: BrowserService, useValue: {} },
    ],
  });
  await land(airline);
  const router = TestBed.inject(Router);
  const fixture = TestBed.createComponent(WifiInfoPage);
  const reads = async () => (await airline.calls()).filter(({ url }) => url.endsWith('/v1/flight')).length;
  // Waits for at least two reads after the call: from 3, it goes on at 5. Without this, the URL
  // checks could pass before an answer had a chance to move the router.
  const readTwiceMore = async () => {
    const before = await reads();
    await vi.waitFor(async () => expect(await reads()).toBeGreaterThan(before + 1));
  };
  await enterPage(fixture);
  await readTwiceMore();
  expect(router.url).toBe('/');
  await takeOnBoard(airline, 'FLYING');
  await vi.waitFor(() => expect(router.url).toBe(MobileOnboardExperienceRoutes.Base));
  await leavePage(fixture);

  // The router is still at the onboard route from the first visit, so it goes back to the start
  // first.
  await router.navigateByUrl('/');
  await enterPage(fixture);
  await readTwiceMore();
  expect(router.url).toBe('/');
  await leavePage(fixture);
});
