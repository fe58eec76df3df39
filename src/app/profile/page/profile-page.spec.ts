/*
 * Runs the profile page inside a real Ionic outlet and router, because much of its behaviour
 * depends on being entered, left and kept alive. The store is real and the tests push users,
 * levels and points into it, while the services around it are stubs. Each test calls `start`,
 * which fills the store, opens the account menu and returns the handles to drive the page.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouteReuseStrategy } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideIonicAngular } from '@ionic/angular/provide';
import { BehaviorSubject, of, throwError } from 'rxjs';
import { shownText } from '../../../testing/shown-text';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { AuthService } from '../../core/identity/auth-service';
import type { User } from '../../core/model/account';
import type { LoyaltyTier } from '../../core/model/booking/booking-codes';
import { StoreService } from '../../core/state/store-service';
import { LoyaltyBenefitsService } from '../../loyalty/loyalty-benefits-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { ClipboardService } from '../../platform/device/clipboard-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NetworkService } from '../../platform/network/network-service';
import { ProfilePage } from './profile-page';
import { profileTitle } from './profile-title';

/** How many inner pages exist, on screen or not. */
let living = 0;

@Component({ selector: 'app-child', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class Child {
  /**
   * Counts itself in when it is built and out when it is destroyed, so a page that was merely
   * hidden would still be counted.
   */
  constructor() {
    living += 1;
    inject(DestroyRef).onDestroy(() => (living -= 1));
  }
}

@Component({ selector: 'app-home', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class Home {}

/**
 * Stands in for the app's tab bar: its outlet holds the profile page and the home page that the
 * tests switch between.
 */
@Component({ imports: [IonRouterOutlet], changeDetection: ChangeDetectionStrategy.OnPush, template: '<ion-router-outlet tabs="true" />' })
class Tabs {}

/**
 * Sets just the fields that these tests need. The cast skips the check against the full `User`.
 */
const aUser = (profile: object) => ({ id: '1', customerProgramNumber: '2100001001', profile }) as unknown as User;

/**
 * By default the member has one upgrade. Tests pass another stub to return none, to fail or to
 * count the calls.
 */
async function start(
  benefits: Partial<LoyaltyBenefitsService> = { getBundleUpgrades: () => of({ bundleUpgrades: [{ benefitId: '1' }] }) },
) {
  const copy = vi.fn();
  // The missing-account state is a real signal, so a test can flip it and the page renders again.
  const auth = { logoutUser: () => of(undefined), isAccountMissing: signal(false), loadAccountAgain: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular({ animated: false }),
      { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
      provideRouter([
        { path: 'tabs/profile', component: ProfilePage, children: [{ path: '**', component: Child }] },
        { path: '**', component: Home },
      ]),
      { provide: AuthService, useValue: auth },
      { provide: LoyaltyService, useValue: { getRedeemablePoints: () => of(null), getLoyaltyTier: () => of(null) } },
      { provide: LoyaltyBenefitsService, useValue: benefits },
      { provide: PlatformService, useValue: { isIos: () => false, isMobile: () => false } },
      { provide: ClipboardService, useValue: { copy } },
      { provide: NetworkService, useValue: { networkConnection$: new BehaviorSubject({ connected: true }) } },
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined, sendModalViewEvent: () => undefined } },
    ],
  });
  // The store is filled before the outlet is created, so the page finds a signed-in member from
  // its first rendering on.
  const store = TestBed.inject(StoreService);
  store.authenticatedSubject.next(true);
  // The empty preferred name makes the header fall back to the first name, "Maya".
  store.userSubject.next(aUser({ preferredFirstName: '', firstName: 'Maya', lastName: 'Kline' }));
  store.loyaltyTierSubject.next({ level: 2, levelEndDate: '2027-01-31' });
  const router = TestBed.inject(Router);
  const fixture = TestBed.createComponent(Tabs);
  // Goes to a url and waits until the outlet has finished changing pages. Checking earlier could
  // find the old page or a half-entered one.
  const open = async (url: string) => {
    await router.navigateByUrl(url);
    // The outlet first tells a page that it was entered, and then makes the page visible.
    await vi.waitUntil(() => !(fixture.nativeElement as HTMLElement).querySelector('.ion-page-invisible'));
    await fixture.whenStable();
  };
  await open('/tabs/profile/account-menu');
  const element = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('app-profile')!;
  // A function, so that each call reads what is on screen at that moment.
  const text = () => shownText(element);
  return { fixture, element, store, router, open, text, copy, auth };
}

// The slashes in the query and the fragments must not be taken for the path, and "loyalty" must
// not be confused with "loyalty-dashboard", which starts the same way.
it.each([
  ['/tabs/profile/account-menu', 'account'],
  ['/tabs/profile/credits?from=/a/b#x', 'flight credits'],
  ['/tabs/profile/loyalty', 'TavroPoint activity'],
  ['/tabs/profile/loyalty-dashboard', 'rewards dashboard'],
  ['/tabs/profile/personal-details#Contact-Information', 'personal details'],
])('gives %s the title "%s"', (url, title) => {
  expect(profileTitle(url)).toBe(title);
});

it('shows the title of the page inside and a back button, and the log-out only in the menu', async () => {
  const { router, fixture, element, text, store } = await start();
  expect(text()).toContain('Log Out');
  // Both urls belong to the same profile page, so only its inside changes and there is no page
  // transition to wait for.
  await router.navigateByUrl('/tabs/profile/credits#total');
  await fixture.whenStable();
  expect(element.querySelector('h1')!.textContent).toBe('flight credits');
  expect(element.querySelector('[aria-label=Back]')).toBeTruthy();
  expect(text()).not.toContain('Log Out');
  await router.navigateByUrl('/tabs/profile/account-menu');
  // Back in the menu, where the button was shown before, signing out alone must remove it.
  store.authenticatedSubject.next(false);
  await fixture.whenStable();
  expect(text()).not.toContain('Log Out');
});

it('has the title of the page inside before it is entered, so that nothing moves then', async () => {
  const { open } = await start();
  await open('/tabs/profile/credits');
  // Built outside the outlet, so nothing tells this page that it was entered. The title has to
  // come from the router's current url.
  const reloaded = TestBed.createComponent(ProfilePage);
  await reloaded.whenStable();
  expect((reloaded.nativeElement as HTMLElement).querySelector('h1')!.textContent).toBe('flight credits');
});

it('creates one new inner page for each visit, which ends with the visit, and doesn’t pile up listeners', async () => {
  const { element, router, open } = await start();
  const first = element.querySelector('app-child');
  // Reads the subscriber list that RxJS keeps inside the subject, which the types don't expose.
  // Hence the cast.
  const listeners = () => (router.events as unknown as { observers: unknown[] }).observers.length;
  const before = listeners();
  // Three rounds, so that a listener left behind by each visit would push the count clearly above
  // the starting value.
  for (let visit = 0; visit < 3; visit++) {
    await open('/tabs/home');
    // Leaving must destroy the inner page, although the outlet keeps the profile page around it.
    expect(living).toBe(0);
    await open('/tabs/profile/loyalty');
    expect(living).toBe(1);
  }
  // `element` still refers to the profile page of the first visit, so this shows that the outer
  // page was kept and its inner page replaced.
  expect(element.querySelector('app-child')).not.toBe(first);
  // On a busy machine, the first page's own navigation may still have had a listener.
  expect(listeners()).toBeLessThanOrEqual(before);
});

describe('the header', () => {
  it('shows the member, the level, the points and the upgrades', async () => {
    const { text, store, fixture, copy, element } = await start();
    store.loyaltyPointsSubject.next(12_345);
    await fixture.whenStable();
    // The points are formatted with a thousands separator, and the single upgrade comes from the
    // default stub.
    expect(text()).toMatch(/Maya Kline 2100001001 Current Level Tavry 2 Available TavroPoints 12,345 Redeemable Bundle Upgrades 1/);
    element.querySelector<HTMLElement>('[aria-label^=Copy]')!.click();
    // Compares the first two arguments and ignores the third, the kind of notification.
    expect(copy.mock.calls[0]!.slice(0, 2)).toEqual(['2100001001', 'You copied your Tavry Rewards Account Number.']);
    // Another member signs in. This one has a preferred name, which wins over the first name.
    store.userSubject.next(aUser({ preferredFirstName: 'Gigi', firstName: 'Grace', lastName: 'Whitfield' }));
    // The empty level must clear the one before, so that the new member never sees "Tavry 2".
    store.loyaltyTierSubject.next(null);
    await fixture.whenStable();
    expect(text()).not.toContain('Tavry 2');
    // No such level exists, hence the cast. The header falls back to the look of the lowest one,
    // "Member".
    store.loyaltyTierSubject.next({ level: 7 as LoyaltyTier, levelEndDate: '2027-01-31' });
    await fixture.whenStable();
    expect(text()).toMatch(/Gigi Whitfield .* Current Level Member/);
  });

  // An answer without a list counts as 0 upgrades, while an error gives null. The two must look
  // different, as 0 is a fact and null means unknown.
  it.each([
    ['shows that a member has no upgrades', () => of({}), false],
    ['hides the number of upgrades if it could not be read', () => throwError(() => new Error('no')), true],
  ])('%s', async (_, getBundleUpgrades, isHidden) => {
    const { element, text } = await start({ getBundleUpgrades });
    // Checks both signs at once: the text "Upgrades 0" and a hidden element. The first case
    // expects true and false, the second false and true.
    expect([/Upgrades 0/.test(text()), !!element.querySelector('.what > [hidden]')]).toEqual([!isHidden, isHidden]);
  });

  it('reads its data once for each visit', async () => {
    const getBundleUpgrades = vi.fn(() => of({}));
    const { open } = await start({ getBundleUpgrades });
    // Opening the menu in `start` was the first visit. Building the page beforehand must not cause
    // a second request.
    expect(getBundleUpgrades).toHaveBeenCalledOnce();
    await open('/tabs/home');
    await open('/tabs/profile/credits');
    // The header hears of the new visit through an observable made from a signal, which emits a
    // little later, so the check is repeated until it passes.
    await vi.waitFor(() => expect(getBundleUpgrades).toHaveBeenCalledTimes(2));
  });

  it('shows neither a level nor points if they could not be read, until they are known', async () => {
    const { text, store, fixture } = await start();
    // The store still holds level 2, so this shows that a failed reading hides the level even if
    // there is a value. The spread keeps the other entries.
    store.accountKnowledgeSubject.next({ ...store.accountKnowledgeSubject.value, level: 'failed', points: 'failed' });
    await fixture.whenStable();
    // The account number is followed directly by the upgrades, which leaves no room for a level or
    // points in between.
    expect(text()).toMatch(/Maya Kline 2100001001 Redeemable/);
    await TestBed.inject(Router).navigateByUrl('/tabs/profile/credits');
    await fixture.whenStable();
    // The inner pages use the one-line header, which has to hide the same values.
    expect(text()).not.toMatch(/Tavry 2|TavroPoints/);
    store.accountKnowledgeSubject.next({ ...store.accountKnowledgeSubject.value, level: 'known', points: 'known' });
    store.loyaltyPointsSubject.next(12_480);
    await fixture.whenStable();
    // In the one-line header the points come before their name, unlike in the menu.
    expect(text()).toMatch(/Tavry 2 12,480 TavroPoints/);
  });
});

it('says when the account can’t be loaded, and opens the page inside once it is there', async () => {
  const { fixture, element, store, text, auth } = await start();
  const user = store.userSubject.value;
  // Without a user the page inside isn't created. While the account isn't reported missing, this
  // looks like loading and not like a failure.
  store.userSubject.next(null);
  await fixture.whenStable();
  expect(element.querySelector('app-child')).toBeNull();
  expect(element.querySelector('[aria-label="Loading your account"]')).toBeTruthy();
  auth.isAccountMissing.set(true);
  await fixture.whenStable();
  expect(text()).toContain("We couldn't load your account.");
  element.querySelector<HTMLElement>('app-load-failure button')!.click();
  expect(auth.loadAccountAgain).toHaveBeenCalledOnce();
  // `isAccountMissing` is still true here, so the arrival of the user alone has to replace the
  // failure message with the page inside.
  store.userSubject.next(user);
  await fixture.whenStable();
  expect(element.querySelector('app-child')).toBeTruthy();
});
