import type { Page, Route } from '@playwright/test';
import { expect, test } from './airline';
import { payByNewCard } from './open-payment';
import { pressButton } from './press-button';
import { signIn } from './session';
import { acceptRequirements, chooseCountry, saveAndContinue, fillInPassport, heading } from './travel-info';

async function findTrip(page: Page, confirmation: string, lastName: string) {
  await page.goto('/tabs/check-in/search');
  await pressButton(page, 'Check in without an account');
  await page.getByLabel('Legal Last Name').fill(lastName);
  await page.getByLabel('Confirmation Number').fill(confirmation);
  await pressButton(page, 'Check In');
}

async function acknowledge(page: Page) {
  await expect(heading(page, 'Guest Information')).toBeVisible();
  await pressButton(page, 'Continue');
  await pressButton(page, 'Acknowledge');
}

/** Continues without bags, which completes the check-in. */
async function passSeatsAndBags(page: Page) {
  await pressButton(page, 'Continue to Bags');
  await expect(page).toHaveURL(/check-in\/bags/);
  await pressButton(page, 'Continue');
  await page.getByLabel('I acknowledge I will be charged').check();
  await pressButton(page, 'Continue Without Bags');
}

const passOf = (page: Page, name: string) => page.getByRole('article', { name: `Boarding pass of ${name}` }).first();

test('a guest who logs in during check-in can continue', async ({ page }) => {
  await findTrip(page, 'CHECKN', 'Kline');
  await pressButton(page, 'Continue');
  await expect(heading(page, 'Hazardous Materials')).toBeVisible();
  await pressButton(page, 'Log In');
  await signIn(page);
  await pressButton(page, 'Acknowledge');
  await expect(heading(page, 'Review Your Seats')).toBeVisible();
});

test('a family of three checks in, and everybody gets a boarding pass, even after a press on Back in the meantime', async ({ page }) => {
  await findTrip(page, 'TRIOCK', 'Park');
  await acknowledge(page);
  const held: Route[] = [];
  await page.route('**/checkin', (route) => void held.push(route));
  await passSeatsAndBags(page);
  await expect.poll(() => held.length).toBe(1);
  await page.goBack();
  // The seats must not be changed any more.
  await expect(page).toHaveURL(/check-in\/bags/);
  await held[0]!.continue();
  for (const name of ['Joel', 'Mina', 'Suri']) await expect(passOf(page, `${name} Park`)).toBeAttached();
});

test('a couple with a lap infant fills in the travel documents for a flight abroad, and checks in', async ({ page }) => {
  await findTrip(page, 'INTLCK', 'Park');
  await acknowledge(page);
  await page.getByRole('group', { name: 'Joel Park international info' }).getByRole('button', { name: 'Nationality & Residence' }).click();
  for (const label of ['Nationality', 'Country of Residence']) await chooseCountry(page, label, 'united states');
  await saveAndContinue(page);
  await fillInPassport(page, 'Joel Park', '512345678', '09/19/1989');
  await page.getByLabel('Full Name').fill('Aiko Mori');
  await page.getByRole('textbox', { name: 'Phone Number' }).fill('2015550123');
  await saveAndContinue(page);
  await page.getByLabel('Find your destination').fill('Calle Coral 7');
  await page.getByLabel('City').fill('Cancun');
  await page.getByLabel(/^Postal/).fill('77500');
  await saveAndContinue(page);
  await fillInPassport(page, 'Ella Park', '512345679', '05/02/2026');
  await fillInPassport(page, 'Mina Park', '512345680', '05/02/1987');
  await expect(page.getByText('Guests Complete: 3/3')).toBeVisible();
  await pressButton(page, 'Continue');
  await acceptRequirements(page);
  await pressButton(page, 'Continue');
  await passSeatsAndBags(page);
  for (const name of ['Joel', 'Mina', 'Ella']) await expect(passOf(page, `${name} Park`)).toBeAttached();
});

test('guests on the watch list acknowledge the rules of conduct before they check in', async ({ page }) => {
  await findTrip(page, 'WATCHD', 'Park');
  const dialog = page.getByRole('dialog', { name: 'Past Behavior Acknowledgement' });
  await expect(dialog.getByRole('checkbox')).toHaveCount(4);
  for (const box of await dialog.getByRole('checkbox').all()) await box.check();
  await pressButton(page, 'Continue with Check-in');
  await acknowledge(page);
  await passSeatsAndBags(page);
  await expect(passOf(page, 'Joel Park')).toBeAttached();
});

test('guests learn that the airport must verify their documents, and return to their trip', async ({ page }) => {
  await findTrip(page, 'DOCSCK', 'Novak');
  await acknowledge(page);
  await passSeatsAndBags(page);
  await expect(heading(page, 'Your documents need to be verified at the airport')).toBeVisible();
  await pressButton(page, 'Return to Trip Details');
  await expect(page).toHaveURL(/my-trips\/trip\/DOCSCK$/);
});

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true });

test('a guest who adds a bag during the check-in pays for it first, and then finds the trip without a network, too', async ({
  page,
  context,
}) => {
  await page.goto('/tabs/my-trips/trip/CHECKN?lastName=Kline');
  await button(page, 'Check In').click();
  await button(page, /^Continue$/).click();
  await button(page, 'Acknowledge').click();
  await button(page, 'Continue to Bags').click();
  await button(page, /^Add 1st Bag/).click();
  await button(page, /^Continue$/).click();
  await button(page, 'Continue To Payment').click();
  await payByNewCard(page, 'Maya Kline');
  await expect(passOf(page, 'Maya Kline')).toBeVisible();

  await context.setOffline(true);
  // At once, because the app waits a few seconds before it believes that the network is gone.
  await page.locator('app-boarding-passes').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/my-trips-offline\/trip\/CHECKN/);
  await expect(button(page, 'View Boarding Pass')).toBeVisible();
  await context.setOffline(false);
  await expect(page).toHaveURL(/my-trips\/trip\/CHECKN/);
  await expect(page.getByText('1 checked bag').first()).toBeVisible();
  await button(page, 'Uncheck to Update Details').click();
  await button(page, 'Uncheck').last().click();
  await expect(button(page, 'Check In')).toBeVisible();
});
