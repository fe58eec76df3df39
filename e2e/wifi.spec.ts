/*
 * Buys or receives wifi on board as a member with a bundle, a member with cards and points, and a
 * traveller without an account. Each test first sets the aircraft through the sandbox, then reads
 * the state from the wifi tile, which shows an offer, a price or the connection. Two of the tests
 * change the flight midway, to see that the tile follows the new flight and not the earlier
 * purchase.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { rest } from './axe';
import { pressButton } from './press-button';
import { signIn } from './session';
import { fillInCard, payWith } from './wifi-payment';

/**
 * Sets the flight on board by way of a booking. It comes before the onboard page is opened, and
 * can be called again to change flights.
 */
const board = (page: Page, recordLocator: string) => page.request.post('/sandbox/aircraft', { data: { recordLocator } });

async function openOnBoard(page: Page, member: string) {
  await page.goto('/tabs/onboard-experience');
  await page.getByRole('button', { name: 'Log In', exact: true }).click();
  await signIn(page, member);
}

/**
 * Matches just the beginning of the name, because the rest of the tile changes with its state.
 */
const wifiTile = (page: Page) => page.getByRole('button', { name: /^WiFi Symbol/ });

/**
 * Counts the payments the app has sent, refused ones included.
 */
const paymentsSent = async (page: Page) =>
  ((await (await page.request.get('/sandbox/calls?operation=addPayments')).json()) as unknown[]).length;

test('a member whose bundle includes wifi gets it from the sponsors', async ({ page }) => {
  await board(page, 'BUNDLE');
  await openOnBoard(page, 'dario');
  await expect(wifiTile(page)).toContainText('Included In Bundle');
  // Listens before the click, as the new window could otherwise open unnoticed.
  const sponsors = page.waitForEvent('popup');
  await wifiTile(page).click();
  await expect((await sponsors).getByRole('heading', { name: 'You’re online' })).toBeVisible();
  // Evaluated in the sponsors' window: null means that it holds no reference to the app's window.
  expect(await (await sponsors).evaluate(() => window.opener as unknown), 'a way for the sponsors to lead the app elsewhere').toBeNull();
  await expect(wifiTile(page)).toContainText('Connected');
  await expect(page.getByRole('button', { name: 'Inflight Messaging Messaging' })).toBeVisible();
});

test('a member buys wifi with a second card after the first was refused, and buys it again on the next flight', async ({ page }) => {
  await board(page, 'FLYING');
  await openOnBoard(page, 'grace');
  await expect(wifiTile(page)).toContainText('$8.00 or 800 TavroPoints');
  await wifiTile(page).click();
  // Without a card, the app sends no payment.
  await page.getByRole('button', { name: 'Pay & Connect Now' }).click();
  await fillInCard(page, 'Grace Whitfield');
  // The sandbox refuses this number, so the first payment fails.
  await payWith(page, '4000000000000002');
  await expect(page.getByText('Looks like your payment didn’t go through')).toBeVisible();

  await page.getByRole('button', { name: /Credit Card$/ }).click();
  // The address outlives the refusal, so just the number and the security code are entered again,
  // which is what payWith does.
  await expect(page.getByLabel('Address Line 1')).toHaveValue('12 Pier Road');
  await payWith(page, '4111111111111111');
  await expect(page.getByText('Please stay on this page.')).toBeVisible();
  // Leaves the page in spite of the request to stay. The connection must still be completed and
  // announced.
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByRole('heading', { name: "You're Connected" })).toBeVisible({ timeout: 30_000 });
  // One refused and one accepted payment make two. The press without a card isn't among them.
  expect(await paymentsSent(page)).toBe(2);
  await page.getByRole('button', { name: 'Return to Onboard Portal' }).click();
  await expect(wifiTile(page)).toContainText('Connected');

  // Puts the member on another flight, where the wifi bought before no longer counts and the tile
  // must show a price again.
  await board(page, 'LOADED');
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page).toHaveURL(/home/);
  // Waits until the pages have slid. If the traveller goes back earlier, the app leaves the page on board once more.
  await rest(page);
  await page.goBack();
  await rest(page);
  await expect(page.getByText('AUS', { exact: true })).toBeVisible();
  await expect(wifiTile(page)).toContainText('$8.00');
  await expect(page.getByRole('button', { name: 'Get Free Messaging' })).toBeVisible();

  await wifiTile(page).click();
  // The price was $8.00 or 800 points, so 800 points cover all of it and no card is filled in.
  await page.getByLabel('Apply TavroPoints').fill('800');
  await expect(page.getByText('After points are applied')).toBeVisible();
  await page.getByRole('button', { name: 'Pay & Connect Now' }).click();
  await expect(page.getByRole('heading', { name: "You're Connected" })).toBeVisible({ timeout: 30_000 });
});

test('a traveller buys wifi without an account, and gets it free of charge on a charter flight', async ({ page }) => {
  await board(page, 'FLYING');
  await page.goto('/tabs/onboard-experience');
  await expect(wifiTile(page)).toContainText('Find My Booking');
  await wifiTile(page).click();
  await page.getByRole('button', { name: 'Continue without an account' }).click();
  await page.getByLabel('Legal Last Name').fill('Whitfield');
  // Typed in small letters, while the page is expected to show the number in capitals.
  await page.getByLabel('Confirmation Number').fill('flying');
  await pressButton(page, 'Find My Booking');
  await expect(wifiTile(page)).toContainText('$8.00');
  await expect(page.locator('booking-mobile-wifi').getByText('FLYING')).toBeVisible();
  await wifiTile(page).click();
  await page.getByRole('button', { name: 'Pay & Connect Now' }).click();
  await fillInCard(page, 'Grace Whitfield');
  await payWith(page, '4111111111111111');
  await expect(page.getByRole('heading', { name: "You're Connected" })).toBeVisible({ timeout: 30_000 });

  // Keeps the booking but changes the flight number, which board can't do because it sends just
  // the locator.
  await page.request.post('/sandbox/aircraft', { data: { recordLocator: 'FLYING', flightNumber: 'Q36001' } });
  await page.getByRole('button', { name: 'Return to Onboard Portal' }).click();
  const charterGrants = async () => (await page.request.get('/sandbox/calls?operation=CharterWifiAccess')).json();
  // The tile isn't pressed this time: the app has to ask for the free access by itself, and
  // exactly once.
  await expect.poll(charterGrants).toHaveLength(1);
  await expect(wifiTile(page)).toContainText('Connected');
});
