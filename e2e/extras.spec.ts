/*
 * Buys extras and requests assistance through the pages, then asks the airline what the booking
 * really holds. The tests for a new trip start with `openExtras`, take a reading as a baseline,
 * and compare later readings with it, so that the price on the page, the balance due and the codes
 * on the booking must agree. Failures are set up through `trouble` just before the step that
 * should meet them, after which the same step is repeated. The last test works on a trip that is
 * already booked, and reads it with the same fields.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { selectFlight } from './select-flight';
import { ask, readHeldTrip, signIn } from './session';
import { readTotal } from './total-bar';

interface Ssr {
  ssrCode: string;
  note: string | null;
}
/**
 * Mirrors the query in `fields`, so a change to one needs the same change in the other.
 * `passengerSegment` has one entry for each guest, and the guest's codes are in its `value`.
 */
interface BookedExtras {
  recordLocator: string | null;
  breakdown: { balanceDue: number };
  journeys: { segments: { passengerSegment: { value: { ssrs: Ssr[] } }[] }[] }[];
}

/**
 * Keeps the first ten characters of the ISO time, which are the day in UTC and not in the local
 * time zone.
 */
const dayIn = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);
/**
 * Ionic keeps pages that were left in the DOM, so the hidden ones are ruled out. During a
 * transition two pages can still match, and `last` settles on one.
 */
const shown = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden)').last();
const trouble = (page: Page, data: object) => page.request.post('/sandbox/trouble', { data });

const fields = `recordLocator breakdown { balanceDue } journeys { segments { passengerSegment { value { ssrs { ssrCode note } } } } }`;

/** Reads from the airline which extras each guest has on the first flight of each journey, and the balance due. */
async function readBooking(page: Page) {
  const booking = await readHeldTrip<BookedExtras>(page, fields);
  // Other codes on the booking are dropped, so the tests can compare whole lists without knowing
  // what else the airline adds. Sorting makes the order of purchase irrelevant: TQBY and then OFOP
  // reads as "OFOP TQBY".
  const isExtra = ({ ssrCode }: Ssr) => /^(PETC|TQBY|OFOP|SVAN|MEDA)$/.test(ssrCode);
  const codesOf = (ssrs: Ssr[]) =>
    ssrs
      .filter(isExtra)
      .map(({ ssrCode }) => ssrCode)
      .sort()
      .join(' ');
  // The result is indexed by journey and then by guest. `[['', 'SVAN'], ['', 'SVAN']]` means that
  // on both journeys the first guest has no extras and the second has a service animal.
  const extras = booking.journeys.map(({ segments }) => segments[0]!.passengerSegment.map(({ value }) => codesOf(value.ssrs)));
  return { extras, due: booking.breakdown.balanceDue };
}

/** Buys return flights for Maya and Noah, who brings a service animal. */
async function openExtras(page: Page) {
  const passengers = JSON.stringify({ types: [{ type: 'ADT', count: 2 }] });
  const query = new URLSearchParams({ origin: 'BOS', destination: 'DEN', beginDate: dayIn(40), endDate: dayIn(47), passengers });
  await page.goto(`/tabs/booking/availability/outbound?${query}`);
  // Leaves out hidden pages because the same locator serves both directions, and the page for the
  // outbound flight may still be in the DOM when the return is chosen.
  const bundles = page.locator('booking-mobile-bundle-selection:not(.ion-page-hidden)');
  for (const way of ['outbound', 'return']) {
    await expect(page).toHaveURL(new RegExp(way));
    await selectFlight(page, 1);
    await bundles.locator('label', { hasText: 'Qirer' }).first().click();
    await bundles.getByRole('button', { name: 'Continue' }).click();
  }
  await expect(page).toHaveURL(/\/seats$/);
  // The `goto` below loads the app anew and would cut off requests that are still running, so the
  // test waits for the total first.
  await expect(page.getByRole('heading', { name: 'Total' })).toBeVisible();
  await page.goto('/tabs/booking/passengers');
  await signIn(page);
  // Counts from zero, so this is the form of the second guest.
  const noah = page.locator('shared-passenger-form').nth(1);
  await noah.getByRole('combobox', { name: 'Selected Guest' }).click();
  await page.getByRole('option', { name: 'Noah Bennett', exact: true }).click();
  await noah.getByRole('button', { name: 'Request Special Assistance' }).click();
  await noah.getByRole('checkbox', { name: 'Service Animal' }).check();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL('/tabs/booking/extras');
  await expect(page.getByRole('heading', { name: 'Fly With Your Pet' })).toBeVisible();
}

