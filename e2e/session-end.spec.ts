import { expect, test } from './airline';
import { comeBackLate, newSessions } from './session';
import { openTrip } from './trip-in-hand';

test('a traveller whose session ends with a trip in hand is told, and can start over', async ({ page }) => {
  await openTrip(page);
  const before = await newSessions(page);
  await page.waitForLoadState('networkidle');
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
  await page.waitForLoadState('networkidle');
  await comeBackLate(page);
  await expect.poll(() => newSessions(page)).toBe(before + 1);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page).toHaveURL('/tabs/more');
});
