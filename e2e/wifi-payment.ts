import type { Page } from '@playwright/test';
import { expect } from './airline';

/** Fills in the card's form on board, except for the number and the security code. */
export async function fillInCard(page: Page, name: string) {
  await page.getByLabel('Name on Card').fill(name);
  await page.getByLabel('Expiration Date').fill('12/30');
  await page.getByLabel('Address Line 1').fill('12 Pier Road');
  await page.getByLabel('City').fill('Denver');
  await page.getByLabel('ZIP Code').fill('80201');
  await page.getByLabel('State').selectOption('CO');
}

/** Enters the card's number, applies the card and pays with it. */
export async function payWith(page: Page, number: string) {
  await page.getByLabel('Card Number').fill(number);
  await page.getByLabel('CVV Code').fill('123');
  await page.getByRole('button', { name: 'Apply Payment Method' }).click();
  await expect(page.getByText(`****${number.slice(-4)}`)).toBeVisible();
  await page.getByRole('button', { name: 'Pay & Connect Now' }).click();
}
