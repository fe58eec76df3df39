/*
 * Follows a traveller through the search form, the calendar, the guests and the links that lead
 * into booking, and checks both the screen and the requests that the app sent. The form is filled
 * in by one shared helper, or skipped by opening an address that already holds the trip. What was
 * searched or sold is then read from the sandbox's list of calls, where the latest call is taken
 * to be the last. Several tests press Back after each step, so the order of their steps decides
 * what Back has to undo.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './clock';
import { signIn } from './session';

/** Returns the variables of every request for an operation. */
async function asked(page: Page, operation: 'simpleAvailability' | 'sellTripV2' | 'sellBundleV2') {
  const calls = await page.request.get(`/sandbox/calls?operation=${operation}`);
  return ((await calls.json()) as { body: { variables: Record<string, unknown> } }[]).map(({ body }) => body.variables);
}
const searches = async (page: Page) => (await asked(page, 'simpleAvailability')).map(({ searchCriteria }) => searchCriteria);

/**
 * Counts in steps of 24 hours from the present moment, so the result keeps the current time of
 * day.
 */
const daysAhead = (days: number) => new Date(Date.now() + days * 86_400_000);
/**
 * The calendar's buttons carry this long form as their name, such as "Friday, January 1, 2027". A
 * shorter format would not find them.
 */
const spoken = (day: Date) => day.toLocaleDateString('en-US', { dateStyle: 'full' });

/** Fills in the search, except for the guests. */
async function describeTrip(page: Page, from: string, to: string, day: Date) {
  await page.goto('/tabs/booking');
  for (const [station, city] of [
    ['origin', from],
    ['destination', to],
  ] as const) {
    await page.getByRole('combobox', { name: `Select ${station} airport` }).click();
    await page.getByRole('option', { name: city }).click();
  }
  // Comes before the date, because a one-way trip is complete with a single day. A test that needs
  // a return switches afterwards.
  await page.getByRole('tab', { name: 'One Way' }).click();
  await page.getByText('Select Date').first().click();
  await page.getByRole('button', { name: spoken(day) }).click();
  const done = page.getByRole('button', { name: 'Done' });
  // The visibility is read at once, without waiting, so the helper goes on where there is no such
  // button to press.
  if (await done.isVisible()) await done.click();
}

const guests = (page: Page) => page.getByRole('button', { name: 'Select number of guests' });
const moreAdults = (page: Page) => page.getByRole('group', { name: 'Adults' }).getByRole('button', { name: 'Increase guest count' });
const search = (page: Page) => page.getByRole('button', { name: 'Search flights' });

/**
 * Serves as a partial match: other fields of a search are ignored, but the list of types must have
 * exactly this one entry. A search with an additional child would therefore fail.
 */
const threeAdults = { passengers: { types: [{ type: 'ADT', count: 3 }] } };

test('a traveller sets three adults, searches at once, gets flights for three, and repeats the search from the recent ones', async ({
  page,
}) => {
  await describeTrip(page, 'Boston', 'Denver', daysAhead(14));
  await guests(page).tap();
  // The form starts with one adult, so two taps make three. The search is tapped next, with the
  // list of guests still open.
  await moreAdults(page).tap();
  await moreAdults(page).tap();
  await search(page).tap();
  await expect(page.getByRole('button', { name: 'Select Flight' }).first()).toBeVisible();
  const searched = (await searches(page)).at(-1);
  expect(searched).toMatchObject({ origin: 'BOS', destination: 'DEN', ...threeAdults });

  await page.getByRole('tab', { name: 'Book' }).click();
  await page.getByRole('button', { name: 'BOS DEN' }).click();
  // The flights from before stay visible during the new search.
  await expect.poll(async () => (await searches(page)).slice(-2)).toEqual([searched, searched]);
  await expect(page.getByRole('button', { name: 'Select Flight' }).first()).toBeVisible();
});