const overview = (page: Page) => shown(page).getByRole('complementary', { name: 'Booking Overview' });
const goOn = (page: Page) => overview(page).getByRole('button').click();
const extrasTotal = async (page: Page) => (await readTotal(page)).added;

test('a member adds extras, removes two and adds one again, and always owes what the page says @desk', async ({ page }) => {
  test.slow();
  await openExtras(page);
  // The balance already includes the flights, so the extras are judged by how much it grows from
  // here.
  const before = await readBooking(page);
  expect(before.extras).toEqual([
    ['', 'SVAN'],
    ['', 'SVAN'],
  ]);

  await page.getByRole('button', { name: 'Make Fully Refundable' }).click();
  await page.getByRole('button', { name: 'Add TavroBy' }).click();
  await page.getByRole('button', { name: 'Travel With Your Pet' }).click();
  // Continues on purpose before a flight is chosen for the pet. The app must stay on the page and
  // bring the message into view.
  await goOn(page);
  await expect(page.getByText('At least one flight must be selected.')).toBeInViewport();
  const withoutPet = await extrasTotal(page);
  await page.getByLabel('Flight to Boston').check();
  // The total may follow the checkbox with a delay. Reading it at once could return the old
  // amount, so the test waits until it exceeds the one without the pet.
  await expect.poll(() => extrasTotal(page)).toBeGreaterThan(withoutPet);
  const { added: first, dollars } = await readTotal(page);
  await goOn(page);
  await expect(page).toHaveURL('/tabs/booking/payment');
  const all = await readBooking(page);
  // The pet belongs to the return flight and to the first guest, so PETC may appear in one place
  // out of four.
  expect(all.extras).toEqual([
    ['OFOP TQBY', 'OFOP SVAN TQBY'],
    ['OFOP PETC TQBY', 'OFOP SVAN TQBY'],
  ]);
  // A difference of decimals can be off by a tiny fraction, as 0.3 - 0.1 gives
  // 0.19999999999999998, so this comparison allows for rounding. The next one involves no
  // subtraction and is exact.
  expect(all.due - before.due).toBeCloseTo(first);
  expect(all.due).toBe(dollars);

  // Maya changes her mind: she removes priority boarding and the pet.
  await page.goBack();
  await expect.poll(() => readTotal(page)).toMatchObject({ added: first, dollars });
  await page.getByRole('button', { name: /Remove TavroBy/ }).click();
  await page.getByRole('button', { name: /Remove pet/ }).click();
  // Continuing once without both extras gets the removal to the airline. Adding one again after
  // that is a new purchase, and not just an undone click on the page.
  await goOn(page);
  await expect(page).toHaveURL('/tabs/booking/payment');
  await page.goBack();
  await page.getByRole('button', { name: 'Add TavroBy' }).click();
  await expect(page.getByRole('button', { name: /Remove TavroBy/ })).toBeVisible();
  const last = await extrasTotal(page);
  await goOn(page);
  await expect(page).toHaveURL('/tabs/booking/payment');
  const { extras, due } = await readBooking(page);
  expect(extras).toEqual([
    ['OFOP TQBY', 'OFOP SVAN TQBY'],
    ['OFOP TQBY', 'OFOP SVAN TQBY'],
  ]);
  expect(due - before.due).toBeCloseTo(last);
});

async function countPetSales(page: Page) {
  // Counts requests instead of looking at the booking, so a repeated sale shows up even if the
  // booking lists the pet once. Searching the body as text finds the code at whatever depth it
  // sits.
  const calls = (await (await page.request.get('/sandbox/calls?operation=addSsrs')).json()) as { body: object }[];
  return calls.filter(({ body }) => JSON.stringify(body).includes('PETC')).length;
}

