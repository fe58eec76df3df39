/*
 * Checks the page that a member reaches after paying, once when the purchase runs through and once
 * when a reload cuts it off. Both tests take a trip with a hotel room as far as the payment page,
 * press Pay Now, and then compare two sources: what the page says, and what the sandbox reports
 * through `sales` and its log of calls. A page that looks right isn't enough, since the trip must
 * also have been sold exactly once.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { addProtection, openPaymentWithRoom, typeCard } from './open-payment';

const resets = async (page: Page) => ((await (await page.request.get('/sandbox/calls?operation=bookingReset')).json()) as unknown[]).length;

/** Buys a trip with a hotel room as a member without a stored card. */
async function buyTripWithRoom(page: Page, airline: string, firstName: string) {
  const { sales, price } = await openPaymentWithRoom(page, airline, firstName);
  await typeCard(page);
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page).toHaveURL(/\/success/);
  // Formats the number as the page prints it, with a comma for thousands and two decimals: 1234.5
  // becomes "1,234.50".
  return { sales, price: price.toLocaleString('en-US', { minimumFractionDigits: 2 }) };
}

test('a member sees what was bought, and neither a reload nor Back loses it or buys it again @desk', async ({ page, airline }, {
  project,
}) => {
  test.slow();
  const { sales, price } = await buyTripWithRoom(page, airline, `Confirmed${project.name}`);
  const locator = new URL(page.url()).searchParams.get('recordLocator')!;
  // The hotel confirms later than the airline.
  await expect(page.getByRole('heading', { name: "You're almost done!" })).toBeVisible();
  // Escape must not close the dialog while the hotel is still pending, and Tab must keep the focus
  // inside it. If either failed, the next check would find no focused element in a dialog.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Tab');
  await expect(page.getByRole('dialog').locator(':focus')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'All set!' })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.locator('h1:focus')).toBeVisible();

  const shown = page.locator('app-success');
  const expectTrip = async () => {
    await expect(shown).toContainText(locator);
    // The first $ is a plain dollar sign and the second opens the placeholder, so a price of
    // 1,234.50 is looked up as "1111$1,234.50".
    await expect(shown).toContainText(`Paid · Visa ending in 1111$${price}`);
    await expect(shown.locator('shared-success-journey-card').first()).toContainText('DEN to LAS');
    await expect(shown.locator('shared-hotel-confirmation-card')).toContainText('The Juniper');
    await expect(shown.getByRole('button', { name: 'Copy hotel confirmation ID' })).toBeVisible();
  };
  await expectTrip();
  await page.reload();
  await expectTrip();
  await page.getByRole('button', { name: 'View booking in My Trips' }).click();
  await expect(page).toHaveURL(`/tabs/my-trips/trip/${locator}`);
  await expect(page.getByRole('heading', { name: 'Trip to Las Vegas' })).toBeVisible();
  await page.goBack();
  await expectTrip();
  // The second step back must skip the payment page, where the member could otherwise pay again.
  await page.goBack();
  await expect(page).toHaveURL('/tabs/booking');
  expect(await sales()).toHaveLength(1);
  // The offers on the page also load the trip into the session, and release it each time.
  await expect.poll(() => resets(page)).toBeGreaterThan(0);
});

test('a member whose reload cuts off the purchase reads that neither the hotel nor trip protection was bought', async ({
  page,
  airline,
}) => {
  const { sales } = await openPaymentWithRoom(page, airline, 'Interrupted');
  await typeCard(page);
  await addProtection(page);
  // Makes the commit 5,000 ms late, which leaves time to reload while the purchase is still
  // unfinished.
  await page.request.post('/sandbox/trouble', { data: { operation: 'commitBookingV2', late: 5000 } });
  await page.getByRole('button', { name: 'Pay Now' }).click();
  // The reload has to wait for the sale. If it came sooner, it could stop the sale itself, and
  // there would be no booked flight to report.
  await expect.poll(async () => (await sales()).length).toBe(1);
  await page.reload();
  await expect(page.getByText('Your flight is booked, but not the hotel or trip protection that you chose with it.')).toBeVisible();
  // The amount comes from the airline's record, because the price from before the purchase
  // includes the room that wasn't bought. It is in cents: 12345 reads as 123.45.
  const [{ taken }] = (await sales()) as [{ taken: number }];
  const shown = page.locator('app-success');
  await expect(shown).toContainText(`Paid · Visa ending in 1111$${(taken / 100).toFixed(2)}`);
  await expect(shown.locator('shared-success-journey-card')).toBeVisible();
  await expect(shown.getByText('The Juniper')).toBeHidden();
});
