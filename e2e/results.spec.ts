/*
 * Drives the flight results page in a browser, with a sandbox that can be told to cause trouble
 * and that lists the calls it received. A test opens the results through their address, picks days
 * from the strip of dates, and checks which day is marked and what is shown for it. Trouble has to
 * be posted before the request that it should hit. The dates are built from one shared month, to
 * which the tests add a two-digit day.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './clock';
import { actAsPhone, pressPhoneBack } from './phone';
import { selectFlight } from './select-flight';
import { settle } from './settle';

/** A month whose 13th is at least two weeks ahead. */
const month = new Date(Date.now() + 45 * 86_400_000).toISOString().slice(0, 8);
/**
 * Noon without a time zone is read as local time, so the name keeps the day that was asked for. A
 * bare date would be read as midnight UTC, which is still the day before in America.
 */
const nameOf = (day: number) =>
  new Date(`${month}${day}T12:00`).toLocaleDateString('en-US', { weekday: 'short', month: 'short', day: 'numeric' });

const trouble = (page: Page, data: object) => page.request.post('/sandbox/trouble', { data });

/**
 * The month ends in a hyphen, so 14 gives a whole date such as 2030-05-14. Nothing pads the
 * number, so a day below 10 would make a malformed date.
 */
const search = (page: Page, destination: string, day: number) =>
  page.goto(`/tabs/booking/availability/outbound?origin=BOS&destination=${destination}&beginDate=${month}${day}&endDate=${month}25`);
const day = (page: Page, date: number) => page.getByRole('region', { name: 'flight dates' }).getByRole('button', { name: nameOf(date) });
const flights = (page: Page) => page.getByRole('button', { name: 'Select Flight' });

test('a traveller sees the flights of the day selected last, whichever answer arrives first @desk', async ({ page }) => {
  await search(page, 'DEN', 14);
  await expect(flights(page).first()).toBeVisible();
  // Posted after the 14th has its flights, so that the two reversed answers are those for the 15th
  // and the 16th.
  await trouble(page, { operation: 'simpleAvailability', reverse: 2 });
  await day(page, 15).click();
  // The second click has to come while the answer for the 15th is outstanding; otherwise there
  // would be no race to test.
  await expect(page.getByRole('heading', { name: 'Loading...' })).toBeVisible();
  await day(page, 16).click();
  await page
    .getByRole('button', { name: /^(Flight|Trip) Details/ })
    .first()
    .click();
  // Flights of both days have the same buttons, so the date in the name of the details dialog is
  // what tells whose flights are shown.
  const date = new Date(`${month}16T12:00`).toLocaleDateString('en-US', { month: 'long', day: 'numeric' });
  await expect(page.getByRole('dialog', { name: date })).toBeVisible();
});

test('a traveller learns that a day is sold out, and finds flights on the next day', async ({ page }) => {
  await search(page, 'SEA', 13);
  await expect(page.getByText('Flights are sold out for this day')).toBeVisible();
  await day(page, 14).click();
  await expect(flights(page).first()).toBeVisible();
  // After the reload the page has nothing left in memory, so the 14th must come from what outlives
  // it.
  await page.reload();
  await expect(day(page, 14)).toHaveAttribute('aria-current', 'date');
  await expect(flights(page).first()).toBeVisible();
  await page.goBack();
  await expect(day(page, 13)).toHaveAttribute('aria-current', 'date');
  await expect(page.getByText('Flights are sold out for this day')).toBeVisible();
});

test('a traveller who returns after half an hour still sees the flights of the day selected last', async ({ page, comeBackAfter }) => {
  const searchedDays = async () => {
    const calls = (await (await page.request.get('/sandbox/calls?operation=simpleAvailability')).json()) as {
      body: { variables: { searchCriteria: { beginDate: string } } };
    }[];
    return calls.map(({ body }) => body.variables.searchCriteria.beginDate);
  };
  await search(page, 'DEN', 14);
  await day(page, 15).click();
  await expect(flights(page).first()).toBeVisible();
  await comeBackAfter(31);
  // The whole list is compared: the return must search the 15th again and must not search the 14th
  // again. It polls because that search starts some time after the return.
  await expect.poll(searchedDays).toEqual([`${month}14`, `${month}15`, `${month}15`]);
  await expect(day(page, 15)).toHaveAttribute('aria-current', 'date');
});