test('a traveller who logs in before searching finds the search as it was', async ({ page }) => {
  await describeTrip(page, 'Boston', 'Denver', daysAhead(14));
  // The helper chose a one-way trip with its date. The switch keeps that date and leaves the
  // return open, so the form is half filled when the traveller logs in.
  await page.getByRole('tab', { name: 'Roundtrip' }).click();
  await page.getByRole('checkbox', { name: 'My dates are flexible' }).check();
  await page.getByRole('button', { name: 'Log In' }).click();
  await signIn(page);
  await expect(page.getByRole('combobox', { name: 'Select destination airport' })).toHaveValue('Denver');
  await expect(page.getByText(daysAhead(14).toLocaleDateString('en-US', { weekday: 'long' }))).toBeVisible();
  // Only the return date is missing.
  await expect(page.getByText('Select Date')).toHaveCount(1);
  await expect(page.getByRole('checkbox', { name: 'My dates are flexible' })).toBeChecked();
});

test('a traveller sets three adults and searches by keyboard', async ({ page }) => {
  await describeTrip(page, 'Denver', 'Las Vegas', daysAhead(14));
  await guests(page).press('Enter');
  await moreAdults(page).focus();
  // Enter and Space each have to press the button once: 1 + 1 + 1 makes three adults.
  await page.keyboard.press('Enter');
  await page.keyboard.press('Space');
  await tabTo(search(page));
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Select Flight' }).first()).toBeVisible();
  expect((await searches(page)).at(-1)).toMatchObject({ origin: 'DEN', destination: 'LAS', ...threeAdults });
});

/**
 * Builds the query of a results page. The guests travel as JSON in a single parameter, for example
 * {"types":[{"type":"ADT","count":2}]} for two adults, and URLSearchParams escapes it. The date is
 * the day in UTC.
 */
const resultsFor = (day: Date, adults: number) => {
  const passengers = JSON.stringify({ types: [{ type: 'ADT', count: adults }] });
  return new URLSearchParams({ origin: 'BOS', destination: 'DEN', beginDate: day.toISOString().slice(0, 10), passengers }).toString();
};

