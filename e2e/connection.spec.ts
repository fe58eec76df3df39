import { expect, test } from './airline';
import { comeBackLate, newSessions } from './session';
import { openTrip } from './trip-in-hand';

test('a phone that started without a network gets cities and a session by itself once it has one', async ({ page }) => {
  // Its app lies on the device: only the airline can't be reached.
  const setOnline = (isOnline: boolean) => {
    Object.defineProperty(navigator, 'onLine', { configurable: true, value: isOnline });
    window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
  };
  await page.addInitScript(setOnline, false);
  await page.route('**/gateway/**', (route) => route.abort());
  await page.goto('/');
  await expect(page.getByRole('heading', { name: "You're offline." })).toBeVisible();

  await page.unroute('**/gateway/**');
  await page.evaluate(setOnline, true);
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  await page.getByRole('tab', { name: 'Book' }).click();
  await page.getByRole('combobox', { name: 'Select origin airport' }).click();
  await expect(page.getByRole('option', { name: /Boston/ })).toBeVisible();
  expect(await page.evaluate(() => sessionStorage.getItem('tavroSession'))).toContain('token');
});

test('a session that ends while there is no network is followed by a new one once there is', async ({ page, context }) => {
  await openTrip(page);
  await page.waitForLoadState('networkidle');
  const before = await newSessions(page);
  await context.setOffline(true);
  await expect(page.getByRole('heading', { name: "You're offline." })).toBeVisible();
  await comeBackLate(page);
  await expect(page.getByRole('dialog', { name: 'Session expired' })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  expect(await newSessions(page)).toBe(before);

  await context.setOffline(false);
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  await expect.poll(() => newSessions(page)).toBe(before + 1);
});
