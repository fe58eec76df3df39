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

test('a traveller who comes back by a reload learns that the trip is gone', async ({ page }) => {
  await openTrip(page);
  await page.waitForLoadState('networkidle');
  await page.evaluate(() => {
    const session = JSON.parse(sessionStorage.getItem('tavroSession')!);
    sessionStorage.setItem('tavroSession', JSON.stringify({ ...session, expiry: Date.now() }));
  });
  await page.goto('/tabs/booking/seats');
  await expect(page.getByRole('dialog', { name: 'Session expired' })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page).toHaveURL('/tabs/booking');
  await expect(page.getByRole('button', { name: 'Search' })).toBeVisible();
});

test('a copied tab leaves the trip to the first one, which keeps it over a reload', async ({ page }) => {
  await openTrip(page);
  const token = (tab: typeof page) => tab.evaluate(() => JSON.parse(sessionStorage.getItem('tavroSession') ?? '{}').tokenData?.token);
  const first = await token(page);
  const [copy] = await Promise.all([page.waitForEvent('popup'), page.evaluate(() => void window.open('/tabs/more'))]);
  await expect(copy.getByRole('heading', { name: 'More' })).toBeVisible();
  await expect.poll(() => token(copy)).not.toBe(first);
  await expect.poll(() => token(copy)).toBeTruthy();

  await page.reload();
  await expect(page.getByText('Total')).toBeVisible({ timeout: 20_000 });
  expect(await token(page)).toBe(first);
});
