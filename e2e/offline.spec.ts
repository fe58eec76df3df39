import { expect, test } from './airline';
import { settle } from './settle';

test('a traveller who goes offline sees what still works, and returns to the home page once online again', async ({ page, context }) => {
  await page.goto('/tabs/booking');
  await expect(page.getByRole('tab', { name: 'Book', selected: true })).toBeVisible();
  // The app loads its offline pages after the first page.
  await settle(page);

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
