import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { readTotalDue } from './open-payment';
import { selectFlight } from './select-flight';
import { ask, signIn } from './session';

const shown = (page: Page, selector: string) => page.locator(`${selector}:not(.ion-page-hidden)`);

interface Booked {
  journeys: { designator: { departure: string } }[];
  breakdown: { balanceDue: number };
  payments: { amounts: { amount: number } }[];
}

/** Reads the trip from the airline, whatever the app shows. */
async function readBooking(page: Page, recordLocator: string, lastName: string) {
  const query = `query booking($request: Input_RetrieveBookingv2) { booking: bookingsv2(request: $request) {
    journeys { designator { departure } } breakdown { balanceDue } payments { amounts { amount } } } }`;
  const data = { operationName: 'booking', query, variables: { request: { recordLocator, lastName } } };
  const { booking } = await ask<{ booking: Booked }>(page, '/gateway/digital-api/external/api/v2/graph/bookingGet', data);
  return {
    days: booking.journeys.map(({ designator }) => designator.departure.slice(0, 10)),
    balance: booking.breakdown.balanceDue,
    paid: booking.payments.map(({ amounts }) => amounts.amount),
  };
}

/** Opens the search for new flights. `ways` says which flights to replace: 0 is the outbound one. */
async function beginChange(page: Page, member: string, trip: string, ways: readonly number[]) {
  await page.goto('/tabs/profile');
  await signIn(page, member);
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  await page.goto(`/tabs/my-trips/trip/${trip}`);
  await shown(page, 'app-manage-trip').getByRole('button', { name: 'Change Trip' }).first().click();
  const choice = shown(page, 'app-adjust-journey-flight-selector');
  for (const way of ways)
    await choice
      .getByRole('button', { name: /^Flight to/ })
      .nth(way)
      .click();
  await choice.getByRole('button', { name: 'Continue' }).click();
  // If the trip has a hotel, the app first explains that the hotel booking doesn't change.
  const goesOn = page.getByRole('button', { name: 'Continue with Changes' });
  const flights = shown(page, 'app-adjust-journey').getByText(/\d Available Result/);
  await expect(goesOn.or(flights).first()).toBeVisible();
  if (await goesOn.isVisible()) await goesOn.click();
  await expect(flights).toBeVisible();
}

/** Selects a day by its distance from the current one. */
async function chooseDay(page: Page, steps: number) {
  const days = shown(page, 'app-adjust-journey').getByRole('region', { name: 'flight dates' }).getByRole('listitem');
  await expect(days.filter({ hasText: 'Current' }).first()).toBeVisible();
  const texts = await days.allInnerTexts();
  const day = days.nth(texts.findIndex((text) => text.includes('Current')) + steps);
  await day.click();
  // The flights of the last day stay until the new ones are requested.
  await expect(day.locator('[aria-current=date]')).toBeVisible();
  await expect(shown(page, 'app-adjust-journey').getByText(/\d Available Result/)).toBeVisible();
}

