import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { TestAirline } from '../../../testing/airline';
import type { User } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { NetworkService } from '../network/network-service';
import { InAppBrowserService } from './in-app-browser-service';

const site = 'https://www.tavroairways.example';
const tags = 'utm_source=tavro_apps&utm_medium=internal_referral';

function start() {
  TestBed.configureTestingModule({
    providers: [new TestAirline().providers, provideHttpClientTesting(), provideRouter([]), InAppBrowserService],
  });
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  return { browser: TestBed.inject(InAppBrowserService), store: TestBed.inject(StoreService), open };
}

afterEach(() => vi.restoreAllMocks());

it.each([
  [`${site}/page/about-us`, `${site}/page/about-us?${tags}&appId=1000200&utm_campaign=app_menu`],
  [`${site}/support?a=Pets`, `${site}/support?a=Pets&${tags}&appId=1000200&utm_campaign=app_menu`],
  [`${site}/support#faq`, `${site}/support?${tags}&appId=1000200&utm_campaign=app_menu#faq`],
  ['https://tavroairways.example.evil.test/', 'https://tavroairways.example.evil.test/'],
  ['https://evil.test/?next=www.tavroairways.example', 'https://evil.test/?next=www.tavroairways.example'],
  ['https://nottavroairways.example/', 'https://nottavroairways.example/'],
])('opens %s, and sends the customer number only to the airline’s own site', async (url, opened) => {
  const { browser, store, open } = start();
  store.userSubject.next({ customerNumber: '1000200' } as User);
  await browser.openPage(url, { utmTags: [{ tag: 'utm_campaign', value: 'app_menu' }] });
  expect(open).toHaveBeenCalledExactlyOnceWith(opened, '_blank');
});

it('stops sending the customer number after sign-out', async () => {
  const { browser, store, open } = start();
  store.userSubject.next({ customerNumber: '1000200' } as User);
  store.userSubject.next(null);
  await browser.openPage(site);
  expect(open).toHaveBeenCalledExactlyOnceWith(`${site}/?${tags}`, '_blank');
});

it.each([
  'javascript:opener.document.title=1',
  ' java\nscript:alert(1)',
  'data:text/html,<script>alert(1)</script>',
  'tel:+15550100',
  'https://',
])('does not open "%s"', async (link) => {
  const { browser, open } = start();
  expect([await browser.openPage(link), await browser.openPage(link, { useExternalBrowser: true })]).toEqual([false, false]);
  expect(open).not.toHaveBeenCalled();
});

it('opens a path of this site, and another kind of address if the caller allows it', async () => {
  const { browser, open } = start();
  expect([await browser.openPage('/cms/card.pdf'), await browser.openPage('tel:+15550100', { scheme: 'tel:' })]).toEqual([true, true]);
  expect(open.mock.calls.map(([address]) => address)).toEqual([`${location.origin}/cms/card.pdf`, 'tel:+15550100']);
});

it('shows the offline page instead when there is no network', async () => {
  const { browser, open } = start();
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  await TestBed.inject(NetworkService).syncStatus({ connected: false, connectionType: 'none' });
  navigate.mockClear();
  await browser.openPage(site);
  expect(navigate).toHaveBeenCalledExactlyOnceWith('/tabs/offline', expect.anything());
  expect(open).not.toHaveBeenCalled();
});

it('closes a page in a tab of its own, which can’t lead the app elsewhere', async () => {
  const { browser, open } = start();
  const tab = { opener: window, close: vi.fn() };
  open.mockReturnValue(tab as unknown as Window);
  await browser.openPage(site);
  expect(tab.opener).toBeNull();
  await browser.close();
  expect(tab.close).toHaveBeenCalledOnce();
});

it('does not fail when the browser is already closed', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  await start().browser.close();
  expect(warn).toHaveBeenCalledOnce();
});
