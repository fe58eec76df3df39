import type { Locator, Page } from '@playwright/test';
import { expect, test } from './airline';
import { openSoldTrip, payByNewCard, readTotalDue, typeCard } from './open-payment';
import { ask } from './session';

interface Offers {
  journeySsrs: Offer[];
  segmentSsrs: Offer[];
}
interface Offer {
  ssrs: { ssrCode: string; passengersAvailability: { value: { ssrKey: string } }[] }[];
}

const TRIP = { recordLocator: 'AHEADX', lastName: 'Kline' };

/** Returns what the airline has been paid for the booked trip, in cents. */
async function taken(page: Page) {
  const sales = (await (await page.request.get('/sandbox/bookings')).json()) as { guests: string[]; taken: number }[];
  return sales.find(({ guests }) => guests.some((name) => name.endsWith(TRIP.lastName)))!.taken;
}

/** Adds a bag to a booked trip, opens its payment page, and returns the total due in cents. */
async function payForBag(page: Page) {
  await page.goto('/tabs/my-trips');
  await expect.poll(() => page.evaluate(() => sessionStorage.getItem('tavroSession') ?? '')).toContain('"token":"');
  const dotrezToken = await page.evaluate(
    () => (JSON.parse(sessionStorage.getItem('tavroSession')!) as { tokenData: { token: string } }).tokenData.token,
  );
  const send = <Answer>(path: string, query: string, variables: object) => ask<Answer>(page, path, { query, variables });

  const retrieve = `mutation bookingRetrieve($request: X) {
    booking: bookingRetrievev3(request: $request) { passengers { value { passengerKey } } }
  }`;
  const { booking } = await send<{ booking: { passengers: { value: { passengerKey: string } }[] } }>(
    '/gateway/digital-api/external/api/v2/graph/bookingRetrieve',
    retrieve,
    { request: TRIP },
  );
  const offered = 'ssrs { ssrCode passengersAvailability { value { ssrKey } } }';
  const { ssrAvailability } = await send<{ ssrAvailability: Offers }>(
    '/gateway/booking/pgraph/ssrAvailability',
    `query SsrAvailability($dotrezToken: String!, $inputSsrAvailability: X!) {
      ssrAvailability(dotrezToken: $dotrezToken, inputSsrAvailability: $inputSsrAvailability) {
        journeySsrs { ${offered} } segmentSsrs { ${offered} }
      }
    }`,
    { dotrezToken, inputSsrAvailability: { passengerKeys: [booking.passengers[0]!.value.passengerKey] } },
  );
  const bag = [...ssrAvailability.journeySsrs, ...ssrAvailability.segmentSsrs]
    .flatMap(({ ssrs }) => ssrs)
    .find(({ ssrCode }) => ssrCode === 'CB1')!;
  const keys = [{ ssrKey: bag.passengersAvailability[0]!.value.ssrKey, count: 1 }];
  const add = 'mutation addSsrs($input: X!) { addSsr(input: $input) { booking { fullBooking } } }';
  await send('/gateway/booking/pgraph/addSsrs', add, { input: { dotrezToken, ssrKeys: { keys } } });

  await page.evaluate(() => sessionStorage.setItem('hasBookingInState', 'true'));
  await page.goto('/tabs/my-trips/trip/modify/payment?flow=modifyBooking');
  return readTotalDue(page);
}

for (const wallet of ['Apple Pay', 'Google Pay']) {
  test(`a traveller pays for a bag on a booked trip with ${wallet}, after a refused card`, async ({ page }) => {
    const said = await payForBag(page);
    const before = await taken(page);
    await page.getByRole('button', { name: 'Pay Now' }).click();
    await expect(page.getByText('*Please select payment method for amount due')).toBeVisible();
    await page.getByRole('button', { name: /Select Payment Method/ }).click();
    await page.getByRole('button', { name: wallet }).click();

    const button = page.getByRole('button', { name: `Book with ${wallet}` });
    const sheet = page.getByRole('dialog', { name: wallet });
    await button.click();
    await expect(sheet).toContainText(`$${(said / 100).toFixed(2)}`);
    await sheet.getByLabel('Card').selectOption({ index: 1 });
    await sheet.getByRole('button', { name: 'Pay' }).click();
    await expect(page.getByText('Looks like your payment didn’t go through.')).toBeVisible();
    expect(await taken(page)).toBe(before);

    await button.click();
    await sheet.getByRole('button', { name: 'Pay' }).click();
    await expect(page).toHaveURL(/\/success/);
    expect((await taken(page)) - before).toBe(said);
  });
}

test('a traveller pays for a bag on a booked trip with another card after the first one was refused', async ({ page }) => {
  const said = await payForBag(page);
  const before = await taken(page);
  await payByNewCard(page, 'Ada Kline', '4000 0000 0000 0002');
  await expect(page.getByText('Looks like your payment didn’t go through.')).toBeVisible();
  expect(await taken(page)).toBe(before);
  await payByNewCard(page, 'Ada Kline');
  await expect(page).toHaveURL(/\/success/);
  expect((await taken(page)) - before).toBe(said);
});

test.describe('with the costs in a drawer', () => {
  test.beforeEach(({ page }) => page.request.post('/flags/switches', { data: { 'payment-redesign-drawer': true } }));

  test('a traveller follows the drawer’s button through the page, and pays with it', async ({ page, airline }) => {
    const { sales } = await openSoldTrip(page, airline, 'Drawer', '/tabs/booking/payment');
    const drawer = page.locator('shared-total-breakdown-drawer .page-bar');
    await drawer.getByRole('button', { name: 'Continue' }).click();
    // What the drawer's bar covers doesn't count as seen.
    const endOf = async (question: Locator) => question.evaluate((element) => element.getBoundingClientRect().bottom);
    const top = await drawer.evaluate((bar) => bar.getBoundingClientRect().top);
    await expect.poll(() => endOf(page.getByRole('radio', { name: /^No, I will travel without/ }))).toBeLessThan(top);
    await typeCard(page);
    // The question about the insurance is further up, so the button first leads back down to the form.
    await drawer.getByRole('button', { name: 'Pay Now' }).click();
    // While the page is still on its way, a press would only lead to the form again.
    const heading = page.getByRole('heading', { name: 'Payment', exact: true });
    await expect.poll(() => heading.evaluate((element) => element.getBoundingClientRect().top)).toBeLessThan(150);
    await drawer.getByRole('button', { name: 'Pay Now' }).click();
    await expect(page).toHaveURL(/\/success/);
    const [sale] = await sales();
    expect(sale).toMatchObject({ taken: sale!.price });
  });
});