test('a member who continues again after a failure with the rental car gets the pet only once', async ({ page }) => {
  test.slow();
  await openExtras(page);
  const before = await readBooking(page);
  await page
    .getByRole('button', { name: /^Select: / })
    .first()
    .click();
  await expect(page.getByText('Your car rental has been added.')).toBeVisible();
  await page.getByRole('button', { name: 'Travel With Your Pet' }).click();
  const withoutPet = await extrasTotal(page);
  await page.getByLabel('Flight to Denver').check();
  await expect.poll(() => extrasTotal(page)).toBeGreaterThan(withoutPet);
  const total = await extrasTotal(page);
  // Makes the sync of the add-ons fail for the first attempt to continue. The second attempt has
  // to get through with the pet still selected, and without asking the airline for it again.
  await trouble(page, { operation: 'nsk/v1/booking/addons/sync', status: 503 });
  await goOn(page);
  await expect(page.getByText('An error occurred while adding your extras. Please try again later.')).toBeVisible();
  await expect(page.getByLabel('Flight to Denver')).toBeChecked();
  await goOn(page);
  await expect(page).toHaveURL('/tabs/booking/payment');
  const { extras, due } = await readBooking(page);
  expect(extras).toEqual([
    ['PETC', 'SVAN'],
    ['', 'SVAN'],
  ]);
  expect(due - before.due).toBeCloseTo(total);
  expect(await countPetSales(page)).toBe(1);
});

test('a traveller requests assistance for a booked trip, and saves it again after a refusal', async ({ page }) => {
  const trip = { recordLocator: 'AHEADX', lastName: 'Kline' };
  const query = `mutation bookingRetrieve($request: Input_RetrieveBookingv2) { booking: bookingRetrievev3(request: $request) { ${fields} } }`;
  const data = { operationName: 'bookingRetrieve', query, variables: { request: trip } };
  // Serves twice: first to load the trip into the session before the page for changes opens, and
  // at the end to read what was saved.
  const retrieve = () => ask<{ booking: BookedExtras }>(page, '/gateway/digital-api/external/api/v2/graph/bookingRetrieve', data);
  await page.goto('/tabs/my-trips');
  // Waits until the app has stored its session, so that the retrieval doesn't run ahead of it.
  await expect.poll(() => page.evaluate(() => sessionStorage.getItem('tavroSession') ?? '')).toContain('"token":"');
  await retrieve();
  // Session storage outlasts a `goto` in the same tab, so the app finds this flag when it starts
  // on the next page.
  await page.evaluate(() => sessionStorage.setItem('hasBookingInState', 'true'));
  await page.goto(`/tabs/my-trips/trip/modify/assistance?${new URLSearchParams({ flow: 'modifyBooking', ...trip })}`);

  await page.getByRole('checkbox', { name: 'Other Medical Disability' }).check();
  await page.getByRole('textbox').pressSequentially('Insulin in a cool box');
  // Refuses the commit for the first Save. The second one must succeed with the text still in
  // place, since the test doesn't type it again.
  await trouble(page, { operation: 'commitBookingV2', code: 'X1' });
  // Presses Save right after the last letter, which must be saved too.
  await page.getByRole('button', { name: 'Save Changes' }).click();
  await expect(page.getByText('An error occurred while trying to save your changes. Please try again later.')).toBeVisible();
  await page.getByRole('button', { name: 'Save Changes' }).click();
  await expect(page.getByText('Reservation updated.')).toBeVisible();

  const { journeys } = (await retrieve()).booking;
  const needs = journeys.flatMap(({ segments }) =>
    segments.flatMap(({ passengerSegment }) => passengerSegment.flatMap(({ value }) => value.ssrs)),
  );
  const segments = journeys.flatMap((journey) => journey.segments);
  // Expects one request for each segment, all guests taken together. With two segments there must
  // be two entries, so a copy left by the refused attempt would make the list too long and fail
  // the test.
  expect(needs.filter(({ ssrCode }) => ssrCode === 'MEDA')).toEqual(
    segments.map(() => ({ ssrCode: 'MEDA', note: 'Insulin in a cool box' })),
  );
});
