import type { Locator, Page } from '@playwright/test';
import { expect as usually, test } from './clock';
import { waitForPrices } from './select-flight';
import { signIn } from './session';
import { readTotal } from './total-bar';

// This test opens forty pages, and the machine may be at its busiest while one of them loads.
const expect = usually.configure({ timeout: 60_000 });

const DAY = 24 * 3_600_000;
// Stays the same if the test runs past midnight.
const start = Date.now();
const dayIn = (days: number) => new Date(start + days * DAY);
const isoDay = (days: number) => dayIn(days).toISOString().slice(0, 10);
const nameOfDay = (days: number, format: Intl.DateTimeFormatOptions) =>
  dayIn(days).toLocaleDateString('en-US', { ...format, timeZone: 'UTC' });

// Previous pages stay in the document, and two are visible while one replaces the other.
const shown = (page: Page, selector: string) => page.locator(`${selector}:not(.ion-page-hidden)`);
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true });
const press = (page: Page, name: string | RegExp) => button(page, name).first().click();
const trip = (page: Page) => shown(page, 'app-manage-trip');
const flightTo = (page: Page, station: string) => trip(page).getByRole('region', { name: `Flight to ${station}` });

/** Returns the last amount in an element in cents, whatever its format. */
async function centsIn(element: Locator) {
  const amount = /.*\$([\d,]+)(?:\.(\d\d))?/;
  await expect.poll(async () => (await element.innerText()).replace(/\s/g, '')).toMatch(amount);
  const [, dollars, cents = '00'] = amount.exec((await element.innerText()).replace(/\s/g, ''))!;
  return Number(dollars!.replaceAll(',', '') + cents);
}

interface Sale {
  locator: string;
  guests: string[];
  /** In cents. */
  price: number;
  taken: number;
}

/** Reads from the airline what the family has booked and paid. */
async function readSale(page: Page): Promise<Sale> {
  const sales = (await (await page.request.get('/sandbox/bookings')).json()) as Sale[];
  return sales.find(({ guests }) => guests.includes('Ruby Marsh'))!;
}

const query = `query simpleAvailability($searchCriteria: SimpleAvailabilityRequest!) {
  simpleAvailability(searchCriteria: $searchCriteria) {
    availability {
      results { trips { journeysAvailableByMarket { journey {
        segments { identifier { identifier } } fares { fareAvailabilityKey }
      } } } }
      faresAvailable { fareKey fareInfo { fares { passengerFares { serviceCharges { amount } } } } }
    }
  }
}`;

interface Availability {
  results: { trips: { journeysAvailableByMarket: { journey: Journey[] } }[] }[];
  faresAvailable: { fareKey: string; fareInfo: { fares: { passengerFares: { serviceCharges: { amount: number }[] }[] }[] } }[];
}

interface Journey {
  segments: { identifier: { identifier: string } }[];
  fares: { fareAvailabilityKey: string }[];
}

/** The lowest price of the return flight for an adult. */
async function priceOf(page: Page, days: number) {
  const passengers = { types: [{ type: 'ADT', count: 3 }] };
  const variables = { searchCriteria: { origin: 'DEN', destination: 'BOS', beginDate: isoDay(days), passengers } };
  const reply = await page.request.post('/gateway/availability/graph/public/simpleAvailability', {
    data: { operationName: 'simpleAvailability', query, variables },
  });
  const { results, faresAvailable } = (await reply.json()).data.simpleAvailability.availability as Availability;
  const journeys = results[0]!.trips[0]!.journeysAvailableByMarket.journey;
  const flight = journeys.find(({ segments }) => segments.map(({ identifier }) => identifier.identifier).join() === '270')!;
  const lowest = faresAvailable.find(({ fareKey }) => fareKey === flight.fares[0]!.fareAvailabilityKey)!;
  return lowest.fareInfo.fares[0]!.passengerFares[0]!.serviceCharges.reduce((sum, { amount }) => sum + amount, 0);
}

/**
 * Returns how many days ahead the family leaves, so that the return flight costs more after seven days than after six. The airline sells
 * the dearer flight anew, and the family chooses new seats. To a cheaper flight, the airline would move the seats itself.
 */
async function findDeparture(page: Page) {
  for (let days = 10; days < 40; days++) {
    const [sixth, seventh] = await Promise.all([days + 6, days + 7].map((day) => priceOf(page, day)));
    if (seventh! > sixth!) return days;
  }
  throw new Error('There are no such days.');
}

