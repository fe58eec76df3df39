/*
 * Renders the real `MorePage` through a router harness, with stubs for the chat, the browser, the
 * dialogs and the network. Each test calls `open`, which prepares the store, starts the fake clock
 * and navigates. The test then changes the store or presses buttons, and calls `settle` to let
 * time pass and the page update before it looks at the text, the address or the recorded calls.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { BehaviorSubject, EMPTY, of } from 'rxjs';
import { recordEvents } from '../../../testing/recorded-events';
import { shownText } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { provideConfig } from '../../core/config/provide-config';
import { sandboxEnvironment } from '../../core/config/sandbox-environment';
import { AuthService } from '../../core/identity/auth-service';
import type { Profile, User } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { SelectBenefitsIndicatorService } from '../../loyalty/select-benefits/select-benefits-indicator-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NetworkService } from '../../platform/network/network-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { GladlyService } from '../chat/gladly-service';
import { MorePage } from './more-page';

const profile: Partial<Profile> = {
  firstName: 'Margaret',
  preferredFirstName: 'Maya',
  lastName: 'Kline',
  birthdate: '1990-04-12',
  gender: 'Female',
  emails: [{ address: 'maya@kline.example', emailType: 'P' }],
};
/**
 * The cast allows an account with only the fields that these tests need. `changed` comes last, so
 * a test can blank out single fields.
 */
const aUser = (changed: Partial<Profile> = {}) => ({ id: 'u1', profile: { id: 'p1', ...profile, ...changed } }) as User;

async function open(url = '/tabs/more', signedIn: User | null = null) {
  const openChat = vi.fn();
  const openPage = vi.fn(() => Promise.resolve(true));
  const openDialog = vi.fn();
  const events = recordEvents();
  // A `BehaviorSubject` emits as soon as it is subscribed to, which stands for "no dialog is
  // open". Without that value, `openChatOnLoad` would wait forever after the account is complete.
  const dialogsClosed = new BehaviorSubject<void>(undefined);
  // The catch-all route lets the page navigate to addresses such as the one for signed-out
  // travellers without loading their pages.
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'tabs/more', component: MorePage },
        { path: '**', children: [] },
      ]),
      provideConfig(sandboxEnvironment('https://airline.example')),
      new TestFlags().provider,
      events.provider,
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined } },
      { provide: AuthService, useValue: { loginUser: () => EMPTY, logoutUser: () => EMPTY } },
      { provide: BrowserService, useValue: { openPage } },
      { provide: DialogService, useValue: { afterAllClosed: dialogsClosed, open: openDialog } },
      { provide: GladlyService, useValue: { openChat, unreadCount$: of(3) } },
      { provide: SelectBenefitsIndicatorService, useValue: { ensureLoaded: () => undefined, hasUnselectedBenefits: () => false } },
      { provide: NetworkService, useValue: { networkConnection$: of({ connected: true }) } },
    ],
  });
  // Has to come before the page is created, so that its limits of five and ten seconds run on the
  // fake clock. `shouldAdvanceTime` also moves that clock along with real time, so that code
  // waiting for short timers doesn't hang.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const store = TestBed.inject(StoreService);
  // The user is set before the login state, so that whatever reacts to the login already finds the
  // account.
  const signIn = (user: User) => {
    store.userSubject.next(user);
    store.authenticatedSubject.next(true);
  };
  if (signedIn) signIn(signedIn);
  const harness = await RouterTestingHarness.create();
  await harness.navigateByUrl(url);
  const element = harness.routeNativeElement!;
  // Moves the clock, waits until Angular has finished rendering, and returns the text that is then
  // shown.
  const settle = async (millis = 0) => {
    await vi.advanceTimersByTimeAsync(millis);
    await harness.fixture.whenStable();
    return shownText(element);
  };
  // The start of a button's text is enough to find it. If there is no such button, the click
  // throws and the test fails.
  const press = (name: string) => [...element.querySelectorAll('button')].find((button) => shownText(button).startsWith(name))!.click();
  return { store, signIn, element, settle, press, openChat, openPage, openDialog, events, router: TestBed.inject(Router) };
}

it('greets a member by name, together with the points once they are known', async () => {
  const { store, settle, element } = await open('/tabs/more', aUser());
  expect(await settle()).not.toMatch(/Maya Kline/);
  expect(element.querySelector('app-skeleton')).not.toBeNull();
  store.loyaltyPointsSubject.next(1_200_000);
  expect(await settle()).toMatch(/Maya Kline 1,200,000 TavroPoints/);
  // A negative number means that the points are unknown. The name has to stay, because the row has
  // already been shown, but the old number must go.
  store.loyaltyPointsSubject.next(-1);
  const text = await settle();
  expect(text).toMatch(/Maya Kline/);
  expect(text).not.toMatch(/Points Home|000/);
});

