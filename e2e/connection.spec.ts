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
  await page.locator('app-booking').getByRole('combobox', { name: 'Select origin airport' }).click();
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

test('a travel agency’s trip is sold once, behind a page that says so, though the network changes meanwhile', async ({ page, context }) => {
  const sales = async () => {
    const calls = (await (await page.request.get('/sandbox/calls?operation=sellTripV2')).json()) as { headers: { referer?: string } }[];
    return calls.filter(({ headers }) => headers.referer?.includes('sourceOrganization=KAYAK')).length;
  };
  const before = await sales();
  await page.request.post('/sandbox/trouble', { data: { operation: 'sellTripV2', late: 6000 } });
  const opened = openTrip(page);
  await expect(page.getByText('Hang tight while we load your flights.')).toBeVisible();
  await expect(page.locator('.first-frame')).toHaveCount(0);
  await expect.poll(sales).toBe(before + 1);
  await context.setOffline(true);
  await context.setOffline(false);
  await opened;
  expect(await sales()).toBe(before + 1);
});

test('a moment without a network leads nobody away', async ({ page, context }) => {
  await page.goto('/tabs/booking');
  await expect(page.getByRole('combobox', { name: 'Select origin airport' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  await context.setOffline(true);
  await page.waitForTimeout(1000);
  await context.setOffline(false);
  await page.waitForTimeout(3000);
  await expect(page).toHaveURL('/tabs/booking');
});

test('a page whose script is gone after a deployment is loaded anew, once, and then says that it can’t be opened', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  const known = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name));
  let starts = 0;
  page.on('request', (request) => (starts += request.isNavigationRequest() ? 1 : 0));
  let isBack = false;
  await page.route('**/*.js', (route) =>
    isBack || known.includes(route.request().url()) ? route.continue() : route.fulfill({ status: 404 }),
  );

  await page.getByRole('tab', { name: 'Book' }).click();
  await expect(page.getByRole('alert')).toContainText("This page can't be opened right now.");
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  expect(starts).toBe(1);
  isBack = true;
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByRole('combobox', { name: 'Select origin airport' })).toBeVisible();
  await expect(page).toHaveURL('/tabs/booking');
});

test('a browser that keeps nothing finds flights all the same', async ({ page }) => {
  await page.addInitScript(() => {
    for (const name of ['localStorage', 'sessionStorage']) {
      const get = () => {
        throw new DOMException('Access is denied for this document.', 'SecurityError');
      };
      Object.defineProperty(window, name, { get });
    }
  });
  await openTrip(page);
});
