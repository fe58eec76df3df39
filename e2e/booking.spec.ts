import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { waitForPrices } from './select-flight';
import { readHeldTrip, signIn } from './session';
import { readTotal } from './total-bar';

const dayIn = (days: number) => new Date(Date.now() + days * 86_400_000);

interface SoldTrip {
  breakdown: { balanceDue: number; pointsBalanceDue: number };
  passengers: { value: { passengerTypeCode: string; infant?: object | null } }[];
  journeys: {
    segments: { identifier: { carrierCode: string; identifier: string }; passengerSegment: { value: { bundleCode?: string | null } }[] }[];
  }[];
}

/** Opens the flights for two adults by a link. */
async function openResults(page: Page, daysAway = 0) {
  const date = (days: number) => dayIn(days).toISOString().slice(0, 10);
  const passengers = JSON.stringify({ types: [{ type: 'ADT', count: 2 }] });
  const query = new URLSearchParams({ origin: 'BOS', destination: 'DEN', beginDate: date(40), passengers });
  if (daysAway) query.set('endDate', date(40 + daysAway));
  await page.goto(`/tabs/booking/availability/outbound?${query}`);
}

/** Searches for flights for two adults, a child and a lap infant. */
async function searchAsFamily(page: Page) {
  await page.goto('/tabs/booking');
  for (const [end, city] of Object.entries({ origin: 'Boston', destination: 'Cancun' })) {
    await page.getByRole('combobox', { name: end }).click();
    await page.keyboard.type(city);
    await page.getByRole('option', { name: city }).click();
  }
  await page.getByRole('button', { name: 'Depart' }).click();
  for (const days of [20, 27]) {
    const name = dayIn(days).toLocaleDateString('en-US', { dateStyle: 'full' });
    await page.getByRole('button', { name }).click();
  }
  // On a phone, the calendar covers the form until the traveller presses Done. On a desktop, it closes by itself.
  if (page.viewportSize()!.width < 1000) await page.getByRole('button', { name: 'Done' }).click();
  await page.getByRole('button', { name: 'Select number of guests' }).click();
  for (const guests of ['Adults', 'Children', 'Lap Infants'])
    await page.getByRole('group', { name: guests }).getByRole('button', { name: 'Increase' }).click();
  await page.getByRole('button', { name: 'Search flights' }).click();
}

/** Selects the flight at this place in the list, and returns its flight numbers. */
async function tapFlight(page: Page, place: number) {
  await waitForPrices(page);
  const flight = page.locator('app-availability-journey').filter({ visible: true }).nth(place);
  const numbers = (await flight.innerText()).match(/Q3\d+/g);
  await flight.getByRole('button', { name: 'Select Flight' }).click();
  return numbers;
}

const bundles = (page: Page) => page.locator('booking-mobile-bundle-selection:not(.ion-page-hidden)');

/** Selects a bundle and continues. Returns the price of the flights so far for all guests, in dollars and in points. */
async function takeBundle(page: Page, name: string) {
  await bundles(page).locator('label', { hasText: name }).first().click();
  await expect(bundles(page).getByRole('group', { name: 'Overview' })).toContainText(/\$[1-9]/);
  const total = await readTotal(page);
  await bundles(page).getByRole('button', { name: 'Continue' }).click();
  return total;
}

/** Reads the trip that the airline holds in the traveller's session. */
async function readSoldTrip(page: Page) {
  await expect(page).toHaveURL('/tabs/booking/seats');
  await expect(page.getByRole('heading', { name: 'Total' })).toBeVisible();
  const booking = await readHeldTrip<SoldTrip>(
    page,
    `breakdown { balanceDue pointsBalanceDue }
    passengers { value { passengerTypeCode infant { fees { code } } } }
    journeys { segments { identifier { carrierCode identifier } passengerSegment { value { bundleCode } } } }`,
  );
  return {
    flights: booking.journeys.map(({ segments }) => segments.map(({ identifier }) => identifier.carrierCode + identifier.identifier)),
    bundles: booking.journeys.map(({ segments }) => segments[0]!.passengerSegment.map(({ value }) => value.bundleCode ?? 'none').join()),
    guests: booking.passengers.map(({ value }) => value.passengerTypeCode + (value.infant ? ' with infant' : '')),
    ...booking.breakdown,
  };
}

