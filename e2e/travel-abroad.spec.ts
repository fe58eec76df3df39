import { expect, test } from './airline';
import { pressButton } from './press-button';
import { acceptRequirements, chooseCountry, saveAndContinue, fillInPassport, heading } from './travel-info';

const hub = /\/tabs\/my-trips\/trip\/international-hub\?/;

test('a couple with a lap infant fills in the travel documents for a trip abroad, guest by guest', async ({ page }) => {
  test.slow();
  await page.goto('/tabs/my-trips/trip/ABROAD?lastName=Sato');
  await page.getByRole('button', { name: 'Complete International Travel Info' }).first().click();
  await expect(page.getByText('Guests Complete: 0/3')).toBeVisible();
  await page.getByRole('group', { name: 'Hana Sato international info' }).getByRole('button', { name: 'Nationality & Residence' }).click();
  // On screen, all steps have the same title.
  await expect(heading(page, 'Prepare For International Travel, Nationality & Residence')).toBeFocused();
  await chooseCountry(page, 'Nationality', 'united states');
  await saveAndContinue(page);

  await fillInPassport(page, 'Hana Sato', '512345678', '03/14/1988');
  await expect(heading(page, 'Add Emergency Contact')).toBeVisible();
  await page.getByLabel('Full Name').fill('Aiko Mori');
  await page.getByRole('textbox', { name: 'Phone Number' }).fill('2015550123');
  await saveAndContinue(page);
  await page.getByLabel('Find your destination').fill('Calle Coral 7');
  await page.getByLabel('City').fill('Cancun');
  await page.getByLabel('Postal Code').fill('77500');
  await saveAndContinue(page);
  // The app asks only once for what applies to all guests.
  await fillInPassport(page, 'Yui Sato', '512345679', '05/02/2026');
  await fillInPassport(page, 'Ken Sato', '512345680', '05/02/1987');

  await expect(page).toHaveURL(hub);
  await expect(page.getByText('Guests Complete: 3/3')).toBeVisible();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('Review 2 items for your trip to Mexico.')).toBeVisible();
  await acceptRequirements(page);
  await pressButton(page, 'Submit');

  await expect(heading(page, 'Trip to Cancun')).toBeVisible();
  await page.getByRole('button', { name: 'Hana Sato', exact: true }).first().click();
  await expect(page.getByText('Done').first()).toBeVisible();
  await expect(page.getByRole('button', { name: 'Complete International Travel Info' })).toHaveCount(1);
});
