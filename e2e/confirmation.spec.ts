import type { Page } from '@playwright/test';
import { salesFor, sellTrip } from '../tools/payment-walk/trip.js';
import { expect, test } from './airline';

const resets = async (page: Page) => ((await (await page.request.get('/sandbox/calls?operation=bookingReset')).json()) as unknown[]).length;

/** A member without a stored card takes a hotel room along and pays. */
async function buyTripWithRoom(page: Page, airline: string, firstName: string) {
  const trip = await sellTrip(airline, firstName, 'Bennett');
  await page.addInitScript((kept) => {
    if (sessionStorage.length) return;
    for (const [key, value] of Object.entries(kept)) sessionStorage.setItem(key, JSON.stringify(value));
  }, trip);
  await page.goto('/tabs/booking/hotels');
  await page.getByLabel('Email Address').fill('noah@tavro.example');
  await page.getByLabel('Password').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.locator('shared-hotels-availability-card').filter({ hasText: 'The Juniper' }).getByRole('button').click();
  await page.getByRole('button', { name: 'Reserve Standard Room' }).click();
  await expect(page).toHaveURL('/tabs/booking/extras');
  await expect(page.getByRole('region', { name: 'Selected Hotel Reservation' })).toBeVisible();
  await page.getByRole('button', { name: /^Continue to Checkout/ }).click();
  const form = page.getByRole('form', { name: 'payment info' });
  await form.getByLabel('Name on Card').fill('Noah Bennett');
  await form.getByLabel('Card Number').fill('4111 1111 1111 1111');
  await form.getByLabel('Expiration Date').fill('04/31');
  await form.getByLabel('CVV Code').fill('907');
  await form.getByLabel('Country').selectOption('US');
  await form.getByLabel('Address Line 1').fill('24 Harbor Street');
  await form.getByLabel('ZIP').fill('02110');
  await form.getByLabel('City').fill('Boston');
  await form.getByLabel('State').selectOption('MA');
  await page.getByRole('radio', { name: /^No, / }).check();
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page).toHaveURL(/\/success/);
}

test('what was bought is confirmed, and neither a reload nor the way back loses it or buys it again @desk', async ({ page, airline }, {
  project,
}) => {
  test.slow();
  const guest = `Confirmed${project.name}`;
  await buyTripWithRoom(page, airline, guest);
  const locator = new URL(page.url()).searchParams.get('recordLocator')!;
  // The hotel takes its time.
  await expect(page.getByRole('heading', { name: "You're almost done!" })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('heading', { name: 'All set!' })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  const shown = page.locator('app-success');
  const expectTrip = async () => {
    await expect(shown).toContainText(locator);
    await expect(shown.locator('shared-success-journey-card').first()).toContainText('DEN to LAS');
    await expect(shown.locator('shared-hotel-confirmation-card')).toContainText('The Juniper');
    await expect(shown.getByRole('button', { name: 'Copy hotel confirmation ID' })).toBeVisible();
  };
  await expectTrip();
  await page.reload();
  await expectTrip();
  await page.getByRole('button', { name: 'View booking in My Trips' }).click();
  await expect(page).toHaveURL('/tabs/my-trips');
  await page.goBack();
  await expectTrip();
  await page.goBack();
  await expect(page).toHaveURL('/tabs/booking');
  expect(await salesFor(airline, `${guest} Bennett`)).toHaveLength(1);
  expect(await resets(page)).toBe(1);
});
