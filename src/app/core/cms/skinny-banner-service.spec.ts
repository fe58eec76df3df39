/*
 * Tests when the banner is requested, which message is chosen, and how long it stays closed or
 * stored. `start` builds the service on a fake GraphQL client and a fake network, while the router
 * and the storage are real. Requests begin only when a test reports a connection or another
 * opportunity, so the answer has to be set before that.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { of, ReplaySubject, Subject, throwError } from 'rxjs';
import { NetworkService } from '../../platform/network/network-service';
import { StorageService } from '../../platform/storage/storage-service';
import { GraphqlClient } from '../api/graphql-client';
import { CmsConfig } from '../config/config-tokens';
import type { SkinnyBannerEntry } from './cms-content';
import { SkinnyBannerService } from './skinny-banner-service';

/**
 * Answers at once, so a test can read the banner right after the event that requests it.
 */
const answer = (...items: SkinnyBannerEntry[]) => of({ data: { skinnyBannerCollection: { items } } });

function start() {
  const getSkinnyBanner = vi.fn(() => answer());
  // Replays the last state, because the service subscribes to the connection anew at each page
  // change and would otherwise wait for another report.
  const network = { networkConnection$: new ReplaySubject<{ connected: boolean }>(1), offlineToOnline$: new Subject<void>() };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: GraphqlClient, useValue: { send: getSkinnyBanner } },
      { provide: CmsConfig, useValue: {} },
      { provide: NetworkService, useValue: network },
    ],
  });
  const banners = TestBed.inject(SkinnyBannerService);
  banners.getSkinnyBannerCms();
  return { banners, getSkinnyBanner, network };
}

// Closed messages are remembered in the session storage and would carry over to the next test.
beforeEach(() => sessionStorage.clear());

it.each([
  ['an alert before news', [{ text: 'news' }, { text: 'storm', operationalAlert: true }, { text: 'fog', operationalAlert: true }], 'storm'],
  ['the first of the news', [{ text: 'news' }, { text: 'more' }], 'news'],
  ['nothing without a message', [], undefined],
])('shows %s', (_, items, text) => {
  const { banners, getSkinnyBanner, network } = start();
  getSkinnyBanner.mockReturnValue(answer(...items));
  network.networkConnection$.next({ connected: true });
  expect(banners.skinnyBannerData()?.text).toBe(text);
});

it('tries again at each opportunity until there is an answer, and then stops', async () => {
  const { banners, getSkinnyBanner, network } = start();
  getSkinnyBanner.mockReturnValueOnce(throwError(() => new Error('No answer')));
  network.networkConnection$.next({ connected: true });
  expect(banners.skinnyBannerData()).toBeNull();
  // The first failure must end only its own request. If it ended the stream of opportunities, this
  // event would no longer lead to a request.
  getSkinnyBanner.mockReturnValueOnce(throwError(() => new Error('No answer')));
  network.offlineToOnline$.next();
  getSkinnyBanner.mockReturnValue(answer({ text: 'storm', operationalAlert: true }));
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/tabs/my-trips');
  expect(banners.skinnyBannerData()?.text).toBe('storm');
  await router.navigateByUrl('/tabs/home');
  network.offlineToOnline$.next();
  // Two failures and one answer make three; the later page change and reconnection find a fresh
  // answer and send nothing.
  expect(getSkinnyBanner).toHaveBeenCalledTimes(3);
});

it('shows a new message after an hour, even if the traveller has closed the last one', async () => {
  // Only the date is faked. Real timers keep running, so the awaited navigations can finish.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-02-09T08:00') });
  const { banners, getSkinnyBanner, network } = start();
  getSkinnyBanner.mockReturnValue(answer({ text: 'snow', operationalAlert: true }));
  network.networkConnection$.next({ connected: true });
  banners.closeSkinnyBanner();
  const openPageAt = async (time: string) => {
    vi.setSystemTime(new Date(`2027-02-09T${time}`));
    // The time makes each address different, since the router by default ignores a navigation to
    // the current one.
    await TestBed.inject(Router).navigateByUrl(`/tabs/${time}`);
    return [banners.skinnyBannerData()?.text, banners.showSkinnyBanner()];
  };
  getSkinnyBanner.mockReturnValueOnce(throwError(() => new Error('No answer')));
  // At 09:10 the answer of 08:00 is over an hour old, but the new request fails, so the old
  // message stays and stays closed.
  expect(await openPageAt('09:10')).toEqual(['snow', false]);
  getSkinnyBanner.mockReturnValue(answer({ text: 'Denver is closed', operationalAlert: true }));
  // A failure doesn't renew the age, so one minute later there is another request. The new words
  // differ from the closed ones, and the banner shows again.
  expect(await openPageAt('09:11')).toEqual(['Denver is closed', true]);
  await openPageAt('09:50');
  // Requests went out at 08:00, 09:10 and 09:11; at 09:50 the last answer is only 39 minutes old.
  expect(getSkinnyBanner).toHaveBeenCalledTimes(3);
});

it('keeps a message closed until the app is restarted', () => {
  // Builds a new service each time but leaves the session storage alone, as a reload of the page
  // would; clearing it stands for a restart.
  const open = () => {
    TestBed.resetTestingModule();
    const { banners, getSkinnyBanner, network } = start();
    getSkinnyBanner.mockReturnValue(answer({ text: 'snow' }));
    network.networkConnection$.next({ connected: true });
    return banners;
  };
  open().closeSkinnyBanner();
  expect(open().showSkinnyBanner()).toBe(false);
  sessionStorage.clear();
  expect(open().showSkinnyBanner()).toBe(true);
});

it('shows the last message from the device until the airline answers', async () => {
  const first = start();
  first.getSkinnyBanner.mockReturnValue(answer({ text: 'storm', operationalAlert: true }));
  first.network.networkConnection$.next({ connected: true });
  // The message must have reached the device before the second service starts, as that one looks
  // for it in its constructor.
  await vi.waitFor(() => expect(localStorage.length).toBe(1));
  TestBed.resetTestingModule();
  const { banners, network } = start();
  await vi.waitFor(() => expect(banners.skinnyBannerData()?.text).toBe('storm'));
  network.networkConnection$.next({ connected: true });
  // The second service gets an answer without messages, which must also remove the stored one.
  expect(banners.skinnyBannerData()).toBeNull();
});

it.each([
  ['shows', 23, 'storm'],
  ['drops', 25, undefined],
])('%s a message that was stored %d hours ago', (_, hours, text) => {
  const savedAt = Date.now() - hours * 60 * 60_000;
  const last = of({ banner: { text: 'storm', operationalAlert: true }, savedAt });
  // Set on the prototype and before `start`, because the service reads the storage while it is
  // being created. No connection is reported, so no answer can replace the stored message.
  vi.spyOn(StorageService.prototype, 'getItem').mockReturnValue(last);
  expect(start().banners.skinnyBannerData()?.text).toBe(text);
});
