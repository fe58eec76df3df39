import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { rest } from './axe';
import { selectFlight } from './select-flight';

const expectTab = async (page: Page, name: string, path: string, heading = name) => {
  // Screen readers announce the heading because it gets the focus.
  await expect(page.getByRole('heading', { name: heading, level: 1 })).toBeFocused();
  await expect(page.getByRole('tab', { name, selected: true })).toBeVisible();
  await expect(page).toHaveURL(path);
};

test('a traveller goes back and forward through the tabs in the order of the visits', async ({ page }) => {
  await page.goto('/');
  await expectTab(page, 'Home', '/tabs/home');
  await page.getByRole('tab', { name: 'Book' }).click();
  await expectTab(page, 'Book', '/tabs/booking', 'Truly Qira™ Flights Await');
  await page.getByRole('tab', { name: 'My Trips' }).click();
  await expectTab(page, 'My Trips', '/tabs/my-trips');

  await page.goBack();
  await expectTab(page, 'Book', '/tabs/booking', 'Truly Qira™ Flights Await');
  await page.goBack();
  await expectTab(page, 'Home', '/tabs/home');
  await page.goForward();
  await expectTab(page, 'Book', '/tabs/booking', 'Truly Qira™ Flights Await');
  await page.getByRole('tab', { name: 'My Trips' }).press('Enter');
  await expectTab(page, 'My Trips', '/tabs/my-trips');
});

test('the keyboard reaches the tabs, and a click with Ctrl opens one beside the page @desk', async ({ page, context }) => {
  await page.goto('/tabs/more');
  await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();
  const reached = new Set<string | undefined>();
  for (let press = 0; press < 60 && !reached.has('More'); press += 1) {
    await page.keyboard.press('Tab');
    reached.add(await page.evaluate(() => document.activeElement?.closest('ion-tab-button')?.textContent?.trim()));
  }
  expect([...reached]).toEqual(expect.arrayContaining(['Home', 'Book', 'My Trips', 'Account', 'More']));

  const opened = context.waitForEvent('page');
  await page.getByRole('tab', { name: 'Book' }).click({ modifiers: ['ControlOrMeta'] });
  await expect(await opened).toHaveURL('/tabs/booking');
  await expect(page).toHaveURL('/tabs/more');
});

test('in a low window, the tabs follow below the page and leave it the whole height', async ({ page }) => {
  await page.setViewportSize({ width: 683, height: 325 });
  await page.goto('/tabs/more');
  await expect(page.getByRole('heading', { name: 'More' })).toBeInViewport();
  const tab = page.getByRole('tab', { name: 'My Trips' });
  await expect(tab).not.toBeInViewport();
  await tab.focus();
  await expect(tab).toBeInViewport({ ratio: 1 });
  await tab.press('Enter');
  await expect(page.getByRole('heading', { name: 'My Trips', level: 1 })).toBeInViewport({ ratio: 1 });
  await expect(tab).not.toBeInViewport();
});

test('a visit to the login keeps the trip in hand, and once it is discarded, its tab opens at the first page', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/modify/assistance?flow=modifyBooking&recordLocator=AHEADX&lastName=Kline');
  const form = page.getByRole('checkbox', { name: 'Other Medical Disability' });
  await expect(form).toBeVisible();
  await page.getByRole('tab', { name: 'Account' }).click();
  await expect(page.getByRole('heading', { name: 'Nice to see you.' })).toBeVisible();
  await page.goBack();
  await expect(form).toBeVisible();

  await page.getByRole('tab', { name: 'Home' }).click();
  await page.getByRole('button', { name: 'Exit and Discard' }).click();
  await expectTab(page, 'Home', '/tabs/home');
  await page.getByRole('tab', { name: 'My Trips' }).click();
  await expectTab(page, 'My Trips', '/tabs/my-trips');
});

test('after a swipe back, the pages slide only if the browser hasn’t slid them itself', async ({ page }) => {
  await page.addInitScript(() => {
    const state = { hasSlid: false, slides: 0 };
    Object.assign(window, { state });
    Object.defineProperty(PopStateEvent.prototype, 'hasUAVisualTransition', { get: () => state.hasSlid });
    const animate = Element.prototype.animate;
    Element.prototype.animate = function (...effect) {
      if (this.matches('ion-content')) state.slides += 1;
      return animate.apply(this, effect);
    };
  });
  const beginDate = new Date(Date.now() + 20 * 86_400_000).toISOString().slice(0, 10);
  await page.goto(`/tabs/booking/availability/outbound?${new URLSearchParams({ origin: 'BOS', destination: 'DEN', beginDate })}`);
  const bundles = page.locator('booking-mobile-bundle-selection');
  for (const hasSlid of [true, false]) {
    await selectFlight(page);
    await expect(bundles).toBeVisible();
    // The slide to this page doesn't count.
    await rest(page);
    await page.evaluate((swipe) => Object.assign((window as unknown as { state: object }).state, swipe), { hasSlid, slides: 0 });
    await page.goBack();
    await expect(bundles).toBeHidden();
    expect(await page.evaluate(() => (window as unknown as { state: { slides: number } }).state.slides > 0)).toBe(!hasSlid);
  }
});
