import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { comeBackLate, newSessions } from './session';
import { openTrip } from './trip-in-hand';

/** Starts without a network, of which the browser tells the app; what is on the device already is there all the same. */
async function startOffline(page: Page, missing: RegExp) {
  const tell = (isOnline: boolean) => {
    Object.defineProperty(navigator, 'onLine', { configurable: true, value: isOnline });
    window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
  };
  await page.addInitScript(tell, false);
  await page.route(missing, (route) => route.abort());
  await page.goto('/');
  return async () => {
    await page.unroute(missing);
    await page.addInitScript(tell, true);
    await page.evaluate(tell, true);
  };
}

test('a phone that started without a network gets cities and a session by itself once it has one', async ({ page }) => {
  const connect = await startOffline(page, /gateway/);
  await expect(page.getByRole('heading', { name: "You're offline." })).toBeVisible();
  await connect();
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  await page.getByRole('tab', { name: 'Book' }).click();
  await page.getByRole('combobox', { name: 'Select origin airport' }).click();
  await expect(page.getByRole('option', { name: /Boston/ })).toBeVisible();
  expect(await page.evaluate(() => sessionStorage.getItem('tavroSession'))).toContain('token');
});

test('a browser that loses its network before any page is there shows one as soon as it is back', async ({ page }) => {
  const frame = await (await page.request.get('/')).text();
  const arrived = [...frame.matchAll(/(?:src|href)="([^"]+\.js)"/g)].map(([, script]) => script);
  const connect = await startOffline(page, new RegExp(`gateway|/(?!${arrived.join('|')})[^/]+\\.js$`));
  await expect(page.getByText('check your connection')).toBeVisible({ timeout: 15_000 });
  await connect();
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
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
