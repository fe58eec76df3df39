/*
 * Checks what a traveller notices when the session in sessionStorage runs out, and that a copied
 * tab gets a session of its own. Expiry is simulated by setting the stored time to now, either
 * with comeBackLate while the page is running or by hand before a new load. The tests let the page
 * settle first, so that requests from loading don't mix with the effects of the expiry.
 */
import { expect, test } from './airline';
import { comeBackLate, newSessions } from './session';
import { settle } from './settle';
import { openTrip } from './trip-in-hand';

test('a traveller whose session expires during a booking is told so, and can start over', async ({ page }) => {
  await openTrip(page);
  const before = await newSessions(page);
  await settle(page);
  await comeBackLate(page);
  await expect(page.getByRole('dialog', { name: 'Session expired' })).toBeVisible();
  await expect(page).toHaveURL('/tabs/booking');
  await expect.poll(() => newSessions(page)).toBe(before + 1);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByRole('heading', { name: 'Home' }), 'no question about unsaved changes').toBeVisible();
});

test('a traveller without a trip doesn’t notice that the session expires and a new one starts', async ({ page }) => {
  await page.goto('/tabs/more');
  await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();
  // Waits for the first session, which could otherwise be counted as the one that replaces the
  // expired one.
  await expect.poll(() => newSessions(page)).toBeGreaterThan(0);
  const before = await newSessions(page);
  await settle(page);
  await comeBackLate(page);
  await expect.poll(() => newSessions(page)).toBe(before + 1);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page).toHaveURL('/tabs/more');
});

test('a traveller who reloads the page after the session has expired learns that the trip is gone', async ({ page }) => {
  await openTrip(page);
  await settle(page);
  // Unlike comeBackLate, this sends no visibilitychange event, so the expired session is left for
  // the next page load to find.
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

test('a traveller who copies a tab keeps the trip in the first one, even after a reload', async ({ page }) => {
  await openTrip(page);
  const token = (tab: typeof page) => tab.evaluate(() => JSON.parse(sessionStorage.getItem('tavroSession') ?? '{}').tokenData?.token);
  const first = await token(page);
  // A window opened by script starts with a copy of the opener's sessionStorage, including the
  // token.
  const [copy] = await Promise.all([page.waitForEvent('popup'), page.evaluate(() => void window.open('/tabs/more'))]);
  await expect(copy.getByRole('heading', { name: 'More' })).toBeVisible();
  await expect.poll(() => token(copy)).not.toBe(first);
  // A missing token differs from the first one too, so the check above isn't enough.
  await expect.poll(() => token(copy)).toBeTruthy();

  await page.reload();
  await expect(page.getByText('Total')).toBeVisible();
  expect(await token(page)).toBe(first);
});
