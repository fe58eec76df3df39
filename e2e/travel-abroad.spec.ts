import type { Page } from '@playwright/test';
import { expect, test } from './airline';

const hub = /\/tabs\/my-trips\/trip\/international-hub\?/;
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true }).filter({ visible: true });
const continues = (page: Page) => page.getByRole('button', { name: 'Save and Continue' }).filter({ visible: true }).click();

async function chooseCountry(page: Page, label: string, typed: string) {
  await page.getByRole('combobox', { name: label, exact: true }).filter({ visible: true }).click();
  await page.getByRole('combobox', { name: 'Search countries' }).fill(typed);
  await page.keyboard.press('Enter');
}

async function fillInPassport(page: Page, given: string, number: string, birthday: string) {
  await expect(heading(page, `${given} Sato`)).toBeVisible();
  await page.getByLabel('Given Names').fill(given);
  await page.getByLabel('Surname').fill('Sato');
  await page.getByRole('combobox', { name: 'Gender' }).click();
  await page.getByRole('option', { name: 'Female' }).click();
  await page.getByLabel('Birth Date').fill(birthday);
  for (const label of ['Nationality', 'Birth Country', 'Country / Region of Issuance']) await chooseCountry(page, label, 'united states');
  await page.getByLabel('Passport Number').fill(number);
  await page.getByLabel('Expiration Date').fill('05/01/2033');
  await continues(page);
}

test('a couple with a baby on the lap prepares for a trip abroad, guest after guest', async ({ page }) => {
  // Three passports and eight saves take their time.
  test.slow();
  await page.goto('/tabs/my-trips/trip/ABROAD?lastName=Sato');
  await page.getByRole('button', { name: 'Complete International Travel Info' }).first().click();
  await expect(page.getByText('Guests Complete: 0/3')).toBeVisible();
  await page.getByRole('group', { name: 'Hana Sato international info' }).getByRole('button', { name: 'Nationality & Residence' }).click();
  await chooseCountry(page, 'Nationality', 'united states');
  await continues(page);

  await fillInPassport(page, 'Hana', '512345678', '03/14/1988');
  await expect(heading(page, 'Add Emergency Contact')).toBeVisible();
  await page.getByLabel('Full Name').fill('Aiko Mori');
  await page.getByRole('textbox', { name: 'Phone Number' }).fill('2015550123');
  await continues(page);
  await page.getByLabel('Find your destination').fill('Calle Coral 7');
  await page.getByLabel('City').fill('Cancun');
  await page.getByLabel('Postal Code').fill('77500');
  await continues(page);
  // What was told for everybody isn't asked for again.
  await fillInPassport(page, 'Yui', '512345679', '05/02/2026');
  await fillInPassport(page, 'Ken', '512345680', '05/02/1987');

  await expect(page).toHaveURL(hub);
  await expect(page.getByText('Guests Complete: 3/3')).toBeVisible();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('Review 2 items for your trip to Mexico.')).toBeVisible();
  await page.getByRole('button', { name: 'I Understand' }).first().click();
  await page.getByRole('button', { name: 'I Understand' }).click();
  await page.getByRole('button', { name: 'Submit' }).filter({ visible: true }).click();

  await expect(heading(page, 'Trip to Cancun')).toBeVisible();
  await expect(page.getByText('Done').first()).toBeVisible();
  await expect(page.getByRole('button', { name: 'Complete International Travel Info' })).toHaveCount(1);
});
