/*
 * Walks one booking from flight search to checkout and compares the total bar on every page with
 * amounts carried over from earlier steps. After each purchase, expectMore checks that the trip
 * grew by exactly what the page added and returns the new figures. expectTotal then checks that
 * the next page starts from them. Order matters, since each returned total is the baseline for the
 * following step and the seat, bag and extras amounts are needed again when the pages are reopened
 * at the end.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { pressButton } from './press-button';
import { selectFlight } from './select-flight';
import { readHeldTrip, signIn } from './session';
import { readTotal } from './total-bar';

/**
 * Adds whole days in milliseconds, 40 days being 3,456,000,000, and cuts the day out of the ISO
 * string, so the result is a UTC day.
 */
const dayIn = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);

/** Waits until the page shows this total for the trip, and this part of it as its own. */
const expectTotal = (page: Page, dollars: number, added: number) =>
  expect.poll(() => readTotal(page)).toEqual({ dollars: expect.closeTo(dollars), points: 0, added: expect.closeTo(added) });

/** Waits until the page has added something to the trip. Returns the new total and what was added. */
async function expectMore(page: Page, before: number, addedBefore = 0) {
  // The bar may lag behind the click, so this polls until the page's own part has grown. Reading
  // earlier could return the old figures.
  await expect.poll(async () => (await readTotal(page)).added).toBeGreaterThan(addedBefore);
  const { dollars, added } = await readTotal(page);
  // With a total of 500 before and 530 after, a page that started at 0 must show 30 as its own
  // part.
  expect(dollars - before).toBeCloseTo(added - addedBefore);
  return [dollars, added] as const;
}

test('a trip with a seat, a bag, a car and a hotel costs the same on every page, also after going back @desk', async ({ page }) => {
  test.slow();
  const button = (name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true });
  const passengers = JSON.stringify({ types: [{ type: 'ADT', count: 1 }] });
  const search = { origin: 'DEN', destination: 'LAS', beginDate: dayIn(40), endDate: dayIn(43), passengers };
  await page.goto(`/tabs/booking/availability/outbound?${new URLSearchParams(search)}`);
  let flights = 0;
  // On the first pass the baseline is 0, on the second it is the outbound total, so flights ends
  // up holding the price of both.
  for (const way of ['outbound', 'return']) {
    await expect(page).toHaveURL(new RegExp(`${way}\\?`));
    await selectFlight(page, 1);
    await page.locator('label', { hasText: 'No Flex Fare' }).filter({ visible: true }).click();
    [flights] = await expectMore(page, flights);
    await pressButton(page, 'Continue');
    if (way === 'outbound') await button('Accept Restrictions').click();
  }

  await expect(page).toHaveURL('/tabs/booking/seats');
  // A new page has added nothing yet, so its own part is 0 while the total carries on.
  await expectTotal(page, flights, 0);
  await page
    .getByRole('checkbox', { name: /^Seat.*Extra Legroom/, checked: false, disabled: false })
    .first()
    .click();
  const [withSeat, seat] = await expectMore(page, flights);
  await button('Next Flight').click();
  await button('Continue to Bags').click();
  await button('Continue With Random Seats').click();

  await expect(page).toHaveURL('/tabs/booking/bags');
  await expectTotal(page, withSeat, 0);
  await page.locator('shared-baggage-card').nth(1).getByRole('button', { name: 'Increase' }).click();
  const [withBag, bag] = await expectMore(page, withSeat);
  await pressButton(page, 'Continue');
  await page.getByRole('dialog', { name: 'Login To Continue' }).getByRole('button', { name: 'Login' }).click();
  await signIn(page);

  await expect(page).toHaveURL('/tabs/booking/passengers');
  await expectTotal(page, withBag, 0);
  await pressButton(page, 'Continue');
  await expect(page).toHaveURL('/tabs/booking/extras');
  await expectTotal(page, withBag, 0);
  await button(/^Select: /)
    .first()
    .click();
  await expect(page.getByText('Your car rental has been added.')).toBeVisible();
  const [withCar, car] = await expectMore(page, withBag);
  await button(/^View Hotels/).click();
  await page.locator('shared-hotels-availability-card').first().getByRole('button').click();
  await button('Reserve Standard Room').click();
  await expect(page).toHaveURL('/tabs/booking/extras');
  // The hotels page stays visible for a moment, and its bar says only what the hotel adds.
  await expect(page.locator('app-total-bar').filter({ visible: true }).last()).toContainText('Extras Total');
  // Car and hotel are bought on the same page, so its part already contains the car. If the car
  // was 100 and the part now reads 250, the total must have grown by 150.
  const [total, extras] = await expectMore(page, withCar, car);
  await button('Continue to Checkout').click();

  // Turns 1234.5 into 1,234.50 and escapes the dot, because the price becomes part of a regular
  // expression.
  const price = total.toLocaleString('en-US', { minimumFractionDigits: 2 }).replace('.', '\\.');
  // No other dollar sign may stand between the label and the price, so the first amount after the
  // label must be this one.
  const due = new RegExp(`Total Due[^$]*\\$${price}`);
  const payment = page.getByRole('main').filter({ has: page.getByRole('button', { name: 'Pay Now' }) });
  await expect(payment.last()).toContainText(due);
  await page.goBack();
  await expect(page).toHaveURL(/\/extras/);
  await expectTotal(page, total, extras);
  // Opening each page afresh must show the whole total, but as its own part just what was bought
  // there.
  for (const [path, added] of [
    ['bags', bag],
    ['seats', seat],
    ['passengers', 0],
    ['extras', extras],
  ] as const) {
    await page.goto(`/tabs/booking/${path}`);
    await expectTotal(page, total, added);
  }
  await button('Continue to Checkout').click();
  await expect(payment.last()).toContainText(due);
  // The airline charges the hotel by itself.
  const { breakdown } = await readHeldTrip<{ breakdown: { balanceDue: number } }>(page, 'breakdown { balanceDue }');
  expect(breakdown.balanceDue).toBeCloseTo(withCar);
});
