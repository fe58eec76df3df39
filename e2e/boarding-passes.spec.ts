import type { Locator, Page } from '@playwright/test';
import { PNG } from 'pngjs';
import decodeQR from 'qr/decode.js';
import { expect, test } from './airline';
import { settle } from './settle';

const passes = (page: Page) => page.locator('app-boarding-passes:not(.ion-page-hidden)');
const passOf = (page: Page, name: string) => passes(page).getByRole('article', { name: `Boarding pass of ${name}` });

/** Reads the code of a boarding pass as the scanner at the gate does. */
const scan = async (pass: Locator) => decodeQR(PNG.sync.read(await pass.getByRole('img', { name: 'QR code' }).screenshot()));

/** Restarts the app offline. Its own files still load, as in an installed app. */
async function restartOffline(page: Page) {
  await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', { configurable: true, value: false }));
  await page.route(/\/(gateway|identity|flags|cms)\//, (route) => route.abort());
  await page.goto('/');
}

test('a family opens boarding passes that a scanner can read, and opens them again after restarting offline @desk', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await page.getByRole('button', { name: 'Boarding Pass' }).first().click();
  const rosa = passOf(page, 'Rosa Vidal').first();
  expect(await scan(rosa)).toMatch(/^M1VIDAL\/ROSA +EPASSES BOS/);
  await page.emulateMedia({ forcedColors: 'active', colorScheme: 'dark' });
  expect(await scan(rosa), 'in a dark theme with high contrast').toMatch(/^M1VIDAL/);
  await page.emulateMedia({ forcedColors: 'none', colorScheme: 'light' });
  await passes(page).getByRole('button', { name: 'Next boarding pass' }).first().click();
  await expect(passOf(page, 'Luna Vidal').first()).toBeInViewport();
  await expect(passOf(page, 'Luna Vidal').first()).toContainText('No QR code needed for infant');

  await restartOffline(page);
  await page.getByRole('link', { name: 'Explore Offline Options' }).click();
  await page.getByRole('button', { name: 'Boarding Pass' }).click();
  await expect(rosa).toContainText(/GATE *\w+.*BOARDING/);
  expect(await scan(passOf(page, 'Rosa Vidal').last())).toMatch(/^M1VIDAL\/ROSA +EPASSES \w{3}CUN/);
});

test('a traveller who loses the network finds the boarding passes on the saved trip', async ({ page, context }) => {
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await page.getByRole('button', { name: 'Boarding Pass' }).first().click();
  await expect(passOf(page, 'Rosa Vidal').first()).toBeVisible();
  // Without the network, the tab has only what it loads from here on.
  await page.goto('/tabs/more');
  await settle(page);
  await context.setOffline(true);
  await page.getByRole('link', { name: 'Explore Offline Options' }).click();
  await page.getByRole('button', { name: 'My Trips' }).click();
  await page.getByText('Cancun').first().click();
  await page.getByRole('button', { name: 'View Boarding Pass' }).first().click();
  await expect(passOf(page, 'Rosa Vidal').first()).toBeVisible();
});

test('a traveller finds the boarding passes in a hotspot before its login', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await page.getByRole('button', { name: 'Boarding Pass' }).first().click();
  await expect(passOf(page, 'Rosa Vidal').first()).toBeVisible();
  await page.route('**/gateway/**', (route) => route.abort());
  await page.goto('/tabs/more');
  await page.getByRole('button', { name: 'Boarding Pass' }).click();
  await expect(passOf(page, 'Rosa Vidal').first()).toBeVisible();
});

test('a family finds its boarding passes after the airline has let the flight leave later, even with a page from before', async ({
  page,
}) => {
  const postpone = () => page.request.post('/sandbox/new-time', { data: { recordLocator: 'PASSES', minutes: 35 } });
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  const open = page.getByRole('button', { name: 'Boarding Pass' }).first();
  await expect(open).toBeVisible();
  await postpone();
  await open.click();
  const rosa = passOf(page, 'Rosa Vidal').first();
  const [, boarding] = /BOARDING\s*(\S+)/.exec(await rosa.innerText())!;
  await postpone();
  await page.reload();
  await expect(rosa).toBeVisible();
  await expect(rosa).not.toContainText(boarding!);
  expect(await scan(rosa)).toMatch(/^M1VIDAL\/ROSA +EPASSES BOS/);
});

test('guests without an account see the new time when they look for their trip again, and no void pass once they are unchecked', async ({
  page,
}) => {
  const postpone = () => page.request.post('/sandbox/new-time', { data: { recordLocator: 'PASSES', minutes: 35 } });
  const press = (name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true }).first().click();
  const rosa = passOf(page, 'Rosa Vidal').first();
  const findTrip = async () => {
    await page.goto('/tabs/check-in/search');
    await press('Check in without an account');
    await page.getByLabel('Legal Last Name').fill('Vidal');
    await page.getByLabel('Confirmation Number').fill('PASSES');
    await press('Check In');
    await expect(rosa).toBeVisible();
  };
  await findTrip();
  const [, boarding] = /BOARDING\s*(\S+)/.exec(await rosa.innerText())!;
  await postpone();
  await findTrip();
  await expect(rosa).not.toContainText(boarding!);

  await postpone();
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await press('Uncheck to Update Details');
  await press('Uncheck');
  await expect(page.getByText('You have been unchecked from this flight.')).toBeVisible();
  await restartOffline(page);
  await page.getByRole('link', { name: 'Explore Offline Options' }).click();
  await expect(page.getByRole('button', { name: 'My Trips' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Boarding Pass' })).toBeHidden();
});

test('both passes of a connection stand side by side at the same height on a tablet', async ({ page }) => {
  await page.setViewportSize({ width: 900, height: 1200 });
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await page.getByRole('button', { name: 'Boarding Pass' }).first().click();
  const rosa = passOf(page, 'Rosa Vidal');
  await expect(rosa).toHaveCount(2);
  await settle(page);
  const [first, second] = [(await rosa.first().boundingBox())!, (await rosa.last().boundingBox())!];
  expect(second.x).toBeGreaterThan(first.x + first.width);
  expect(second.y).toBe(first.y);
});

test('a family prints all its boarding passes, each on a sheet of its own', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await page.getByRole('button', { name: 'Boarding Pass' }).first().click();
  await expect(passOf(page, 'Elena Vidal')).toHaveCount(2);
  const [, sheets] = /\/Count (\d+)/.exec((await page.pdf({ format: 'Letter' })).toString('latin1'))!;
  expect(Number(sheets)).toBe(await passes(page).getByRole('article').count());
  await page.emulateMedia({ media: 'print' });
  await expect(page.getByRole('navigation', { name: 'Main' })).toBeHidden();
  expect(await scan(passOf(page, 'Elena Vidal').last())).toMatch(/^M1VIDAL\/ELENA +EPASSES \w{3}CUN/);
});
