import { expect, test } from './airline';
import { payByNewCard } from './open-payment';

test('adds a bag to a booked trip as a guest, pays for it once, and finds it on the trip', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/FAMILY?lastName=Sato');
  await page.getByRole('button', { name: 'Edit Bags' }).first().click();
  await page.getByRole('button', { name: /^Add 1st Bag/ }).click();
  await page.getByRole('button', { name: 'Continue' }).click();

  await expect(page.getByRole('heading', { name: 'Edit Summary' })).toBeVisible();
  const price = await page.locator('app-overview').innerText();
  const dollars = /\$\s*(\d+)\s*\.00/.exec(price)![1]!;
  // The change is in the session alone: a reload keeps it.
  await page.reload();
  await page.getByRole('button', { name: 'Continue To Payment' }).click();

  await expect(page.getByText(`$${dollars}.00`).first()).toBeVisible();
  await payByNewCard(page, 'Hana Sato');

  await expect(page.getByRole('heading', { name: 'Riziza Done!' })).toBeVisible({ timeout: 20_000 });
  await page.getByRole('button', { name: 'View Booking' }).click();
  await expect(page.getByRole('heading', { name: 'Trip to Miami' })).toBeVisible();
  await expect(page.getByText('1 carry-on, 1 checked bag').first()).toBeVisible();
});
