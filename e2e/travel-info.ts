import type { Page } from '@playwright/test';
import { expect } from './airline';
import { rest } from './axe';
import { pressButton } from './press-button';

// Fills in what guests must provide before a flight abroad.

export const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true }).filter({ visible: true });
export const saveAndContinue = (page: Page) => pressButton(page, 'Save and Continue');

export async function chooseCountry(page: Page, label: string, typed: string) {
  const list = page.getByRole('combobox', { name: label, exact: true }).filter({ visible: true });
  const search = page.getByRole('combobox', { name: 'Search countries' });
  // Presses as long as people do. In that time, a warning about the previous field must not move the list away from the mouse.
  await list.click({ delay: 100 });
  await search.fill(typed);
  await expect(page.getByRole('option', { name: typed }).first()).toBeVisible();
  await search.press('Enter');
  // The next list must not open while this one still fades out.
  await expect(search).toHaveCount(0);
}

/** Accepts each of the country's requirements. */
export async function acceptRequirements(page: Page) {
  const open = page.getByRole('button', { name: 'I Understand' });
  await expect(open.first()).toBeVisible();
  for (let left = await open.count(); left > 0; left--) {
    await open.first().click();
    await expect(open).toHaveCount(left - 1);
  }
}

export async function fillInPassport(page: Page, name: string, number: string, birthday: string) {
  const [given, surname] = name.split(' ');
  await expect(heading(page, name)).toBeVisible();
  // The previous page may have the same name and the same fields.
  await rest(page);
  await page.getByLabel('Given Names').fill(given!);
  await page.getByLabel('Surname').fill(surname!);
  await page.getByRole('combobox', { name: 'Gender' }).click();
  await page.getByRole('option', { name: 'Female' }).click();
  await page.getByLabel('Date of Birth').fill(birthday);
  for (const label of ['Nationality', 'Birth Country', 'Country / Region of Issuance']) await chooseCountry(page, label, 'united states');
  await page.getByLabel('Passport Number').fill(number);
  await page.getByLabel('Expiration Date').fill('05/01/2033');
  await page.getByLabel('Expiration Date').press('Enter');
}
