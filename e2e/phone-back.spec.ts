/*
 * Drives the app as an emulated phone and checks where the phone's own ways back lead: a
 * `backbutton` event for Android, a touch swipe for iOS. `actAsPhone` installs an init script,
 * which takes effect at the next page load, so each test calls it before its first `goto`. The
 * swipe and the button return without waiting for the app, so what follows them is checked with
 * waiting assertions on the URL or the page.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { openSoldTrip } from './open-payment';
import { actAsPhone, followLink, isInBackground, pressPhoneBack, swipeRight } from './phone';
import { signIn } from './session';
import { settle } from './settle';

/**
 * A click fails when its locator matches two buttons, so hidden ones of the same name are left
 * out.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true }).click();

const useOwnLogin = (page: Page) => page.request.post('/flags/switches', { data: { 'embedded-auth': true } });

async function goBackTo(page: Page, path: string | RegExp) {
  await pressPhoneBack(page);
  await expect(page).toHaveURL(path);
}

test('Android’s Back button leads home from everywhere, also after a reload, and from there out of the app', async ({ page }) => {
  await actAsPhone(page);
  await useOwnLogin(page);
  await page.goto('/login?returnUrl=/tabs/home');
  await signIn(page);
  await press(page, 'Edit Flight Options');
  await expect(page.getByRole('heading', { name: /^Trip to/ })).toBeVisible();
  await goBackTo(page, '/tabs/home');

  await page.getByRole('tab', { name: 'Book' }).click();
  await expect(page).toHaveURL('/tabs/booking');
  await goBackTo(page, '/tabs/home');

  await page.getByRole('tab', { name: 'More' }).click();
  await press(page, 'Flight Status');
  await expect(page).toHaveURL('/tabs/flight-status');
  // The reload wipes what the app holds in memory, and also the `isInBackground` mark on `window`.
  // The next two presses must therefore find their way without the old page's state.
  await page.reload();
  await settle(page);
  await goBackTo(page, '/tabs/more');
  await goBackTo(page, '/tabs/home');
  expect(await isInBackground(page)).toBe(false);
  // The app ignores the button while the last press still leads home.
  await settle(page);
  await pressPhoneBack(page);
  // Going to the background sets a mark on `window` and leaves the page as it is, so the URL can
  // still be checked afterwards.
  await expect.poll(() => isInBackground(page)).toBe(true);
  await expect(page).toHaveURL('/tabs/home');
});

test('after a traveller has edited the guests on the payment page, Android’s Back button leads to the extras', async ({
  page,
  airline,
}) => {
  await actAsPhone(page);
  await useOwnLogin(page);
  await openSoldTrip(page, airline, 'Edits', '/login?returnUrl=/tabs/booking/passengers', 'maya');
  await expect(page.getByRole('combobox', { name: 'Selected Contact' })).toContainText('Maya Kline');
  await press(page, 'Continue');
  await press(page, 'Continue to Checkout');
  await press(page, 'Edit guests');
  await expect(page).toHaveURL(/passengers/);
  await press(page, 'Continue');
  await expect(page).toHaveURL('/tabs/booking/payment');
  // The guests' page was the last one before the payment, yet Back must skip it, because that
  // visit was a detour.
  await goBackTo(page, '/tabs/booking/extras');
});

test('an iPhone’s swipe from the edge leads to the page before, and asks before it discards a change', async ({ page }) => {
  await actAsPhone(page, 'ios');
  await page.goto('/tabs/more');
  await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();
  // Adds 60 days of 86,400,000 ms and keeps the UTC date: 2030-01-01 becomes 2030-03-02.
  const beginDate = new Date(Date.now() + 60 * 86_400_000).toISOString().slice(0, 10);
  await followLink(page, `https://www.tavroairways.example/booking/availability?origin=BOS&destination=SAN&beginDate=${beginDate}`);
  const days = page.getByRole('region', { name: 'flight dates' });
  await expect(days.locator('[aria-current=date]')).toBeInViewport({ ratio: 1 });
  // Measured after the current day is wholly in view. A box at y 200 with a height of 60 puts the
  // finger at 230, in the middle of the days.
  const { y, height } = (await days.boundingBox())!;
  // This only scrolls the days. Otherwise the next swipe would lead even farther back.
  await swipeRight(page, { x: 25, y: y + height / 2 });
  await swipeRight(page);
  await expect(page).toHaveURL('/tabs/more');

  await page.goto('/tabs/my-trips/trip/AHEADX?lastName=Kline');
  await page.getByRole('button', { name: 'Add Bag' }).first().click();
  await press(page, 'Add 1st Bag - $50');
  const question = page.getByRole('heading', { name: 'Leaving so soon?' });
  await swipeRight(page);
  await expect(question).toBeVisible();
  // Closes the question.
  await swipeRight(page);
  await expect(question).toBeHidden();
  await expect(page).toHaveURL(/\/bags/);
  // The bag is still unsaved, so this third swipe brings the question back, and now it is
  // answered.
  await swipeRight(page);
  await press(page, 'Exit and Discard');
  await expect(page.getByRole('heading', { name: /^Trip to/ })).toBeVisible();
});

test('an iPhone’s swipe from the edge also leaves the flight map', async ({ page }) => {
  await actAsPhone(page, 'ios');
  await page.request.post('/sandbox/aircraft', { data: { recordLocator: 'FLYING' } });
  // The phone itself reports that it is offline.
  await page.addInitScript(() => Object.defineProperty(Navigator.prototype, 'onLine', { get: () => false }));
  // The load has to come after the init script above, or the app would still see itself online.
  await page.goto('/tabs/onboard-experience');
  await expect(page.getByText('Time Remaining')).toBeVisible();
  await page.getByRole('button', { name: /Flight Map$/ }).click();
  await expect(page.getByRole('link', { name: 'Back' })).toBeVisible();
  await swipeRight(page);
  await expect(page.getByRole('heading', { name: 'On Board' })).toBeVisible();
});
