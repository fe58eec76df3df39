import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { readHeldTrip, signIn } from './session';

/** The visible page of a trip. Previous ones stay in the document. */
const trip = (page: Page) => page.locator('app-manage-trip:not(.ion-page-hidden)');

async function open(page: Page, code: string) {
  await page.goto('/tabs/profile');
  await signIn(page, 'hana');
  await expect(page.getByText('Hana').first()).toBeVisible();
  await page.goto(`/tabs/my-trips/trip/${code}`);
}

test('a member upgrades the bundle of one guest, and sees the change without a reload @desk', async ({ page }) => {
  await open(page, 'FAMILY');
  const upgrades = trip(page).getByRole('button', { name: /^Upgrade \w+ Sato to Qirer$/ });
  await expect(upgrades).toHaveCount(6);
  await upgrades.first().click();
  const dialog = page.getByRole('dialog', { name: 'Qirer awaits' });
  await dialog.getByRole('button', { name: 'Redeem Upgrade' }).click();
  await expect(page.getByText('Hana Sato has been upgraded on this flight to Miami (MIA). Enjoy!')).toBeVisible();
  await expect(dialog).toBeHidden();
  await expect(trip(page).getByText('Bundle: Qirer')).toHaveCount(1);
  await expect(upgrades).toHaveCount(0);
});

test('a member adds a car to a booked trip and discards it, and it isn’t part of the next change @desk', async ({ page }) => {
  await open(page, 'MOVEDX');
  await trip(page).getByRole('button', { name: 'Add Car Rental' }).click();
  await trip(page)
    .getByRole('button', { name: /^Select: Economy from Budget/ })
    .click();
  await expect(page.getByText('Qira. Your car rental has been added.')).toBeVisible();
  await expect(page).toHaveURL(/\/trip\/modify\/extras\?.*recordLocator=MOVEDX/);
  await expect(page.getByRole('button', { name: /^Remove From Booking: Economy/ }).first()).toBeVisible();

  await page.goBack();
  await page.getByRole('button', { name: 'Exit and Discard' }).click();
  // The page ignores presses while it loads the trip again.
  await trip(page).locator('[aria-busy=false]').getByRole('button', { name: 'Upgrade to Qirer' }).click();
  await expect(page).toHaveURL(/\/trip\/modify\/summary\?.*showFareDiff=true/);
  await expect(page.getByRole('region', { name: 'Outbound Journey Details' })).toContainText('Qirer Bundle');
  const { breakdown, addOns } = await readHeldTrip<{ breakdown: { balanceDue: number }; addOns: object[] }>(
    page,
    'breakdown { balanceDue } addOns { key }',
  );
  expect(breakdown.balanceDue).toBe(45);
  expect(addOns).toEqual([]);
});
