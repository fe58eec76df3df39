/*
 * Follows links that invite guests of an oversold flight to bid for a later one. The flight number
 * differs from run to run as far as the tests are concerned, so flightOf first reads it from the
 * trip page and linkTo builds the link from it. The first test places a bid after one refusal and
 * compares the booking before and after. The second opens another trip's link over a half-finished
 * bid.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { actAsPhone, followLink } from './phone';
import { pressButton } from './press-button';

/**
 * Returns the whole record, so that comparing two of them covers all its fields.
 */
const recordOf = async (page: Page, name: string) =>
  ((await (await page.request.get('/sandbox/bookings')).json()) as { locator: string }[]).find(({ locator }) => locator === name);

/** The number of the trip's first flight. */
async function flightOf(page: Page, trip: string) {
  await page.goto(`/tabs/my-trips/trip/${trip}?lastName=Lund`);
  return (await page.getByText(/Q3\d+/).first().textContent())!.trim();
}

/**
 * The link carries the number without its prefix, so Q3456 becomes 456. The path has no /tabs in
 * front, because one caller adds that and the other adds a web address.
 */
const linkTo = (recordLocator: string, flight: string) =>
  `/my-trips/trip/bid-compensation?${new URLSearchParams({ recordLocator, lastName: 'Lund', flight: flight.replace('Q3', '') })}`;

test('guests of an oversold flight follow a link to bid for a later one, and keep their own for now', async ({ page }) => {
  const number = await flightOf(page, 'PACKED');
  const before = await recordOf(page, 'PACKED');
  await page.goto(`/tabs${linkTo('PACKED', number)}`);

  await expect(page.getByRole('heading', { name: 'Select an Alternate Flight' })).toBeVisible();
  await page.getByRole('button', { name: /^Q3/ }).nth(1).click();
  await pressButton(page, 'Continue');
  await page.getByLabel('Custom Amount').check();
  await page.getByLabel('Compensation Amount').fill('1234');
  // The field holds the amount down to 1,000, whatever more was typed.
  await expect(page.getByLabel('Compensation Amount')).toHaveValue('1,000');
  await page
    .getByRole('radio', { name: /in Flight Credits/ })
    .nth(1)
    .check();
  await pressButton(page, 'Continue');

  await expect(page.getByRole('heading', { name: 'Confirm Your Bid' })).toBeVisible();
  const total = await page
    .locator('app-bid-confirm')
    .getByText(/^\$\d+ in Flight Credits$/)
    .textContent();
  await page.getByRole('checkbox', { name: 'Is Understood' }).check();
  // Makes the next createBid fail. The trouble is used up by that one call, so the second press
  // goes through.
  await page.request.post('/sandbox/trouble', { data: { operation: 'createBid', code: 'OC3' } });
  await pressButton(page, 'Place Bid');
  await expect(page.getByRole('dialog')).toContainText('Bid Not Saved!');
  await page.getByRole('button', { name: 'Close', exact: true }).last().click();
  await pressButton(page, 'Place Bid');
  await expect(page.getByRole('heading', { name: 'Your Bid Has Been Placed!' })).toBeVisible();

  // The sandbox lists the refused call as well, which is why two are expected.
  const calls = (await (await page.request.get('/sandbox/calls?operation=createBid')).json()) as {
    body: { variables: { input: object } };
  }[];
  // The page shows the sum for both guests, but the call names the amount per seat: $600 on screen
  // must be sent as 300.
  const perGuest = Number(/\d+/.exec(total!)![0]) / 2;
  expect(calls.map(({ body }) => body.variables.input)).toEqual(
    Array(2).fill(expect.objectContaining({ pnr: 'PACKED', numberOfSeats: 2, amountPerSeat: perGuest })),
  );
  await pressButton(page, 'Okay');
  await expect(page).toHaveURL('/tabs/my-trips/trip/PACKED');
  await expect(page.getByRole('region', { name: /^Flight to/ })).toContainText(number);
  // A bid is just an offer, so the booking must be exactly what it was.
  expect(await recordOf(page, 'PACKED')).toEqual(before);
  // The finished bid pages must not come back: one step leads to the list of trips.
  await page.goBack();
  await expect(page).toHaveURL('/tabs/my-trips');
});

test('a link to another oversold flight replaces the bid on screen', async ({ page }) => {
  await actAsPhone(page);
  // Both calls drive the same page, so they are awaited one after the other and not in parallel.
  const [first, second] = [await flightOf(page, 'PACKED'), await flightOf(page, 'NOBIDS')];
  await page.goto(`/tabs${linkTo('PACKED', first)}`);
  await page.getByRole('button', { name: /^Q3/ }).first().click();
  await expect(page.getByRole('button', { name: 'Continue', exact: true })).toBeEnabled();
  await followLink(page, `https://www.tavroairways.example${linkTo('NOBIDS', second)}`);
  // For Q3456 this looks for J456- in the address. The dash keeps a longer number with the same
  // beginning from matching.
  await expect(page).toHaveURL(new RegExp(`journeyKey=J${second.replace('Q3', '')}-`));
  // The button was enabled by the first trip's choice, so finding it disabled shows that the
  // choice wasn't carried over.
  await expect(page.getByRole('button', { name: 'Continue', exact: true })).toBeDisabled();
});
