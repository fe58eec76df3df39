import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { ask, signIn } from './session';

const shown = (page: Page, selector: string) => page.locator(`${selector}:not(.ion-page-hidden)`);
const trip = (page: Page) => shown(page, 'app-manage-trip');

/** Adds up all amounts such as "$ 663 .05", in cents. */
const cents = (text: string) =>
  [...text.matchAll(/\$\s*([\d,]+)\s*\.(\d\d)/g)].reduce((sum, [, dollars, rest]) => sum + Number(dollars!.replace(',', '') + rest!), 0);

interface Booked {
  journeys: unknown[];
  breakdown: { balanceDue: number };
  payments: { amounts: { amount: number } }[];
}

/** Reads the trip from the airline, whatever the app shows. */
async function readBooking(page: Page) {
  const query = `query booking($request: Input_RetrieveBookingv2) { booking: bookingsv2(request: $request) {
    journeys { journeyKey } breakdown { balanceDue } payments { amounts { amount } } } }`;
  const data = { operationName: 'booking', query, variables: { request: { recordLocator: 'FAMILY', lastName: 'Sato' } } };
  const { booking } = await ask<{ booking: Booked }>(page, '/gateway/digital-api/external/api/v2/graph/bookingGet', data);
  const givenBack = booking.payments.map(({ amounts }) => Math.round(amounts.amount * 100)).filter((amount) => amount < 0);
  return {
    flights: booking.journeys.length,
    balance: booking.breakdown.balanceDue,
    givenBack: givenBack.reduce((sum, amount) => sum - amount, 0),
  };
}

test('a member cancels one flight and the rental car, then the rest, and gets back the amounts in the summaries', async ({ page }) => {
  test.slow();
  await page.goto('/tabs/profile');
  await signIn(page, 'hana');
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  await page.goto('/tabs/my-trips/trip/FAMILY?lastName=Sato');
  await trip(page).getByRole('button', { name: 'Cancel Flight' }).first().click();
  await page.getByRole('button', { name: 'Continue with Cancellation' }).click();

  const choice = shown(page, 'booking-mobile-cancel-flight-select');
  const summary = shown(page, 'app-summary');
  await expect(choice.getByText('1 FLIGHT SELECTED')).toBeVisible();
  await choice.getByRole('button', { name: 'Continue' }).click();
  await expect(summary.getByText('Rental Car')).toBeVisible();
  // Going back restores the flight, but not the car.
  await summary.getByRole('button', { name: 'Back' }).click();
  await expect(choice.getByText('1 FLIGHT SELECTED')).toBeVisible();
  await expect(choice.getByRole('button', { name: /Flight to/ })).toHaveCount(2);
  await choice.getByRole('button', { name: 'Continue' }).click();
  await expect(summary.getByText('Rental Car')).toBeVisible();
  const first = cents(await summary.locator('app-overview').innerText());
  // The airline refunds the price of the car to the card.
  const confirm = summary.getByRole('button', { name: 'Credit and Refund Payment' });
  await expect(confirm).toHaveAccessibleDescription(/^This cancels \w{3} to \w{3} on .+ for 3 guests\.$/);
  await confirm.click();

  const success = shown(page, 'booking-mobile-success');
  await expect(success.getByRole('heading', { name: 'Flight Credit Confirmed' })).toBeVisible();
  await expect(success.getByRole('region', { name: /^Canceled flight/ })).toHaveCount(1);
  expect(cents(await success.locator('app-given-back').innerText())).toBe(first);
  expect(await readBooking(page)).toEqual({ flights: 1, balance: 0, givenBack: first });

  await success.getByRole('button', { name: 'View Your Trip' }).click();
  await expect(trip(page).getByRole('region', { name: /^Flight to/ })).toHaveCount(1);
  await trip(page).getByRole('button', { name: 'Cancel Flight' }).click();
  const warning = page.getByRole('button', { name: /^Continue with/ });
  const sums = summary.getByRole('heading', { name: 'What you get back' });
  await expect(warning.or(sums).first()).toBeVisible();
  if (await warning.isVisible()) await warning.click();
  await expect(sums).toBeVisible();
  const rest = cents(await summary.locator('app-overview').innerText());
  await summary.getByRole('button', { name: 'Get Flight Credit' }).click();
  await expect(success.getByRole('heading', { name: 'Flight Credit Confirmed' })).toBeVisible();
  expect(cents(await success.locator('app-given-back').innerText())).toBe(rest);
  expect(await readBooking(page)).toEqual({ flights: 0, balance: 0, givenBack: first + rest });

  await expect(success.getByText('To change or cancel it, call the hotel support team')).toBeVisible();
  await success.getByRole('button', { name: 'View Your Hotel' }).click();
  await expect(trip(page).getByRole('button', { name: 'Make adjustments to booking' })).toBeVisible();
});

test('a member who reloads the summary when nothing is left to cancel sees the trip', async ({ page }) => {
  await page.goto('/login?returnUrl=/tabs/my-trips/trip/FAMILY');
  await signIn(page, 'hana');
  await trip(page).getByRole('button', { name: 'Cancel Flight' }).first().click();
  await page.getByRole('button', { name: 'Continue with Cancellation' }).click();
  await shown(page, 'booking-mobile-cancel-flight-select').getByRole('button', { name: 'Continue' }).click();
  await expect(shown(page, 'app-summary').getByText('Rental Car')).toBeVisible();
  // The session is empty, as it is just after a cancellation, but the app learns this only once the page is visible.
  // It asks more than once, and the first answer leads away from the page.
  let summary: Promise<void> | undefined;
  await page.route('**/bookingFromState', async (route) => {
    await (summary ??= shown(page, 'app-summary').waitFor());
    await route.fulfill({ json: { data: { booking: null } } });
  });
  await page.reload();
  await expect(
    trip(page)
      .getByRole('region', { name: /^Flight to/ })
      .first(),
  ).toBeVisible();
  await expect(page).toHaveURL(/trip\/FAMILY/);
  // The trip's page may have asked for the session's booking, too.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test('a guest who logs in on the summary sees that the airline owes a refund for the flight it has moved', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/MOVEDX?lastName=Sato');
  await trip(page).getByRole('button', { name: 'Cancel Flight' }).click();
  await page.getByRole('button', { name: 'Continue with Cancellation' }).click();
  await expect(shown(page, 'app-summary').getByRole('button', { name: 'Get Flight Credit' })).toBeEnabled();
  await shown(page, 'app-summary').getByRole('button', { name: 'Log In' }).click();
  await signIn(page, 'hana');
  await expect(trip(page).getByRole('button', { name: 'Refund or Rebook' })).toBeVisible();
});
