/*
 * Follows two links to the airline's site in the app on a phone, and expects each to open the
 * matching page within the app's tabs.
 */
import { expect, test } from './airline';
import { actAsPhone, followLink } from './phone';

const site = 'https://www.tavroairways.example';

test('a link to the airline’s site opens the same page in the app', async ({ page }) => {
  await actAsPhone(page);
  await page.goto('/');
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  await followLink(page, `${site}/my-trips`);
  await expect(page.getByRole('heading', { name: 'My Trips' })).toBeVisible();
  await expect(page.getByRole('tab', { name: 'My Trips', selected: true })).toBeVisible();

  const beginDate = new Date(Date.now() + 60 * 86_400_000).toISOString().slice(0, 10);
  const search = `origin=BOS&destination=SAN&beginDate=${beginDate}`;
  await followLink(page, `${site}/booking/availability?${search}`);
  // The app puts '/tabs' before the path and '/outbound' after it, and keeps the query as it was.
  await expect(page).toHaveURL(`/tabs/booking/availability/outbound?${search}`);
});
