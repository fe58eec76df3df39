import type { Locator, Page } from '@playwright/test';
import { expect, test } from './airline';
import { comeBackLate, readHeldTrip, signIn } from './session';

const dayIn = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);
/** Returns a birthday for somebody of this age, as people type it. */
const bornYearsAgo = (years: number) => dayIn(-365 * years - 100).replace(/(\d+)-(\d+)-(\d+)/, '$2/$3/$1');

async function takeFlight(page: Page, place: number) {
  const flights = page.locator('app-availability-journey').filter({ visible: true });
  await flights.nth(place).getByRole('button', { name: 'Select Flight' }).click();
  const bundles = page.locator('booking-mobile-bundle-selection:not(.ion-page-hidden)');
  await bundles.locator('label', { hasText: 'Qirer' }).first().click();
  await bundles.getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL(/\/seats$/);
  await expect(page.getByRole('heading', { name: 'Total' })).toBeVisible();
}

/** Buys a flight for two adults and a lap infant, and signs in to enter them. */
async function openGuests(page: Page) {
  const passengers = JSON.stringify({ types: [{ type: 'ADT', count: 2 }] });
  const query = new URLSearchParams({ origin: 'BOS', destination: 'DEN', beginDate: dayIn(40), passengers, infantCount: '1' });
  await page.goto(`/tabs/booking/availability/outbound?${query}`);
  await takeFlight(page, 2);
  await page.goto('/tabs/booking/passengers');
  await signIn(page);
  await expect(page.getByRole('heading', { name: 'Adult Guest' })).toHaveCount(2);
}

const guest = (page: Page, place: number) => page.locator('shared-passenger-form').nth(place);
const infant = (page: Page) => page.getByRole('region', { name: 'Infant Guest' });
const goOn = (page: Page) => page.getByRole('button', { name: 'Continue' }).click();

async function pick(page: Page, field: Locator, name: string) {
  await field.click();
  await page.getByRole('option', { name, exact: true }).click();
}

async function describe(page: Page, form: Locator, [first, last, gender, birthday]: readonly [string, string, string, string]) {
  await form.getByLabel('Legal First Name').fill(first);
  await form.getByLabel('Legal Last Name').fill(last);
  await pick(page, form.getByRole('combobox', { name: 'Gender' }), gender);
  await form.getByLabel('Date of Birth').pressSequentially(birthday.replaceAll('/', ''));
}

/** Reads the guests and their contact from the airline's session. */
async function readGuests(page: Page) {
  const person = 'name { first middle last }';
  const { passengers, contacts } = await readHeldTrip<Record<'passengers' | 'contacts', { value: object }[]>>(
    page,
    `passengers { value { ${person} info { gender dateOfBirth } program { number } infant { ${person} gender dateOfBirth } } }
    contacts { value { name { first last } emailAddress } }`,
  );
  return { guests: passengers.map(({ value }) => value), contact: contacts[0]!.value };
}

const isoDay = (typed: string) => typed.replace(/(\d+)\/(\d+)\/(\d+)/, '$3-$1-$2');

test('a family enters its guests and a lap infant, and the airline receives what was typed @desk', async ({ page }) => {
  const [born, bornInfant] = [bornYearsAgo(40), bornYearsAgo(0)];
  await openGuests(page);
  await goOn(page);
  await expect(infant(page).getByText('This field is required')).toHaveCount(4);
  await describe(page, infant(page), ['Mia', "O'Hara-Kline", 'Female', bornInfant]);
  await describe(page, guest(page, 1), ['Åsa', 'Lind', 'Male', born]);

  // Neither a reload nor a failure loses what was typed.
  await page.reload();
  await expect(guest(page, 1).getByLabel('Legal First Name')).toHaveValue('Åsa');
  await page.request.post('/sandbox/trouble', { data: { operation: 'updateInfants', status: 503 } });
  await goOn(page);
  await expect(page.getByText('We are unable to complete this request. Please try again.')).toBeVisible();
  await expect(infant(page).getByLabel('Date of Birth')).toHaveValue(bornInfant);
  await goOn(page);
  await expect(page).toHaveURL('/tabs/booking/extras');

  const { guests, contact } = await readGuests(page);
  expect(guests).toMatchObject([
    {
      name: { first: 'Maya', last: 'Kline' },
      program: { number: expect.any(String) },
      infant: { name: { first: 'Mia', last: "O'Hara-Kline" }, gender: 'Female', dateOfBirth: expect.stringContaining(isoDay(bornInfant)) },
    },
    { name: { first: 'Åsa', last: 'Lind' }, info: { gender: 'Male', dateOfBirth: expect.stringContaining(isoDay(born)) }, program: null },
  ]);
  expect(contact).toMatchObject({ name: { first: 'Maya', last: 'Kline' }, emailAddress: 'maya@tavro.example' });

  await page.goBack();
  await expect(guest(page, 1).getByLabel('Legal Last Name')).toHaveValue('Lind');
});

test('a member selects a companion, and fills in the rest by keyboard alone', async ({ page }) => {
  await openGuests(page);
  await pick(page, guest(page, 1).getByRole('combobox', { name: 'Selected Guest' }), 'Noah Bennett');
  const { keyboard } = page;
  await infant(page).getByLabel('Legal First Name').focus();
  const born = bornYearsAgo(0);
  // "f" opens the list at "Female", and Tab selects it.
  for (const text of ['Mia', 'June', 'Kline', 'f']) {
    await keyboard.type(text);
    await keyboard.press('Tab');
  }
  await keyboard.type(born.replaceAll('/', ''));
  await keyboard.press('Enter');
  await expect(page).toHaveURL('/tabs/booking/extras');
  const { guests } = await readGuests(page);
  expect(guests).toMatchObject([
    {
      infant: {
        name: { first: 'Mia', middle: 'June', last: 'Kline' },
        gender: 'Female',
        dateOfBirth: expect.stringContaining(isoDay(born)),
      },
    },
    { name: { first: 'Noah', last: 'Bennett' }, program: { number: expect.any(String) } },
  ]);
});

test('guests typed by hand keep their places, and the member stays at home, when another flight is chosen', async ({ page }) => {
  await openGuests(page);
  await pick(page, guest(page, 0).getByRole('combobox', { name: 'Selected Guest' }), '+ Add a new Guest');
  await describe(page, guest(page, 0).locator('app-typed-guest'), ['Clara', 'Marsh', 'Female', bornYearsAgo(40)]);
  await pick(page, guest(page, 1).getByRole('combobox', { name: 'Selected Guest' }), 'Noah Bennett');
  await page.getByRole('button', { name: 'Modify' }).click();
  await page.getByRole('button', { name: 'Search flights' }).click();
  await expect(page).toHaveURL(/outbound/);
  const results = page.url();
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await page.getByRole('button', { name: 'Boarding Pass' }).first().click();
  await expect(page.getByRole('img', { name: 'QR code' }).first()).toBeVisible();
  await comeBackLate(page);
  await page.goto(results);
  await takeFlight(page, 1);
  await expect(page.getByText('Clara Marsh').filter({ visible: true }).first()).toBeVisible();
  await page.goto('/tabs/booking/passengers');
  await expect(guest(page, 0).getByLabel('Legal First Name').first()).toHaveValue('Clara');
  await expect(guest(page, 1).getByRole('combobox', { name: 'Selected Guest' })).toHaveText('Noah Bennett');
});
