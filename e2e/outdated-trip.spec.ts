/*
 * Lets a trip change behind the back of an open page and checks that the app notices before it
 * adds or charges anything. In the first test a second browser session cancels a flight. In the
 * second the clock is moved past the moment of cancellation while the traveller stands on the
 * payment page. There the airline is asked directly before and after, so the result doesn't depend
 * on what the app displays.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './clock';
import { payByNewCard } from './open-payment';
import { ask, signIn } from './session';

/**
 * Ionic keeps earlier pages in the document and marks them with this class. Without the filter, a
 * locator could also match buttons on a page that was already left.
 */
const shown = (page: Page, selector: string) => page.locator(`${selector}:not(.ion-page-hidden)`);

test('a traveller adds no bag to a flight that was cancelled in another browser, nor to the other flight', async ({
  page,
  browser,
  baseURL,
}) => {
  await page.goto('/tabs/my-trips/trip/AHEADX?lastName=Kline');
  // A locator is looked up anew at each use, so the same constant finds two flights now and one
  // after the cancellation.
  const flights = shown(page, 'app-manage-trip').getByRole('region', { name: /^Flight to/ });
  await expect(flights).toHaveCount(2);

  // A page made from the browser gets its own context, so it shares neither login nor storage with
  // the first page, which therefore stays outdated.
  const other = await browser.newPage({ baseURL });
  await other.goto('/login?returnUrl=/tabs/my-trips/trip/AHEADX');
  await signIn(other);
  await other.getByRole('button', { name: 'Cancel Flight' }).first().click();
  await other.getByRole('button', { name: 'Continue with Changes' }).click();
  await shown(other, 'booking-mobile-cancel-flight-select').getByRole('button', { name: 'Continue' }).click();
  await shown(other, 'app-summary').locator('.page-bar').getByRole('button').click();
  // Closing the browser before this button appears could cut off the cancellation.
  await expect(other.getByRole('button', { name: 'View Your Trip' })).toBeVisible();
  await other.close();

  await flights.first().getByRole('button', { name: 'Add Bag' }).click();
  await expect(page.getByText('Your trip has changed in the meantime. Please look at it again.')).toBeVisible();
  await expect(flights).toHaveCount(1);
  // The remaining flight starts with no bag chosen: the button still offers the first one, so the
  // refused request wasn't moved over to it.
  await flights.getByRole('button', { name: 'Add Bag' }).click();
  await expect(page.getByRole('button', { name: /^Add 1st Bag/ })).toBeVisible();
});

const query = `query bookingGet($request: BookingRequest) {
  bookingsv2(request: $request) { payments { paymentKey } journeys { segments { legs { legInfo { departureTimeUtc } } } } }
}`;

/**
 * Mirrors the fields that the query above asks for. A field added here has to be added there too,
 * or it will be undefined.
 */
interface Booked {
  payments: unknown[];
  journeys: { segments: { legs: { legInfo: { departureTimeUtc: string } }[] }[] }[];
}

/** Reads Luis' trip from the airline, whatever the app shows. */
async function readTrip(page: Page) {
  const data = { query, variables: { request: { recordLocator: 'CANCLD', lastName: 'Ortega' } } };
  const { bookingsv2 } = await ask<{ bookingsv2: Booked }>(page, '/gateway/digital-api/external/api/v2/graph/bookingGet', data);
  const { departureTimeUtc } = bookingsv2.journeys[0]!.segments[0]!.legs[0]!.legInfo;
  // The test counts on the cancellation falling 24 hours, or 86,400,000 ms, before the first leg
  // departs. A departure on 2 May at 15:00 UTC gives 1 May at 15:00 UTC.
  return { payments: bookingsv2.payments.length, cancelledAt: Date.parse(departureTimeUtc) - 86_400_000 };
}

test('nobody pays for a bag on a flight that the airline has cancelled on the way to Pay', async ({ page, moveClock }) => {
  await page.goto('/tabs/my-trips');
  // The airline is asked directly in the next step, so the app must first have stored its session.
  await expect.poll(() => page.evaluate(() => sessionStorage.getItem('tavroSession'))).toBeTruthy();
  const { payments, cancelledAt } = await readTrip(page);
  // Ten minutes before the cancellation, 14:50 in the example above, the flight still stands and a
  // bag can be added.
  await moveClock(new Date(cancelledAt - 10 * 60_000));
  await page.goto('/tabs/my-trips/trip/CANCLD?lastName=Ortega');
  await page.getByRole('button', { name: 'Add Bag' }).click();
  await page.getByRole('button', { name: /^Add 1st Bag/ }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Continue To Payment' }).click();
  await expect(page).toHaveURL(/\/payment/);

  // Moved only once the payment page is open, to one minute after the cancellation, or 15:01. Any
  // earlier, and the steps before it would meet the cancelled flight.
  await moveClock(new Date(cancelledAt + 60_000));
  await payByNewCard(page, 'Luis Ortega');
  await expect(page.getByText('Nothing was charged.')).toBeVisible();
  await expect(page).toHaveURL(/\/trip\/CANCLD/);
  await expect(page.getByText(/^We're sorry, flight Q3\d+ to \w{3} won't leave\./).first()).toBeVisible();
  // Compares the number of payments at the airline, which backs up the page's own claim that
  // nothing was charged.
  expect((await readTrip(page)).payments).toBe(payments);
});