test('a family gets the flights and bundles it selected, at the price it was shown @desk', async ({ page }) => {
  test.slow();
  await searchAsFamily(page);
  const out = await tapFlight(page, 2);
  await takeBundle(page, 'Qirer');
  const back = await tapFlight(page, 1);
  const shown = await takeBundle(page, 'Qira');
  await page.getByRole('button', { name: 'Continue with Qira' }).click();

  const trip = await readSoldTrip(page);
  expect(trip).toMatchObject({
    flights: [out, back],
    bundles: ['BZU,BZU,BZU', 'EZU,EZU,EZU'],
    guests: ['ADC with infant', 'ADC', 'CHD'],
  });
  expect(shown.dollars).toBe(trip.balanceDue);
});

test('a member who books with points logs in and continues with the selected flight', async ({ page }) => {
  await openResults(page);
  const flight = await tapFlight(page, 2);
  await bundles(page).getByRole('button', { name: 'TavroPoints' }).click();
  await expect(bundles(page).getByRole('button', { name: 'TavroPoints', pressed: true })).toBeVisible();
  const { points } = await takeBundle(page, 'Qirer');
  await page.getByRole('dialog').getByRole('button', { name: 'Log In' }).click();
  await signIn(page, 'grace');
  const trip = await readSoldTrip(page);
  expect(trip).toMatchObject({ flights: [flight], bundles: ['BZU,BZU'], pointsBalanceDue: points });
});

test('a traveller learns that the selected fare has just sold out, and takes another flight @desk', async ({ page }) => {
  await openResults(page);
  await tapFlight(page, 0);
  await page.request.post('/sandbox/trouble', { data: { operation: 'sellTripV2', code: 'B13' } });
  await takeBundle(page, 'Qirer');
  await expect(page.getByRole('alert').getByText('One of your flights has just sold out.')).toBeVisible();
  await expect(page).toHaveURL(/availability\/outbound\?/);
  const flight = await tapFlight(page, 1);
  await takeBundle(page, 'Qirer');
  expect(await readSoldTrip(page)).toMatchObject({ flights: [flight], bundles: ['BZU,BZU'] });
});

test('a traveller keeps the selected flights and bundles after a reload', async ({ page }) => {
  await openResults(page, 7);
  const out = await tapFlight(page, 2);
  await expect(page.getByRole('heading', { name: 'Select Flight Option' })).toBeFocused();
  await page.reload();
  await takeBundle(page, 'Qirer');
  await expect(page).toHaveURL(/availability\/return\?/);
  await page.reload();
  const back = await tapFlight(page, 0);
  await takeBundle(page, 'Qirer');
  expect(await readSoldTrip(page)).toMatchObject({ flights: [out, back], bundles: ['BZU,BZU', 'BZU,BZU'] });
  await page.reload();
  await expect(page.getByRole('navigation', { name: 'Flights' }).getByRole('button').first()).toBeVisible();
});

test('a traveller goes back page by page to the search, even after a reload', async ({ page }) => {
  await openResults(page, 7);
  await tapFlight(page, 1);
  await takeBundle(page, 'Qirer');
  await expect(page).toHaveURL(/availability\/return\?/);
  await page.reload();
  await tapFlight(page, 0);
  for (const path of ['return/bundle', 'return', 'outbound/bundle', 'outbound']) {
    await expect(page).toHaveURL(new RegExp(`availability/${path}\\?`));
    // Two pages are visible while one replaces the other.
    const header = page.locator(path.endsWith('bundle') ? 'app-bundle-header' : 'app-results-header').filter({ visible: true });
    await header.getByRole('button', { name: 'Back' }).click();
  }
  await expect(page.getByRole('heading', { name: 'Truly Qira™ Flights Await', level: 1 })).toBeVisible();
});