test('the phone’s Back button returns to the day before, and later from the fares to the flights', async ({ page }) => {
  await actAsPhone(page);
  await search(page, 'DEN', 14);
  await day(page, 15).click();
  await expect(day(page, 15)).toHaveAttribute('aria-current', 'date');
  await expect(page).toHaveURL(new RegExp(`beginDate=${month}15`));
  // The app attends to the button only some time after its start.
  await settle(page);
  await pressPhoneBack(page);
  await expect(day(page, 14)).toHaveAttribute('aria-current', 'date');
  await selectFlight(page);
  await expect(page).toHaveURL(/outbound\/bundle/);
  // From the fares, Back has to lead to the flights of the 14th, the day to which the first Back
  // returned, and not to the 15th.
  await pressPhoneBack(page);
  await expect(page).not.toHaveURL(/bundle/);
  await expect(day(page, 14)).toHaveAttribute('aria-current', 'date');
});

test('a traveller sees a notice on flights that a government has yet to approve, and on no others', async ({ page }) => {
  const notice = page.getByText('This service is subject to receipt of government operating authority.');
  await page.goto(`/tabs/booking/availability/outbound?origin=MIA&destination=MEX&beginDate=${month}14`);
  await expect(notice).toBeVisible();
  await search(page, 'SEA', 13);
  // A hidden notice is also one that isn't there yet, so the check below would pass on an empty
  // page. Waiting for the result of the search gives it meaning.
  await expect(page.getByText('Flights are sold out for this day')).toBeVisible();
  await expect(notice).toBeHidden();
});

test('a traveller can select a flight although the prices of other days failed to load', async ({ page }) => {
  await trouble(page, { operation: 'lowfareEstimate', status: 503, times: 4 });
  await search(page, 'DEN', 14);
  await expect(page.getByText("Prices for other days aren't available right now.")).toBeVisible();
  await flights(page).first().click();
  await expect(page).toHaveURL(/outbound\/bundle/);
});

test('a traveller repeats a failed search, and finds the flights again after having been offline', async ({ page, context }) => {
  // The number of failures is limited, so the search can succeed once the traveller repeats it.
  await trouble(page, { operation: 'simpleAvailability', status: 503, times: 2 });
  await search(page, 'DEN', 14);
  await expect(page.getByText("Oops, we weren't able to find any flights. Please try again.")).toBeVisible();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(flights(page).first()).toBeVisible();

  await context.setOffline(true);
  await expect(page.getByRole('heading', { name: "You're offline." })).toBeVisible();
  await context.setOffline(false);
  await expect(day(page, 14)).toHaveAttribute('aria-current', 'date');
  await expect(flights(page).first()).toBeVisible();
});

test('on a laptop at 200 % zoom, the total scrolls with the page and leaves the room to the bundles', async ({ page }) => {
  // Zoom halves the room that a page has: a window of 1366 by 650 leaves 683 by 325 at 200 %.
  await page.setViewportSize({ width: 683, height: 325 });
  await search(page, 'DEN', 14);
  await flights(page).first().click();
  const goOn = page.getByRole('button', { name: 'Continue', exact: true });
  // The offer above it may arrive after the first scroll.
  await expect(async () => {
    await goOn.scrollIntoViewIfNeeded();
    // The short timeout ends an attempt after a second, so that the next one scrolls again. With a
    // long wait, a button pushed out of view would stay there.
    await expect(goOn).toBeInViewport({ timeout: 1000 });
  }).toPass();
  await page.getByRole('heading', { name: 'Select Flight Option' }).scrollIntoViewIfNeeded();
  await expect(goOn).not.toBeInViewport();
});
