import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { ask } from './session';

interface BookedGuests {
  passengers: { value: { name: { first: string }; infant: { name: { first: string } } | null } }[];
}

const fields = 'passengers { value { name { first } infant { name { first } } } }';

/** Reads the guests of the family's trip from the airline, each with a lap infant if there is one. */
async function readGuests(page: Page) {
  const { booking } = await ask<{ booking: BookedGuests }>(page, '/gateway/digital-api/external/api/v2/graph/bookingGet', {
    operationName: 'booking',
    query: `query booking($request: Input_RetrieveBookingv2) { booking: bookingsv2(request: $request) { ${fields} } }`,
    variables: { request: { recordLocator: 'FAMILY', lastName: 'Sato' } },
  });
  return booking.passengers.map(({ value }) => [value.name.first, value.infant?.name.first].filter(Boolean).join(' with '));
}

test('a family adds a lap infant to a booked trip, and removes another guest', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/FAMILY?lastName=Sato');
  const guest = (name: string) => page.getByRole('group', { name, exact: true }).first();
  const hana = guest('Hana Sato');
  await expect(hana.getByRole('button', { name: 'Add Lap Infant' })).toBeHidden();
  await hana.getByRole('button', { name: 'Hana Sato', exact: true }).click();
  await hana.getByRole('button', { name: 'More Options' }).click();
  // The keyboard doesn't reach anything in a closed line, even if "More Options" is open there.
  await expect(hana.getByRole('button', { name: 'Add Lap Infant' })).toBeVisible();
  await hana.getByRole('button', { name: 'Hana Sato', exact: true }).click();
  await expect(hana.getByRole('button', { name: 'Add Lap Infant' })).toBeHidden();
  await hana.getByRole('button', { name: 'Hana Sato', exact: true }).click();
  await hana.getByRole('button', { name: 'Add Lap Infant' }).click();

  const form = page.getByRole('dialog', { name: 'Add Infant Traveler' });
  await form.getByLabel('Legal First Name').fill('Mia');
  await form.getByLabel('Legal Last Name').fill('Sato');
  await form.getByLabel('Gender').click();
  await page.getByRole('option', { name: 'Female' }).click();
  const birthday = new Date(Date.now() - 200 * 86_400_000).toISOString().slice(0, 10);
  await form.getByLabel('Date of Birth').fill(birthday.replace(/(\d+)-(\d+)-(\d+)/, '$2/$3/$1'));
  await form.getByRole('button', { name: 'Add Infant Traveler' }).click();
  await expect(page.getByText('Infant changes saved')).toBeVisible();
  await expect(hana.getByText('Mia Sato, Lap Infant')).toBeVisible();
  expect(await readGuests(page)).toEqual(['Hana with Mia', 'Ken', 'Emi']);

  const ken = guest('Ken Sato');
  await ken.getByRole('button', { name: 'Ken Sato', exact: true }).click();
  await ken.getByRole('button', { name: 'More Options' }).click();
  await ken.getByRole('button', { name: 'Remove Guest from Trip' }).click();
  await page.getByRole('button', { name: 'Continue with Removal' }).click();
  await page.getByRole('button', { name: 'Remove Guest', exact: true }).click();
  const outcome = page.getByRole('dialog', { name: 'Ken Sato has been removed.' });
  await expect(outcome.getByText('Total Flight Credit')).toBeVisible();
  await outcome.getByRole('button', { name: 'Close' }).click();
  await expect(ken).toHaveCount(0);
  await expect(hana.getByText('Mia Sato, Lap Infant')).toBeVisible();
  expect(await readGuests(page)).toEqual(['Hana with Mia', 'Emi']);
});

test("a guest's menu leads to that guest's extras and assistance", async ({ page }) => {
  const open = async (name: string) => {
    await page.goto('/tabs/my-trips/trip/FAMILY?lastName=Sato');
    const ken = page.getByRole('group', { name: 'Ken Sato', exact: true }).first();
    await ken.getByRole('button', { name: 'Ken Sato', exact: true }).click();
    await ken.getByRole('button', { name: 'More Options' }).click();
    await ken.getByRole('button', { name }).click();
  };
  await open('Add Extras');
  await page.getByRole('button', { name: 'Travel With Your Pet' }).click();
  await expect(page.getByLabel('Select travel companion for Pet 1').getByRole('option', { selected: true })).toHaveText('Ken Sato');
  await open('Add Special Assistance');
  const assistance = page.locator('app-edit-assistance-ssrs');
  await expect(assistance.getByRole('heading', { name: 'Ken Sato' })).toBeInViewport();
  await expect(assistance.getByRole('heading', { name: 'Hana Sato' })).not.toBeInViewport();
});