test('a member moves one flight to another day and pays the stated total once', async ({ page }) => {
  test.slow();
  await beginChange(page, 'maya', 'AHEADX', [0]);
  const before = await readBooking(page, 'AHEADX', 'Kline');
  await chooseDay(page, 1);
  await selectFlight(page);
  const fares = page.locator('app-fare-families');
  await fares.getByRole('radio', { name: /Qirer/ }).check();
  await fares.getByRole('button', { name: 'Continue' }).click();

  const review = shown(page, 'booking-mobile-adjust-journey-summary');
  await expect(review.getByRole('heading', { name: 'New Flight' })).toBeVisible();
  // The selection survives a reload.
  await page.reload();
  await review.getByRole('button', { name: 'Continue' }).click();
  const seats = shown(page, 'app-seats');
  await seats
    .getByRole('checkbox', { name: /Extra Legroom/, checked: false, disabled: false })
    .first()
    .click();
  await seats.getByRole('button', { name: 'Continue to Bags' }).click();
  await shown(page, 'app-bags').getByRole('button', { name: 'Continue', exact: true }).click();
  await page.getByRole('button', { name: 'Continue to Checkout' }).click();
  await page.getByRole('button', { name: 'Continue To Payment' }).click();

  const due = (await readTotalDue(page)) / 100;
  await page.getByRole('button', { name: 'Select Payment Method' }).click();
  await page.getByRole('button', { name: 'Credit Card' }).click();
  // The member's stored card lacks only its security code.
  await page.getByLabel('CVV Code').fill('907');
  await page.getByRole('button', { name: 'Apply Payment Method' }).click();
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page.getByRole('heading', { name: 'Completed' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('region', { name: /^New flight to/ })).toHaveCount(1);
  const paid = page.locator('shared-confirmation-hero').getByText(/^Paid/).locator('..');
  expect((await paid.innerText()).replace(/\s/g, '')).toContain(`$${due.toFixed(2)}`);

  const after = await readBooking(page, 'AHEADX', 'Kline');
  expect(after).toMatchObject({ balance: 0, paid: [...before.paid, due] });
  expect(after.days[0]! > before.days[0]!).toBe(true);
  expect(after.days[1]).toBe(before.days[1]);
  await page.getByRole('button', { name: 'Go to My Trips' }).click();
  await expect(shown(page, 'app-manage-trip').getByRole('region', { name: /^Flight to/ })).toHaveCount(2);
});

test('a member exchanges both flights free of charge because of a storm', async ({ page }) => {
  test.slow();
  await beginChange(page, 'grace', 'STORMY', [0, 1]);
  const before = await readBooking(page, 'STORMY', 'Whitfield');
  const flights = shown(page, 'app-adjust-journey');
  await selectFlight(page);
  await expect(page.getByRole('heading', { name: 'Exchange Return' })).toBeVisible();
  // The previous page is hidden once the next one has slid in.
  await expect(flights).toHaveCount(1);
  await expect(flights.getByText(/\d Available Result/)).toBeVisible();
  await selectFlight(page);

  const review = shown(page, 'booking-mobile-adjust-journey-summary');
  await expect(review.getByRole('heading', { name: 'New Flight' })).toHaveCount(2);
  await expect(review.getByText('EXCHANGE', { exact: true })).toHaveCount(2);
  await review.getByRole('button', { name: /^(Continue|Confirm Change)$/ }).click();
  // Either the old seats are taken on the new flights, or the app has kept them and the change is complete.
  const lost = page.getByRole('button', { name: 'Select Seats' });
  const done = page.getByRole('heading', { name: 'Guest Extras are now on your updated reservation.' });
  await expect(lost.or(done).first()).toBeVisible();
  if (await lost.isVisible()) {
    await lost.click();
    await shown(page, 'app-seats').getByRole('button', { name: 'Checkout' }).click();
    await page.getByRole('button', { name: 'Continue With Random Seats' }).click();
    await page.getByRole('button', { name: 'Continue To Payment' }).click();
    await page
      .getByRole('button', { name: /^(Confirm Change|Get Flight Credit)$/ })
      .last()
      .click();
  }
  await expect(done).toBeVisible();
  const after = await readBooking(page, 'STORMY', 'Whitfield');
  expect(after).toMatchObject({ days: before.days, balance: 0 });
  expect(after.paid.slice(before.paid.length).every((amount) => amount <= 0)).toBe(true);
  // Going back doesn't start the finished change again.
  await page.goBack();
  await expect(shown(page, 'app-manage-trip').getByRole('region', { name: /^Flight to/ })).toHaveCount(2);
});

/** Reads the first guest's special services on the outbound flight, and counts the seats. */
async function readLuggage(page: Page) {
  const query = `query booking($request: Input_RetrieveBookingv2) { booking: bookingsv2(request: $request) {
    journeys { segments { passengerSegment { value { ssrs { ssrCode } seats { unitDesignator } } } } } } }`;
  const data = { operationName: 'booking', query, variables: { request: { recordLocator: 'LOADED', lastName: 'Whitfield' } } };
  interface Guest {
    value: { ssrs: { ssrCode: string }[]; seats: object[] };
  }
  type Reply = { booking: { journeys: { segments: { passengerSegment: Guest[] }[] }[] } };
  const { booking } = await ask<Reply>(page, '/gateway/digital-api/external/api/v2/graph/bookingGet', data);
  const { ssrs, seats } = booking.journeys[0]!.segments[0]!.passengerSegment[0]!.value;
  return { requests: ssrs.map(({ ssrCode }) => ssrCode).sort(), seats: seats.length };
}

test('a member moves a flight with a bag and a wheelchair to another day, and adds a seat and a second bag', async ({ page }) => {
  test.slow();
  await beginChange(page, 'grace', 'LOADED', [0]);
  expect(await readLuggage(page)).toEqual({ requests: ['CB1', 'COB', 'WCHS'], seats: 1 });
  const before = await readBooking(page, 'LOADED', 'Whitfield');
  await chooseDay(page, 1);
  await selectFlight(page);
  const fares = page.locator('app-fare-families');
  await fares.getByRole('radio', { name: /Qira/ }).check();
  await fares.getByRole('button', { name: 'Continue' }).click();
  await shown(page, 'booking-mobile-adjust-journey-summary').getByRole('button', { name: 'Continue' }).click();

  const seats = shown(page, 'app-seats');
  const lost = page.getByRole('button', { name: 'Select Seats' });
  await expect(lost.or(seats.getByRole('button', { name: 'Continue to Bags' })).first()).toBeVisible();
  if (await lost.isVisible()) await lost.click();
  await seats
    .getByRole('checkbox', { name: /Standard/, checked: false, disabled: false })
    .first()
    .click();
  await seats.getByRole('button', { name: 'Continue to Bags' }).click();
  await page.getByRole('button', { name: /^Add 2nd Bag/ }).click();
  await shown(page, 'app-bags').getByRole('button', { name: 'Continue', exact: true }).click();
  await page.getByRole('button', { name: 'Continue to Checkout' }).click();
  await expect(page.getByRole('heading', { name: 'OUTBOUND FLIGHT CHANGE' })).toBeVisible();
  await page.getByRole('button', { name: 'Continue To Payment' }).click();

  const due = (await readTotalDue(page)) / 100;
  await page.getByRole('button', { name: 'Select Payment Method' }).click();
  await page.getByRole('button', { name: 'Credit Card' }).click();
  const card = page.locator('app-payment-details');
  await card.getByLabel('Name on Card').fill('Grace Whitfield');
  await card.getByLabel('Card Number').fill('4111 1111 1111 1111');
  await card.getByLabel('Expiration Date').fill('04/31');
  await card.getByLabel('CVV Code').fill('907');
  await card.getByLabel('Country').selectOption('US');
  await card.getByLabel('Address Line 1').fill('24 Harbor Street');
  await card.getByLabel('ZIP').fill('98101');
  await card.getByLabel('City').fill('Seattle');
  await card.getByLabel('State').selectOption('WA');
  await page.getByRole('button', { name: 'Apply Payment Method' }).click();
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page.getByRole('heading', { name: 'Completed' })).toBeVisible();

  const after = await readBooking(page, 'LOADED', 'Whitfield');
  expect(after).toMatchObject({ balance: 0, paid: [...before.paid, due] });
  expect(after.days[0]! > before.days[0]!).toBe(true);
  expect(await readLuggage(page)).toEqual({ requests: ['CB1', 'CB2', 'COB', 'WCHS'], seats: 1 });
});