/** Selects a flight by its number, and a bundle. Returns the price for all guests in cents. */
async function takeFlight(page: Page, number: string, bundle: string) {
  await waitForPrices(page);
  const found = page.locator('app-availability-journey').filter({ visible: true, hasText: number });
  await found.getByRole('button', { name: 'Select Flight' }).click();
  const bundles = shown(page, 'booking-mobile-bundle-selection');
  await bundles.locator('label', { hasText: bundle }).first().click();
  await expect(bundles.getByRole('group', { name: 'Overview' })).toContainText(/Trip Total · 3 Guests\$[1-9]/);
  const { added } = await readTotal(page);
  await bundles.getByRole('button', { name: 'Continue' }).click();
  return Math.round(added * 100);
}

type Seats = Record<string, string>;

/** Selects the first free seat of a class for each guest, and returns who sits where. */
async function takeSeats(page: Page, seatClass: string, guests: readonly string[]): Promise<Seats> {
  const [seats, chosen] = [shown(page, 'app-seats'), page.getByRole('complementary', { name: 'Selected Seats' }).filter({ visible: true })];
  const taken: Seats = {};
  for (const guest of guests) {
    await expect(chosen.getByRole('combobox')).toContainText(guest);
    await expect(chosen).toContainText('Select your seat above');
    const seat = seats.getByRole('checkbox', { name: new RegExp(`^Seat \\w+, .*${seatClass}`), checked: false, disabled: false }).first();
    taken[guest] = /^Seat (\w+)/.exec((await seat.getAttribute('aria-label'))!)![1]!;
    await seat.click();
    await expect(chosen).toContainText(`${taken[guest]} `);
    const next = chosen.getByRole('button', { name: /^Next/ });
    if (await next.isVisible()) await next.click();
  }
  return taken;
}

async function expectSeats(page: Page, station: string, seats: Seats) {
  await expect(flightTo(page, station).getByRole('group', { name: / Marsh$/ })).toHaveCount(Object.keys(seats).length);
  for (const [guest, seat] of Object.entries(seats))
    await expect(flightTo(page, station).getByRole('group', { name: guest })).toContainText(`${seat} - `);
}

async function openTrip(page: Page) {
  await page.getByRole('tab', { name: 'My Trips' }).click();
  const card = page.getByRole('link', { name: /^Denver/ }).filter({ visible: true });
  await expect(card.or(trip(page)).first()).toBeVisible();
  if (await card.isVisible()) await card.click();
  await expect(flightTo(page, 'BOS')).toBeVisible();
}

/** The home page reads the points again at every visit. */
async function expectPointsAtHome(page: Page, points: number) {
  await page.getByRole('tab', { name: 'Home' }).click();
  const line = `${points.toLocaleString('en-US')} Available TavroPoints`;
  await expect(shown(page, 'app-home').getByText(line)).toBeVisible();
}

