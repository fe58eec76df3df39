import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { showNextMonth } from './next-month';

/** Searches for a short trip with flexible dates. */
async function searchFlexibly(page: Page) {
  await page.goto('/tabs/booking');
  for (const [end, city] of Object.entries({ origin: 'Boston', destination: 'Denver' })) {
    await page.getByRole('combobox', { name: end }).click();
    await page.keyboard.type(city);
    await page.getByRole('option', { name: city }).click();
  }
  await page.getByRole('button', { name: 'Depart' }).click();
  for (const days of [40, 41]) {
    const name = new Date(Date.now() + days * 86_400_000).toLocaleDateString('en-US', { dateStyle: 'full' });
    await page.getByRole('button', { name }).click();
  }
  const done = page.getByRole('button', { name: 'Done' });
  await ((await done.isVisible()) ? done.click() : page.keyboard.press('Escape'));
  await page.getByRole('checkbox', { name: 'My dates are flexible' }).check();
  await page.getByRole('button', { name: 'Search flights' }).click();
}

for (const { currency, price } of [
  { currency: 'Dollars', price: /, \$[1-9]\d*/ },
  { currency: 'TavroPoints', price: /, [1-9][\d,]+ points, plus \$\d/ },
]) {
  test(`a traveller picks days by their prices in ${currency}, and sees the flights of those days`, async ({ page }) => {
    await searchFlexibly(page);
    const calendar = (way: string) =>
      page.locator('shared-flexible-search-calendar').filter({ has: page.getByRole('heading', { name: way }) });
    const daysWithFares = (way: string) =>
      calendar(way)
        .getByRole('gridcell')
        .filter({ has: page.getByRole('button', { name: price }) });
    const goOn = page.getByRole('button', { name: 'Continue to Available Flights' });

    await page.getByRole('button', { name: currency }).click();
    await showNextMonth(calendar('Depart'));
    const departure = daysWithFares('Depart').nth(3);
    await departure.click();
    await goOn.click();
    await expect(page.getByRole('alert')).toHaveText('Select a Return Date');
    const back = daysWithFares('Return').last();
    await back.click();
    const picked = [await departure.getAttribute('data-date'), await back.getAttribute('data-date')];
    await goOn.click();

    await expect(page).toHaveURL(/availability\/outbound/);
    const search = new URL(page.url()).searchParams;
    expect([search.get('beginDate'), search.get('endDate')]).toEqual(picked);
    await expect(page.getByRole('button', { name: 'Select Flight' }).first()).toBeVisible();
    // Only on the new page: the previous one may still be sliding out.
    await expect(page.locator('app-results-header').getByRole('button', { name: currency, pressed: true })).toBeVisible();
  });
}
