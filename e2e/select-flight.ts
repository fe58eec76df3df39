import type { Page } from '@playwright/test';
import { expect } from './airline';
import { rest } from './axe';

/**
 * Waits until all flights in the list have their price. A flight gets its button only then, so the first button may still belong to the
 * second flight.
 */
export async function waitForPrices(page: Page) {
  // The previous page may have flights, too.
  await rest(page);
  const flights = page.locator('app-availability-journey').filter({ visible: true });
  await expect(flights.first()).toBeVisible();
  await expect(flights.getByLabel('Loading price')).toHaveCount(0);
}

/** Selects the flight at this place among those that can be selected. */
export async function selectFlight(page: Page, place = 0) {
  await waitForPrices(page);
  await page
    .getByRole('button', { name: /^Select Flight/ })
    .filter({ visible: true })
    .nth(place)
    .click();
}
