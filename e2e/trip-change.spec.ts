import { expect, test } from './airline';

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
  await page.getByRole('button', { name: 'Select Payment Method' }).click();
  await page.getByRole('button', { name: 'Credit Card' }).click();
  const card = page.locator('app-payment-details');
  await card.getByLabel('Name on Card').fill('Hana Sato');
  await card.getByLabel('Card Number').fill('4111 1111 1111 1111');
  await card.getByLabel('Expiration Date').fill('04/31');
  await card.getByLabel('CVV Code').fill('907');
  await card.getByLabel('Country').selectOption('US');
  await card.getByLabel('Address Line 1').fill('24 Harbor Street');
  await card.getByLabel('ZIP').fill('80202');
  await card.getByLabel('City').fill('Denver');
  await card.getByLabel('State').selectOption('CO');
  await page.getByRole('button', { name: 'Apply Payment Method' }).click();
  await page.getByRole('button', { name: 'Pay Now' }).click();

  await expect(page.getByRole('heading', { name: 'Riziza Done!' })).toBeVisible({ timeout: 20_000 });
  await page.getByRole('button', { name: 'View Booking' }).click();
  await expect(page.getByRole('heading', { name: 'Trip to Miami' })).toBeVisible();
  await expect(page.getByText('1 carry-on, 1 checked bag').first()).toBeVisible();
});