test('a traveller modifies a search on its results page, and goes back to the flights from before @desk', async ({ page }) => {
  await page.goto(`/tabs/booking/availability/outbound?${resultsFor(daysAhead(14), 1)}`);
  await page.getByRole('button', { name: 'Modify' }).click();
  const title = page.getByRole('heading', { name: 'Modify Search' });
  await expect(title).toBeVisible();
  // On the first page of a visit, Back closes first the list and then the dialog, and stays on the site.
  await guests(page).click();
  // Back may be pressed only once the list is open; before that, it would close the dialog
  // instead.
  await expect(moreAdults(page)).toBeVisible();
  await page.goBack();
  await expect(moreAdults(page)).toBeHidden();
  await expect(title).toBeVisible();
  await page.goBack();
  await expect(title).toBeHidden();
  await page.getByRole('button', { name: 'Modify' }).click();
  await guests(page).click();
  await moreAdults(page).click();
  await search(page).click();
  await expect(page.getByText('2 Guests')).toBeVisible();
  await expect(title).toBeHidden();
  await expect(page.getByRole('button', { name: 'Select Flight' }).first()).toBeVisible();

  await page.goBack();
  await expect(page.getByText('1 Guest', { exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Select Flight' }).first()).toBeVisible();
  // These are the searches of the first visit, of the change to two adults, and of the way back,
  // which searches again for one. Polling is needed because flights can be visible before that
  // last search is listed.
  const adults = [1, 2, 1].map((count) => ({ passengers: { types: [{ type: 'ADT', count }] } }));
  await expect.poll(async () => (await searches(page)).slice(-3)).toMatchObject(adults);
});

test('a member who has logged in on the results goes back to each search from there', async ({ page }) => {
  const flights = page.getByRole('button', { name: 'Select Flight' });
  await page.goto(`/tabs/booking/availability/outbound?${resultsFor(daysAhead(14), 1)}`);
  await page.getByRole('button', { name: 'Log In' }).click();
  await signIn(page);
  await page.getByRole('button', { name: 'Modify' }).click();
  await guests(page).click();
  await moreAdults(page).click();
  await search(page).click();
  await expect(page.getByText('2 Guests')).toBeVisible();
  // Waits for the flights of the new search, so that Back starts from a finished page and not from
  // one that is still loading.
  await expect(flights.first()).toBeVisible();
  await page.goBack();
  await expect(page.getByText('1 Guest', { exact: true })).toBeVisible();
  await expect(flights.first()).toBeVisible();
  await page.getByRole('button', { name: 'Edit Search Criteria' }).click();
  await expect(search(page)).toBeVisible();
  await page.goBack();
  // Until the form has slid away, it also names the guests.
  await expect(page.getByText('1 Guest', { exact: true })).toHaveCount(1);
  await expect(flights.first()).toBeVisible();
});

test('a traveller who came by a link closes the calendar and the guests with Back, and leaves the site with Back once they are closed', async ({
  page,
}) => {
  await page.goto('/tabs/booking?origin=BOS&destination=DEN');
  // Both the calendar and the guests may open as dialogs, so this one is recognised by a day that
  // it contains. The locator is evaluated at each use, so it can be defined while the calendar is
  // closed.
  const calendar = page.getByRole('dialog').filter({ has: page.getByRole('button', { name: spoken(daysAhead(14)) }) });
  const openCalendar = () => page.getByText('Select Date').first().click();
  await expect(page.getByRole('combobox', { name: 'Select origin airport' })).toHaveValue('Boston');
  await openCalendar();
  await expect(calendar).toBeVisible();
  await page.goBack();
  await expect(calendar).toBeHidden();
  // Back has to close the calendar without leaving the page, so the address must still be that of
  // booking. The guests are held to the same rule below.
  await expect(page).toHaveURL(/booking/);
  await guests(page).click();
  await expect(moreAdults(page)).toBeVisible();
  await page.goBack();
  await expect(moreAdults(page)).toBeHidden();
  await expect(page).toHaveURL(/booking/);
  await openCalendar();
  await expect(calendar).toBeVisible();
  // This time the calendar closes without Back. If that left something behind for Back to undo,
  // the single Back at the end would stay on the site.
  await page.keyboard.press('Escape');
  await expect(calendar).toBeHidden();
  await page.reload();
  await expect(page.getByText('Select Date').first()).toBeVisible();
  await page.goBack();
  // A new browser page starts at about:blank, so arriving there proves that the site has been
  // left.
  await expect(page).toHaveURL('about:blank');
});

test('a traveller follows a travel agency’s link and gets the flight that it names', async ({ page }) => {
  const trip = resultsFor(daysAhead(14), 2);
  await page.goto(`/tabs/booking/availability/outbound?${trip}`);
  // Takes the number from the second flight shown, since flights depend on the day. The second one
  // also tells the named flight from a mere choice of the first.
  const flight = (await page
    .getByText(/^Q3\d+$/)
    .nth(1)
    .textContent())!.trim();

  // The link has the number in lower case, which the app must accept as well.
  await page.goto(`/tabs/booking/seats?${trip}&outbound=${flight.toLowerCase()}&product=QIRER&sourceOrganization=ota`);
  await expect(page.getByRole('heading', { name: 'Total' })).toBeVisible();
  // The first two characters are cut off before the comparison: Q3123 gives 123, which must occur
  // in the last sale.
  expect(JSON.stringify((await asked(page, 'sellTripV2')).at(-1))).toContain(flight.slice(2));
  expect(JSON.stringify(await asked(page, 'sellBundleV2'))).toContain('BZU');

  // Going back must not open the link again, which would sell the flight twice.
  await page.goBack();
  await expect(page.getByRole('button', { name: 'Select Flight' }).first()).toBeVisible();
  expect(await asked(page, 'sellTripV2')).toHaveLength(1);
});

test('a travel agency’s link to a flight that is gone leads to the other flights of its search', async ({ page }) => {
  const trip = resultsFor(daysAhead(14), 2);
  // Gives Back a page to return to. At the end, a single Back must reach it, so neither the failed
  // link nor the page that replaced it may add a stop.
  await page.goto('/tabs/home');
  await page.goto(`/tabs/booking/seats?${trip}&outbound=Q9999&product=QIRER&sourceOrganization=ota`);
  await expect(page.getByText("We couldn't load your selected flights.")).toBeVisible();
  await expect(page.getByText('2 Guests', { exact: true })).toBeVisible();
  const searched = (await searches(page)).length;
  await page.reload();
  await expect(page.getByRole('button', { name: 'Select Flight' }).first()).toBeVisible();
  // Skips the searches counted before the reload and expects exactly one more, for two adults. The
  // reload must therefore keep the guests that the link named.
  expect((await searches(page)).slice(searched)).toMatchObject([{ passengers: { types: [{ type: 'ADT', count: 2 }] } }]);
  await page.goBack();
  await expect(page).toHaveURL('/tabs/home');
});

/**
 * Presses Tab until the target has the focus, and presses nothing if it has it already. The focus
 * is checked before each press, so the target may be up to 19 presses away; beyond that the error
 * ends the test instead of an endless loop.
 */
async function tabTo(target: Locator) {
  for (let presses = 0; presses < 20; presses++) {
    if (await target.evaluate((element) => element === document.activeElement)) return;
    await target.page().keyboard.press('Tab');
  }
  throw new Error('The keyboard does not get there.');
}

/** The days in the calendar that stand below another weekday's heading. */
const misplacedDays = (calendar: Locator) =>
  calendar.evaluate((element) => {
    // Compares middles and not left edges, because a heading and the days below it may differ in
    // width.
    const middleOf = (each: Element) => each.getBoundingClientRect().left + each.getBoundingClientRect().width / 2;
    const headings = [...element.querySelectorAll('.weekdays span')].map(middleOf);
    // A date such as 2026-12-27 is read as midnight UTC, so its weekday is taken in UTC too: 0, a
    // Sunday, which belongs below the first heading. Local time in America would give Saturday. A
    // difference of up to 2 pixels is tolerated, and the dates themselves are returned so that a
    // failure names them.
    return [...element.querySelectorAll<HTMLElement>('[data-date]')]
      .filter((day) => Math.abs(middleOf(day) - headings[new Date(day.dataset['date']!).getUTCDay()]!) > 2)
      .map((day) => day.dataset['date']);
  });

test('every day stands below its weekday, also when only the last week of a month is left', async ({ page, moveClock }) => {
  const calendar = page.locator('ui-scrolling-calendar');
  // Each pair holds the date of today and the Sunday with which its week begins. On Tuesday,
  // 2026-12-29, the calendar has to start with the 27th, although two days of that row are over.
  for (const [today, firstShown] of [
    ['2026-12-29', '2026-12-27'],
    ['2026-12-31', '2026-12-27'],
    // These Sundays begin a week of their own.
    ['2027-01-31', '2027-01-31'],
    ['2027-02-28', '2027-02-28'],
    // This month ends with a whole week.
    ['2027-07-31', '2027-07-25'],
  ] as const) {
    // At 17:00 UTC it is the same date throughout America, so the browser's time zone there
    // doesn't change which day is today.
    await moveClock(`${today}T17:00:00Z`);
    await page.goto('/tabs/booking?origin=BOS&destination=DEN');
    // The page takes the trip over from its address, which would close the calendar.
    await expect(page.getByRole('combobox', { name: 'Select origin airport' })).toHaveValue('Boston');
    await page.getByText('Select Date').first().click();
    await expect(calendar.locator('[data-date]').first(), 'only this week is left').toHaveAttribute('data-date', firstShown);
    // Every month shown needs its heading and its grid, so their numbers must agree. The first day
    // was awaited above, because the headings are counted once, without waiting.
    await expect(calendar.getByRole('grid')).toHaveCount(await calendar.getByRole('heading').count());
    expect(await misplacedDays(calendar), `on ${today}`).toEqual([]);
  }
});

test('a companion who turns 13 on the day chosen above the flights travels as an adult', async ({ page }) => {
  // Triples the time limit, since this test goes from a new companion through two searches to the
  // extras.
  test.slow();
  // One day after the day searched first, which is 40 days ahead. The companion is thus 12 on the
  // first day and 13 on the next.
  const birthday = daysAhead(41);
  await page.goto('/login?returnUrl=/tabs/profile/companions');
  await signIn(page);
  await page.getByRole('button', { name: 'Add Companion' }).click();
  await page.getByLabel('Legal First Name').fill('Finn');
  await page.getByLabel('Legal Last Name').fill('Kline');
  await page.getByRole('combobox', { name: 'Gender' }).click();
  await page.getByRole('option', { name: 'Male', exact: true }).click();
  const [month, day, year] = birthday.toLocaleDateString('en-US', { year: 'numeric', month: '2-digit', day: '2-digit' }).split('/');
  // The field gets digits without separators, typed one by one. A birthday on 02/09/2030 is
  // entered as 02092017, which makes 13 years on that day.
  await page.getByLabel('Date of Birth').pressSequentially(`${month}${day}${Number(year) - 13}`);
  await page.getByLabel('Email').fill('finn@kline.example');
  await page.getByRole('button', { name: 'Save Companion' }).click();
  await expect(page.getByRole('button', { name: 'Edit Finn Kline' })).toBeVisible();

  await describeTrip(page, 'Boston', 'Denver', daysAhead(40));
  await guests(page).click();
  await page.getByRole('button', { name: 'Select from Saved Companions' }).click();
  await page.getByRole('checkbox', { name: 'Finn Kline' }).check();
  await search(page).click();
  const flight = page.getByRole('button', { name: 'Select Flight' }).first();
  await expect(flight).toBeVisible();
  const shownDay = birthday.toLocaleDateString('en-US', { weekday: 'short', month: 'short', day: 'numeric' });
  await page.getByRole('region', { name: 'flight dates' }).getByRole('button', { name: shownDay }).click();
  // The search criteria have no known type here, so the shape of the constant for three adults is
  // borrowed to reach the guests.
  const guestTypes = async () => (await searches(page)).map((each) => (each as typeof threeAdults).passengers.types);
  const [adultWithChild, child, adults] = [
    { type: 'ADC', count: 1 },
    { type: 'CHD', count: 1 },
    { type: 'ADT', count: 2 },
  ];
  // The first search has to name an adult with a child and a child, the second two adults. As the
  // full list is compared, the new day must lead to exactly one new search, with the age worked
  // out again.
  await expect.poll(guestTypes).toEqual([[adultWithChild, child], [adults]]);

  await flight.click();
  // Ionic keeps pages that were left in the document and marks them with this class, so a hidden
  // copy of the bundles must be ruled out.
  const bundles = page.locator('booking-mobile-bundle-selection:not(.ion-page-hidden)');
  await bundles.locator('label', { hasText: 'Qirer' }).first().click();
  await bundles.getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL(/\/seats$/);
  // Goes to the passengers by address, without choosing seats, so the trip has to survive a full
  // load of the page.
  await page.goto('/tabs/booking/passengers');
  // A list of texts checks number and order as well: two guests, the member first and the
  // companion second. Continue must then lead on without anything being typed for either of them.
  await expect(page.getByRole('combobox', { name: 'Selected Guest' })).toHaveText(['Maya Kline', 'Finn Kline']);
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL('/tabs/booking/extras');
});
