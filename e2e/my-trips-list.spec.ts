import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { passOverChangedFlights, signIn } from './session';
import { settle } from './settle';

const card = (page: Page, name: string) => page.getByRole('link', { name }).filter({ visible: true });
const kept = (page: Page) => page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }));

/** Restarts the app as in flight mode: its files load, but the airline can't be reached. Returns a function that goes online. */
async function restartOffline(page: Page) {
  const tell = (isOnline: boolean) => {
    Object.defineProperty(navigator, 'onLine', { configurable: true, value: isOnline });
    window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
  };
  const airline = /gateway|identity|flags/;
  await page.addInitScript(tell, false);
  await page.route(airline, (route) => route.abort());
  await page.goto('/tabs/my-trips');
  return async () => {
    await page.unroute(airline);
    await page.addInitScript(tell, true);
    await page.goto('/tabs/my-trips');
  };
}

test('a member sees each trip with its status, opens one in flight mode, and leaves no data behind after signing out', async ({ page }) => {
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await passOverChangedFlights(page);
  await page.goto('/login?returnUrl=/tabs/my-trips');
  await page.getByLabel('Email Address').fill('hana@tavro.example');
  await page.getByLabel('Password*').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();

  await expect(card(page, 'Phoenix')).toContainText('Flight Changed');
  await expect(page.locator('shared-booking-card').filter({ hasText: /Delayed: \d+ minutes/ })).toHaveCount(1);
  await page.getByRole('button', { name: 'Past Trips' }).click();
  await expect(card(page, 'Seattle')).toBeVisible();
  await page.getByRole('button', { name: 'Upcoming Trips' }).click();
  await expect(card(page, 'Miami')).toContainText(/Flight.*Hotel.*Rental Car/);
  await card(page, 'Miami').click();
  await expect(page.getByRole('heading', { name: 'Trip to Miami' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).filter({ visible: true }).click();
  await expect(card(page, 'Miami')).toBeVisible();

  const reconnect = await restartOffline(page);
  await expect(page).toHaveURL('/tabs/my-trips-offline');
  await card(page, 'Miami').click();
  await expect(page.getByRole('heading', { name: 'Trip to Miami' })).toBeVisible();

  await reconnect();
  await card(page, 'Miami').click();
  await expect(page.getByRole('heading', { name: 'Trip to Miami' })).toBeVisible();
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeHidden();
  await expect.poll(() => kept(page)).not.toMatch(/my-trips-|sato|hana/i);
  // Previous pages stay in the document.
  await expect(page.locator('ion-app')).not.toContainText(/sato|miami|family|phoenix/i);
  await page.getByRole('tab', { name: 'My Trips' }).click();
  await expect(page.getByRole('button', { name: 'View My Trip' })).toBeVisible();
});

test('a member whose requests are blocked on the way sees the saved trips, and stays logged in', async ({ page }) => {
  await page.goto('/tabs/profile');
  await signIn(page, 'hana');
  await page.getByRole('tab', { name: 'My Trips' }).click();
  await card(page, 'Miami').click();
  const title = page.getByRole('heading', { name: 'Trip to Miami' });
  await expect(title).toBeVisible();
  await settle(page);

  await page.route('**/gateway/**', (route) => route.fulfill({ status: 403, contentType: 'text/html', body: '<!doctype html>Blocked' }));
  await page.reload();
  await expect(page).toHaveURL(/my-trips-offline\/trip/);
  await expect(title).toBeVisible();
  await page.getByRole('tab', { name: 'My Trips' }).click();
  await expect(page).toHaveURL('/tabs/my-trips-offline');
  await expect(card(page, 'Phoenix')).toBeVisible();
  await page.getByRole('tab', { name: 'More' }).click();
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeVisible();
});

test('a traveller without an account opens a trip by its confirmation number and last name', async ({ page }) => {
  await page.goto('/tabs/my-trips');
  await page.getByLabel('Legal Last Name').fill('Sato');
  // Pasted with a blank before it, as from an email.
  await page.getByLabel('Confirmation Number').focus();
  await page.keyboard.insertText(' family');
  await page.getByRole('button', { name: 'View My Trip' }).click();
  await expect(page.getByRole('heading', { name: 'Trip to Miami' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).filter({ visible: true }).click();
  await page.getByLabel('Legal Last Name').fill('Kline');
  await page.getByRole('button', { name: 'View My Trip' }).click();
  await expect(page.getByText('The last name does not match the booking.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'View My Trip' })).toBeVisible();
});

test('a link without the last name asks for it, and then opens the trip', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/FAMILY');
  await expect(page.getByLabel('Confirmation Number')).toHaveValue('FAMILY');
  await page.getByLabel('Legal Last Name').fill('Sato');
  await page.getByRole('button', { name: 'View My Trip' }).click();
  await expect(page.getByRole('heading', { name: 'Trip to Miami' })).toBeVisible();
});
