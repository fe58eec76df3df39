import { expect, test } from './airline';
import { chooseCountry, continues, fillInPassport, heading } from './travel-info';

const hub = /\/tabs\/my-trips\/trip\/international-hub\?/;

test('a couple with a baby on the lap prepares for a trip abroad, guest after guest', async ({ page }) => {
  // Three passports and eight saves take their time.
  test.slow();
  await page.goto('/tabs/my-trips/trip/ABROAD?lastName=Sato');
  await page.getByRole('button', { name: 'Complete International Travel Info' }).first().click();
  await expect(page.getByText('Guests Complete: 0/3')).toBeVisible();
  await page.getByRole('group', { name: 'Hana Sato international info' }).getByRole('button', { name: 'Nationality & Residence' }).click();
  await chooseCountry(page, 'Nationality', 'united states');
  await continues(page);

  await fillInPassport(page, 'Hana Sato', '512345678', '03/14/1988');
  await expect(heading(page, 'Add Emergency Contact')).toBeVisible();
  await page.getByLabel('Full Name').fill('Aiko Mori');
  await page.getByRole('textbox', { name: 'Phone Number' }).fill('2015550123');
  await continues(page);
  await page.getByLabel('Find your destination').fill('Calle Coral 7');
  await page.getByLabel('City').fill('Cancun');
  await page.getByLabel('Postal Code').fill('77500');
  await continues(page);
  // What was told for everybody isn't asked for again.
  await fillInPassport(page, 'Yui Sato', '512345679', '05/02/2026');
  await fillInPassport(page, 'Ken Sato', '512345680', '05/02/1987');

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
