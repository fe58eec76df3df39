import { expect, test } from './airline';

test('a traveller whose network goes sees what still works, and is led home when it is back', async ({ page, context }) => {
  await page.goto('/tabs/booking');
  await expect(page.getByRole('tab', { name: 'Book', selected: true })).toBeVisible();
  // What works without a network is loaded after the first page.
  await page.waitForLoadState('networkidle');

  await context.setOffline(true);
  await expect(page.getByRole('heading', { name: "You're offline." })).toBeVisible();
  await page.getByRole('button', { name: 'Retry Connection' }).click();
  await expect(page).toHaveURL('/tabs/offline');

  await context.setOffline(false);
  await expect(page).toHaveURL('/tabs/home');

  await context.setOffline(true);
  await page.getByRole('link', { name: 'Explore Offline Options' }).click();
  await expect(page).toHaveURL('/tabs/more');
  const healthCheck = page.waitForResponse('**/gateway/health_check');
  await context.setOffline(false);
  await healthCheck;
  await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();
  await expect(page).toHaveURL('/tabs/more');
});
