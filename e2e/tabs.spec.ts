import type { Page } from '@playwright/test';
import { expect, test } from './airline';

const expectTab = async (page: Page, name: string, path: string, heading = name) => {
  // Screen readers announce the heading because it gets the focus.
  await expect(page.getByRole('heading', { name: heading, level: 1 })).toBeFocused();
  await expect(page.getByRole('tab', { name, selected: true })).toBeVisible();
  await expect(page).toHaveURL(path);
};

test('a traveller goes back and forward through the tabs in the order of the visits', async ({ page }) => {
  await page.goto('/');
  await expectTab(page, 'Home', '/tabs/home');
  await page.getByRole('tab', { name: 'Book' }).click();
  await expectTab(page, 'Book', '/tabs/booking', 'Truly Qira™ Flights Await');
  await page.getByRole('tab', { name: 'My Trips' }).click();
  await expectTab(page, 'My Trips', '/tabs/my-trips');

  await page.goBack();
  await expectTab(page, 'Book', '/tabs/booking', 'Truly Qira™ Flights Await');
  await page.goBack();
  await expectTab(page, 'Home', '/tabs/home');
  await page.goForward();
  await expectTab(page, 'Book', '/tabs/booking', 'Truly Qira™ Flights Await');
  await page.getByRole('tab', { name: 'My Trips' }).press('Enter');
  await expectTab(page, 'My Trips', '/tabs/my-trips');
});
