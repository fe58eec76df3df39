import type { Locator, Page } from '@playwright/test';
import { expect, test } from './airline';
import { payByNewCard } from './open-payment';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true });
const pass = (page: Page, name: string) => page.getByRole('article', { name: `Boarding pass of ${name}` }).first();

/** Goes there as who has no pointer does, from wherever the focus is. */
async function reach(page: Page, target: Locator) {
  await expect(target).toBeVisible();
  for (let i = 0; i < 150; i++) {
    if (await target.evaluate((element) => element === document.activeElement)) return;
    await page.keyboard.press('Tab');
  }
  throw new Error('The keyboard never gets there.');
}

async function press(page: Page, name: string | RegExp) {
  await reach(page, button(page, name).last());
  await page.keyboard.press('Enter');
}

test('checks in by keyboard alone, from the code to the boarding pass @desk', async ({ page }) => {
  await page.goto('/tabs/check-in/search');
  await press(page, 'Check in without an account');
  await reach(page, page.getByLabel('Legal Last Name'));
  await page.keyboard.type('Kline');
  await reach(page, page.getByLabel('Confirmation Number'));
  await page.keyboard.type('checkn');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Maya Kline' })).toBeVisible();
  await press(page, 'Continue');
  await press(page, 'Acknowledge');
  await press(page, 'Continue to Bags');
  await expect(page.getByText('BAGS TOTAL')).toBeVisible();
  await press(page, 'Continue');
  await reach(page, page.getByRole('checkbox', { name: /I acknowledge/ }));
  await page.keyboard.press('Space');
  await press(page, 'Continue Without Bags');
  await expect(pass(page, 'Maya Kline')).toBeVisible();
  await expect(page.getByText('Check-in Complete')).toBeVisible();
});

test('a bag bought on the way is paid before the guest is checked in', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/CHECKN?lastName=Kline');
  await button(page, 'Check In').click();
  await button(page, 'Continue').click();
  await button(page, 'Acknowledge').click();
  await button(page, 'Continue to Bags').click();
  await button(page, /^Add 1st Bag/).click();
  await button(page, 'Continue').click();
  await button(page, 'Continue To Payment').click();
  await payByNewCard(page, 'Maya Kline');
  await expect(pass(page, 'Maya Kline')).toBeVisible({ timeout: 20_000 });

  await button(page, 'Back').click();
  await expect(button(page, 'View Boarding Pass')).toBeVisible();
  await expect(page.getByText('1 checked bag').first()).toBeVisible();
  await button(page, 'Uncheck to Update Details').click();
  await button(page, 'Uncheck').last().click();
  await expect(button(page, 'Check In')).toBeVisible();
});

test('who may not check in online reads what to do, and finds back to the trip', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/DOCSCK?lastName=Novak');
  await button(page, 'Check In').click();
  await button(page, 'Continue').click();
  await button(page, 'Acknowledge').click();
  await button(page, 'Continue to Bags').click();
  await button(page, 'Continue').click();
  await page.getByRole('checkbox', { name: /I acknowledge/ }).check();
  await button(page, 'Continue Without Bags').click();
  await expect(page.getByRole('heading', { name: 'Your documents need to be verified at the airport' })).toBeVisible();
  await button(page, 'Return to Trip Details').click();
  await expect(button(page, 'Check In')).toBeVisible();
});

test('a party on the watch list checks in once it has acknowledged how to behave', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/WATCHD?lastName=Park');
  await button(page, 'Action Required').click();
  const dialog = page.getByRole('dialog', { name: 'Past Behavior Acknowledgement' });
  const goOn = dialog.getByRole('button', { name: 'Continue with Check-in' });
  await expect(goOn).toBeDisabled();
  for (const box of await dialog.getByRole('checkbox').all()) await box.check();
  await goOn.click();
  await expect(page.getByRole('heading', { name: 'Joel Park' })).toBeVisible();
});