it.each<[string, Partial<Profile>, string]>([
  ['first', { firstName: null, preferredFirstName: null }, 'Kline'],
  ['last', { lastName: null }, 'Maya'],
])('leaves out a %s name that the account lacks', async (_, changed, name) => {
  const { settle, element } = await open('/tabs/more', aUser(changed));
  // No points arrive in this test, so the name appears only once the limit of ten seconds has
  // passed.
  await settle(10_000);
  expect(shownText(element.querySelector('a.card')!)).toBe(name);
});

it("shows a member without points if they don't arrive in time", async () => {
  const { settle } = await open('/tabs/more', aUser());
  expect(await settle(10_000)).toMatch(/Maya Kline/);
});

it('opens web pages with the tags by which the website recognises the entry', async () => {
  const { press, openPage, events, settle } = await open();
  press('Pet Policy');
  // The page shows a space before the raised mark, which the text of the entry itself doesn't
  // have.
  press('Tavry Rewards ® Terms');
  await settle();
  // The second entry has no `content`, so its page is opened with the campaign tag alone.
  expect(openPage.mock.calls).toEqual([
    [
      expect.stringMatching(/^https:.*\/support\?a=Traveling-with-Pets/),
      {
        utmTags: [
          { tag: 'utm_campaign', value: 'app_menu' },
          { tag: 'utm_content', value: 'Pet_Policy' },
        ],
      },
    ],
    [expect.stringMatching(/tavropoint-tc\.pdf$/), { utmTags: [{ tag: 'utm_campaign', value: 'app_menu' }] }],
  ]);
  expect(events.sent.map(({ clicked_element: name }) => name)).toEqual([
    'hamburger_menu:Pet Policy',
    'hamburger_menu:Tavry Rewards Terms and Conditions',
  ]);
});

// Nobody signs in here, so the login state stays null. It is reported as such, but otherwise
// treated like signed out.
it("leads to the page for signed-out travellers if the login state isn't known", async () => {
  const { press, events, settle, router, openChat } = await open();
  press('Live Chat');
  await settle();
  expect(events.sent).toMatchObject([{ clicked_element: 'hamburger_menu:Live Chat:logged_in=null' }]);
  expect(router.url).toBe('/tabs/unauthenticated-live-chat');
  expect(openChat).not.toHaveBeenCalled();
});

describe('after a login for the chat', () => {
  it('opens the chat once the account is complete, and removes the request from the address', async () => {
    const { store, signIn, settle, openChat, router } = await open('/tabs/more?openChat=true&from=chat');
    await settle(100);
    // Only `openChat` is removed; other parameters such as `from` have to survive.
    expect(router.url).toBe('/tabs/more?from=chat');
    signIn(aUser({ lastName: '' }));
    // The limit of five seconds applies to signing in, not to completing the account, so a wait of
    // ten seconds must neither open the chat nor give up.
    await settle(10_000);
    expect(openChat).not.toHaveBeenCalled();
    store.userSubject.next(aUser());
    await settle();
    expect(openChat).toHaveBeenCalledOnce();
  });

  it("doesn't open the chat if the traveller has signed out in the meantime", async () => {
    const { store, settle, openChat } = await open('/tabs/more?openChat=true', aUser({ lastName: '' }));
    await settle();
    // Signing out ends the wait for a complete account, so the complete user in the next step
    // comes too late.
    store.authenticatedSubject.next(false);
    store.userSubject.next(aUser());
    await settle();
    expect(openChat).not.toHaveBeenCalled();
  });

  it("shows the other contacts if the traveller isn't signed in within five seconds", async () => {
    const { settle, router } = await open('/tabs/more?openChat=true');
    // Just past the limit of 5000 milliseconds.
    await settle(5100);
    expect(router.url).toBe('/tabs/unauthenticated-live-chat');
  });
});

it("opens the testers' tool only after three quick taps", async () => {
  const { element, settle, openDialog } = await open();
  const version = [...element.querySelectorAll('p')].find(({ textContent }) => textContent.includes('Version'))!;
  // These taps are less than a second apart, but three of them span 1200 milliseconds, which is
  // too slow. The last pause lets them expire, so that they don't count towards the quick taps
  // below.
  for (const pause of [600, 600, 600, 1000]) {
    version.click();
    await settle(pause);
  }
  expect(openDialog).not.toHaveBeenCalled();
  for (let tap = 0; tap < 3; tap += 1) version.click();
  // The tool is loaded with a dynamic import, so the dialog opens some time after the third tap.
  await vi.waitFor(() => expect(openDialog).toHaveBeenCalledOnce());
});