test('a family books a trip, changes it, checks in, flies and collects its points @desk', async ({ page, context, moveClock }) => {
  test.setTimeout(900_000);
  page.setDefaultTimeout(60_000);
  const [elena, owen, ruby] = ['Elena Marsh', 'Owen Marsh', 'Ruby Marsh'];
  const days = await findDeparture(page);
  const [departure, spent] = [isoDay(days), 5000];
  let [total, there, back]: [number, Seats, Seats] = [0, {}, {}];
  // Playwright can only move the browser's clock later if it controls it from the start.
  await moveClock(new Date());

  await test.step('searches from the home page for the family, by name', async () => {
    await page.goto('/tabs/home');
    await press(page, /^Log.In$/);
    await signIn(page, 'elena');
    await expectPointsAtHome(page, 15_000);
    await page.getByRole('combobox', { name: 'To' }).click();
    await page.getByRole('option', { name: 'Denver' }).click();
    await press(page, /^Search$/);
    await press(page, /^Depart/);
    for (const day of [days, days + 6]) await press(page, nameOfDay(day, { dateStyle: 'full' }));
    // On a phone, the calendar covers the form until the traveller presses Done.
    if (page.viewportSize()!.width < 1000) await press(page, /^Done$/);
    else await page.keyboard.press('Escape');
    await press(page, 'Select number of guests');
    await press(page, 'Select from Saved Companions');
    for (const name of [owen, ruby]) await page.getByRole('checkbox', { name }).check();
    await press(page, 'Search flights');
  });

  await test.step('selects flights and seats', async () => {
    total += await takeFlight(page, 'Q3271', 'Qira');
    await press(page, 'Continue with Qira');
    total += await takeFlight(page, 'Q3270', 'Qirer');
    await press(page, /^OK$/);
    there = await takeSeats(page, 'Standard', [elena, owen, ruby]);
    back = await takeSeats(page, 'Extra Legroom', [elena, owen, ruby]);
    total += await centsIn(page.getByRole('complementary', { name: 'Selected Seats' }));
    await press(page, 'Continue to Bags');
  });

  await test.step('adds a bag, a dog for the return flight, and a rental car', async () => {
    const bags = shown(page, 'app-bags').locator('shared-baggage-card').nth(1);
    await bags.getByRole('switch', { name: 'Apply bag selection for all Guests' }).click();
    await bags.getByRole('group', { name: elena }).getByRole('button', { name: 'Increase' }).click();
    total += await centsIn(shown(page, 'app-bags').locator('section', { hasText: 'Checked Bags: 1' }));
    const goOn = (name: string) => shown(page, name).getByRole('button', { name: 'Continue', exact: true }).click();
    await goOn('app-bags');

    const guests = shown(page, 'app-passengers');
    for (const [i, name] of [elena, owen, ruby].entries())
      await expect(guests.getByRole('combobox', { name: 'Selected Guest' }).nth(i)).toHaveText(name);
    await expect.poll(() => centsIn(guests.getByRole('complementary'))).toBe(total);
    await goOn('app-passengers');

    await press(page, /^Select: /);
    await expect(page.getByText('Your car rental has been added.')).toBeVisible();
    await press(page, 'Travel With Your Pet');
    await page.getByLabel('Flight to Boston').check();
    await press(page, /^Continue to Checkout/);
  });

  await test.step('pays with a card and points, and the airline receives the same amount', async () => {
    const payment = shown(page, 'app-booking-payment');
    const extras = await centsIn(payment.locator('app-total-bar'));
    expect(extras - total).toBeGreaterThan(80_00);
    total = extras;
    // The whole line opens it, also its arrow.
    const discounts = payment.locator('app-discounts app-fold-line');
    await discounts.click({ position: { x: (await discounts.boundingBox())!.width - 10, y: 26 } });
    await payment.getByLabel('Apply TavroPoints').fill(String(spent));
    await expect.poll(() => centsIn(payment.locator('app-total-bar'))).toBe(total - spent);
    await payment.getByRole('radio', { name: /^No, I will travel without/ }).check();
    await payment.getByLabel('CVV Code').fill('907');
    await press(page, 'Pay Now');
    await expect(page.getByText('YOUR BOOKING IS CONFIRMED')).toBeVisible();
    const sale = await readSale(page);
    expect(sale).toMatchObject({ guests: [elena, owen, ruby], price: total, taken: total });
    await expect(shown(page, 'app-success')).toContainText(sale.locator);
    await expectPointsAtHome(page, 15_000 - spent);
    await page.getByRole('tab', { name: 'Book' }).click();
    await press(page, 'View booking in My Trips');
    await expectSeats(page, 'DEN', there);
    await expectSeats(page, 'BOS', back);
  });

  await test.step('moves the return flight to the next day, with the dog and a car', async () => {
    await flightTo(page, 'BOS').getByRole('button', { name: 'Change Trip' }).click();
    const choice = shown(page, 'app-adjust-journey-flight-selector');
    await choice.getByRole('button', { name: /^Flight to BOS/ }).click();
    await choice.getByRole('button', { name: 'Continue' }).click();
    // By key, because the button stands where the last one was, and the dialog ignores the second tap of a double tap.
    await expect(page.getByRole('dialog').getByRole('button', { name: 'Close' })).toBeFocused();
    await button(page, 'Continue with Changes').press('Enter');

    const flights = shown(page, 'app-adjust-journey');
    const date = nameOfDay(days + 7, { weekday: 'short', month: 'short', day: 'numeric' });
    await flights.getByRole('region', { name: 'flight dates' }).getByRole('listitem').filter({ hasText: date }).first().click();
    const flight = flights.locator('app-availability-journey').filter({ hasText: 'Q3270' });
    await flight.getByRole('button', { name: /^Select Flight/ }).click();
    const fares = page.locator('app-fare-families');
    await fares.getByRole('radio', { name: /Qirer/ }).check();
    await fares.getByRole('button', { name: 'Continue' }).click();
    await shown(page, 'booking-mobile-adjust-journey-summary').getByRole('button', { name: 'Continue' }).click();

    back = await takeSeats(page, 'Extra Legroom', [elena, owen, ruby]);
    await press(page, 'Continue to Bags');
    await shown(page, 'app-bags').getByRole('button', { name: 'Continue', exact: true }).click();
    await expect(button(page, /Remove pet/)).toBeVisible();
    await press(page, /^Select: /);
    await expect(page.getByText('Your car rental has been added.')).toBeVisible();
    await press(page, /^Continue to Checkout/);
    await press(page, 'Continue To Payment');

    total += await centsIn(shown(page, 'app-payment').locator('booking-mobile-payment-total-due-card'));
    await press(page, /Select Payment Method/);
    await press(page, 'Credit Card');
    await page.locator('app-payment-details').getByLabel('CVV Code').fill('907');
    await press(page, 'Apply Payment Method');
    await press(page, 'Pay Now');
    await expect(page.getByRole('heading', { name: 'Completed' })).toBeVisible();
    expect(await readSale(page)).toMatchObject({ price: total, taken: total });
    await press(page, 'Go to My Trips');
    await expectSeats(page, 'DEN', there);
    await expectSeats(page, 'BOS', back);
  });

  await test.step('removes the father, and gets his fare back', async () => {
    const father = flightTo(page, 'DEN').getByRole('group', { name: owen });
    await father.getByRole('button', { name: owen, exact: true }).click();
    await father.getByRole('button', { name: 'More Options' }).click();
    await father.getByRole('button', { name: 'Remove Guest from Trip' }).click();
    await press(page, /^Remove Guest$/);
    const outcome = page.getByRole('dialog', { name: `${owen} has been removed.` });
    const refund = await centsIn(outcome.getByText('Total Refund').locator('..'));
    await expect(outcome.getByText('TavroPoints to your Tavry Rewards® account').locator('..')).toContainText('5,000');
    await outcome.getByRole('button', { name: 'Close' }).click();
    total -= refund + spent;
    expect(await readSale(page)).toMatchObject({ guests: [elena, ruby], price: total, taken: total });
    delete there[owen];
    delete back[owen];
    await expectSeats(page, 'DEN', there);
    await expectSeats(page, 'BOS', back);
    await expectPointsAtHome(page, 15_000);
  });

  await test.step('checks in the evening before, and opens the boarding passes offline', async () => {
    await moveClock(`${departure}T00:00:00Z`);
    // Phones send this event when they are taken out of the pocket.
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await press(page, 'Check-in');
    await expect(page.getByRole('heading', { name: 'Guest Information' })).toBeVisible();
    await press(page, /^Continue$/);
    await press(page, 'Acknowledge');
    await press(page, /^OK$/);
    await press(page, 'Continue to Bags');
    await shown(page, 'app-bags').getByRole('button', { name: 'Continue', exact: true }).click();
    const passes = shown(page, 'app-boarding-passes');
    const expectPasses = async () => {
      await expect(passes.getByRole('article')).toHaveCount(2);
      for (const [guest, seat] of Object.entries(there))
        await expect(passes.getByRole('article', { name: `Boarding pass of ${guest}` })).toContainText(new RegExp(`SEAT\\s*${seat}`));
    };
    await expectPasses();
    await page.getByRole('tab', { name: 'Home' }).click();
    await context.setOffline(true);
    await press(page, /^Boarding Pass$/);
    await expectPasses();
    await expect(page.getByText('Unable to retrieve your boarding pass.')).toHaveCount(0);
    await context.setOffline(false);
  });

  await test.step('buys wifi in the air, and sees where the plane is', async () => {
    const { locator } = await readSale(page);
    await moveClock(`${departure}T17:30:00Z`);
    await page.request.post('/sandbox/aircraft', { data: { recordLocator: locator } });
    await page.goto('/tabs/home');
    await page.getByRole('link', { name: 'WiFi & Entertainment' }).click();
    await press(page, /^WiFi Symbol/);
    total += await centsIn(page.locator('booking-mobile-onboard-payment').getByText(/^\$/).last());
    await press(page, /Credit Card$/);
    await page.getByLabel('CVV Code').fill('907');
    await press(page, 'Apply Payment Method');
    await press(page, 'Pay & Connect Now');
    await expect(page.getByRole('heading', { name: "You're Connected" })).toBeVisible();
    expect(await readSale(page)).toMatchObject({ price: total, taken: total });
    await press(page, 'Return to Onboard Portal');
    await press(page, /Flight Map$/);
    await expect(page.locator('shared-flight-map').getByText('DEN', { exact: true })).toBeVisible();
    await expect(page.getByText('36,000 ft')).toBeVisible();
    await page.request.delete('/sandbox/aircraft');
  });

  await test.step('lands, and sees the points', async () => {
    await moveClock(`${departure}T23:00:00Z`);
    await page.goto('/tabs/profile/loyalty');
    const { locator } = await readSale(page);
    const earned = page
      .getByRole('row')
      .filter({ hasText: locator })
      .filter({ hasText: /\+[\d,]+\spts/ })
      .first();
    const [, points] = /\+([\d,]+)\spts/.exec(await earned.innerText())!;
    await expectPointsAtHome(page, 15_000 + Number(points!.replace(',', '')));
    await openTrip(page);
    await expect(flightTo(page, 'DEN')).toContainText('Past flights cannot be changed or canceled.');
    await expectSeats(page, 'BOS', back);
  });
});
