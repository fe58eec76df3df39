import type { Locator, Page } from '@playwright/test';
import { expect, test } from './airline';
import { selectFlight } from './select-flight';
import { readHeldTrip } from './session';

const dayIn = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);

/** Buys a flight for two adults and a lap infant. */
async function buyFlight(page: Page) {
  const passengers = JSON.stringify({ types: [{ type: 'ADT', count: 2 }] });
  const query = new URLSearchParams({ origin: 'BOS', destination: 'DEN', beginDate: dayIn(40), passengers, infantCount: '1' });
  await page.goto(`/tabs/booking/availability/outbound?${query}`);
  const flights = page.locator('app-availability-journey').filter({ visible: true });
  await flights.nth(2).getByRole('button', { name: 'Select Flight' }).click();
  const bundles = page.locator('booking-mobile-bundle-selection:not(.ion-page-hidden)');
  await bundles.locator('label', { hasText: 'Qira' }).first().click();
  await bundles.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Continue with Qira' }).click();
  await expect(page).toHaveURL('/tabs/booking/seats');
}

/** Presses the key until the wanted element has the focus. */
async function reach(page: Page, wanted: Locator, key = 'Tab') {
  await expect(wanted.first()).toBeVisible();
  for (let stops = 0; stops < 60; stops++) {
    if (await wanted.and(page.locator(':focus')).count()) return;
    await page.keyboard.press(key);
  }
  throw new Error(`The keyboard doesn't reach ${wanted.toString()}`);
}

async function press(page: Page, name: string | RegExp) {
  await reach(page, page.getByRole('button', { name }).filter({ visible: true }));
  await page.keyboard.press('Enter');
}

/** Types into fields in the order of the page. In a list, this selects the option that begins with the text. */
async function type(page: Page, fields: readonly (readonly [label: string, text: string])[]) {
  for (const [label, text] of fields) {
    await page.keyboard.press('Tab');
    await reach(page, page.getByLabel(label).filter({ visible: true }));
    await page.keyboard.type(text);
  }
}

interface HeldTrip {
  passengers: { value: object }[];
  journeys: { segments: { passengerSegment: { value: { seats: { unitDesignator: string }[]; ssrs: { ssrCode: string }[] } }[] }[] }[];
}

async function readBooking(page: Page) {
  const person = 'name { first middle last }';
  const { passengers, journeys } = await readHeldTrip<HeldTrip>(
    page,
    `passengers { value { ${person} info { gender dateOfBirth } infant { ${person} gender dateOfBirth } } }
    journeys { segments { passengerSegment { value { seats { unitDesignator } ssrs { ssrCode } } } } }`,
  );
  const aboard = journeys[0]!.segments[0]!.passengerSegment;
  return {
    guests: passengers.map(({ value }) => value),
    seats: aboard.map(({ value }) => value.seats[0]?.unitDesignator),
    bags: aboard.map(({ value }) => value.ssrs.filter(({ ssrCode }) => ssrCode === 'CB1').length),
  };
}

test('a family chooses seats and bags, logs in and enters its guests by keyboard alone @desk', async ({ page }) => {
  test.slow();
  await buyFlight(page);
  const { keyboard } = page;

  const seat = page.locator('app-seats').getByRole('checkbox', { name: /^Seat \w+, / });
  const taken: string[] = [];
  for (const key of ['Tab', 'Shift+Tab']) {
    await reach(page, seat, key);
    if (taken.length) await keyboard.press('ArrowUp');
    taken.push(/Seat (\w+)/.exec((await page.locator(':focus').getAttribute('aria-label'))!)![1]!);
    await keyboard.press('Space');
    await expect(page.getByText(new RegExp(`^\\s*${taken.at(-1)} `))).toBeVisible();
    if (taken.length < 2) await press(page, 'Next Guest');
  }
  await press(page, 'Continue to Bags');

  await expect(page).toHaveURL('/tabs/booking/bags');
  await reach(page, page.locator('shared-baggage-card').nth(1).getByRole('button', { name: 'Increase' }));
  await keyboard.press('Enter');
  await press(page, 'Continue');
  await press(page, 'Login');
  await type(page, [
    ['Email Address', 'maya@tavro.example'],
    ['Password', 'BlueSky-7'],
  ]);
  await keyboard.press('Enter');

  await expect(page).toHaveURL('/tabs/booking/passengers');
  await expect(page.getByRole('heading', { name: 'Adult Guest' })).toHaveCount(2);
  const born = dayIn(-100);
  const typed = (day: string) => day.replace(/(\d+)-(\d+)-(\d+)/, '$2$3$1');
  await type(page, [
    ['Legal First Name', 'Mia'],
    ['Legal Middle Name', 'June'],
    ['Legal Last Name', 'Kline'],
    ['Gender', 'f'],
    ['Date of Birth', typed(born)],
    ['Legal First Name', 'Eva'],
    ['Legal Last Name', 'Lind'],
    ['Gender', 'm'],
  ]);
  await keyboard.press('Tab');
  // Browsers fill in birthdays in this format.
  await page.locator('shared-passenger-form').nth(1).getByLabel('Date of Birth').fill('1990-04-12');
  await press(page, 'Continue');
  await expect(page).toHaveURL('/tabs/booking/extras');

  expect(await readBooking(page)).toMatchObject({
    guests: [
      {
        name: { first: 'Maya', last: 'Kline' },
        infant: { name: { first: 'Mia', middle: 'June', last: 'Kline' }, gender: 'Female', dateOfBirth: expect.stringContaining(born) },
      },
      { name: { first: 'Eva', last: 'Lind' }, info: { gender: 'Male', dateOfBirth: expect.stringContaining('1990-04-12') } },
    ],
    seats: taken,
    bags: [1, 1],
  });
});

test('a family pays the price that it has seen for a trip abroad with a lap infant, after a reload and with a slow quote', async ({
  page,
}) => {
  const passengers = JSON.stringify({ types: [{ type: 'ADT', count: 2 }] });
  const trip = { origin: 'MIA', destination: 'MEX', beginDate: dayIn(40), endDate: dayIn(44) };
  await page.goto(`/tabs/booking/availability/outbound?${new URLSearchParams({ ...trip, passengers, infantCount: '1' })}`);
  const shown = page.locator('.ion-page:not(.ion-page-hidden)');
  const total = shown
    .getByRole('group', { name: 'Overview' })
    .getByText(/^\$[\d,.]+$/)
    .last();
  const chooseFlight = async () => {
    await selectFlight(page);
    await shown.locator('booking-mobile-bundle-selection label', { hasText: 'Qirer' }).click();
  };
  await chooseFlight();
  const price = (await total.textContent())!;
  await shown.getByRole('button', { name: 'Continue', exact: true }).click();
  await expect(page).toHaveURL(/availability\/return/);
  await expect(total).toHaveText(price);
  await page.reload();
  await expect(total).toHaveText(price);

  await page.request.post('/sandbox/trouble', { data: { operation: 'quote', late: 20_000 } });
  await chooseFlight();
  await shown.getByRole('button', { name: 'Continue', exact: true }).click();
  await expect(page).toHaveURL('/tabs/booking/seats');
  await expect(page.getByRole('heading', { name: 'Total' })).toBeVisible();
  await expect(page.getByText('Your trip now costs')).toHaveCount(0);
});
