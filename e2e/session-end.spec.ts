import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { openTrip } from './trip-in-hand';

const newSessions = async (page: Page) => {
  const calls = (await (await page.request.get('/sandbox/calls')).json()) as { url: string }[];
  return calls.filter(({ url }) => url.endsWith('auth/v1/token/anonymous')).length;
};

/** The traveller comes back to the app after the session's end. */
async function comeBackLate(page: Page) {
  await page.waitForLoadState('networkidle');
  await page.evaluate(() => {
    const session = JSON.parse(sessionStorage.getItem('tavroSession')!);
    sessionStorage.setItem('tavroSession', JSON.stringify({ ...session, expiry: Date.now() }));
    document.dispatchEvent(new Event('visibilitychange'));
  });
}

test('a traveller whose session ends with a trip in hand is told, and can start over', async ({ page }) => {
  await openTrip(page);
  const before = await newSessions(page);
  await comeBackLate(page);
  await expect(page.getByRole('dialog', { name: 'Session expired' })).toBeVisible();
  await expect(page).toHaveURL('/tabs/booking');
  await expect.poll(() => newSessions(page)).toBe(before + 1);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByRole('heading', { name: 'Home' }), 'nothing is left that one could lose').toBeVisible();
});

test('a session that ends without a trip begins anew unnoticed', async ({ page }) => {
  await page.goto('/tabs/more');
  await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();
  await expect.poll(() => newSessions(page)).toBeGreaterThan(0);
  const before = await newSessions(page);
  await comeBackLate(page);
  await expect.poll(() => newSessions(page)).toBe(before + 1);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page).toHaveURL('/tabs/more');
});
