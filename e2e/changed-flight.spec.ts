import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { rest } from './axe';
import { signIn } from './session';

// These tests answer a dialog that has just opened by key. A second click at the same place would count as a double tap, which the dialog
// ignores.

const trip = (page: Page) => page.locator('app-manage-trip:not(.ion-page-hidden)');
const options = (page: Page) => page.getByRole('list', { name: 'resolution options' });

/** Reads the price of a trip and the amount paid for it from the airline's records. */
async function recordOf(page: Page, name: string) {
  const bookings = (await (await page.request.get('/sandbox/bookings')).json()) as { locator: string; price: number; taken: number }[];
  return bookings.find(({ locator }) => locator === name);
}

async function openOptions(page: Page, name: RegExp, locator: string) {
  await page.getByRole('link', { name }).filter({ visible: true }).click();
  await expect(page).toHaveURL(new RegExp(`/trip/${locator}`));
  await trip(page).getByRole('button', { name: 'Refund or Rebook' }).click();
  await expect(options(page)).toBeVisible();
  // While the dialog slides in, a press would count as the second half of a double tap.
  await rest(page);
}

test('a member accepts the new times of one trip, and gets a refund for a cancelled one @desk', async ({ page }) => {
  test.slow();
  await page.goto('/tabs/profile');
  await signIn(page, 'hana');
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  await page.getByRole('tab', { name: 'My Trips' }).click();

  await openOptions(page, /Flight Changed/, 'MOVEDX');
  await options(page).getByRole('button', { name: 'Acknowledge' }).click();
  await page.getByRole('button', { name: 'No, Go Back' }).press('Enter');
  await options(page).getByRole('button', { name: 'Acknowledge' }).click();
  await page.getByRole('button', { name: "Yes, I'm Sure" }).press('Enter');
  await expect(page.getByText("You've accepted schedule changes for your booking #MOVEDX")).toBeVisible();
  await expect(trip(page).getByRole('region', { name: 'Flight to PHX' })).toBeVisible();
  await expect(trip(page).getByRole('button', { name: 'Refund or Rebook' })).toBeHidden();
  expect((await recordOf(page, 'MOVEDX'))!.price).toBeGreaterThan(0);
  await trip(page).getByRole('button', { name: 'Back' }).click();

  const before = (await recordOf(page, 'GROUND'))!;
  const price = `$${before.taken / 100}.00`;
  await openOptions(page, /Flight Canceled/, 'GROUND');
  await options(page).getByRole('button', { name: 'Refund my flight' }).click();
  await expect(page.getByText('1 FLIGHT SELECTED')).toBeVisible();
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await page.getByRole('button', { name: 'Refund Original Payment' }).click();
  await expect(page.getByRole('dialog')).toContainText(price);
  await page.request.post('/sandbox/trouble', { data: { operation: 'selfResolveIropedFlight', late: 3000 } });
  await page.getByRole('button', { name: 'Confirm Refund' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  // While the refund is being made, Back doesn't hide its outcome.
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Booking Refund Confirmed' })).toBeVisible();
  await expect(page.getByText(price).last()).toBeVisible();
  expect(before.taken).toBeGreaterThan(0);
  expect(await recordOf(page, 'GROUND')).toMatchObject({ price: 0, taken: 0 });

  await page.goBack();
  await expect(page).toHaveURL('/tabs/my-trips');
  await expect(page.getByRole('link', { name: /Flight Canceled/ })).toBeHidden();
});

test('a flight that gets a new time behind a question is neither accepted nor refunded until the member has seen it', async ({ page }) => {
  test.slow();
  const postpone = () => page.request.post('/sandbox/new-time', { data: { recordLocator: 'MOVEDX', minutes: 600 } });
  const news = page.getByText('Your trip has changed in the meantime. Please look at it again.');
  const confirmRefund = async () => {
    await options(page).getByRole('button', { name: 'Refund my flight' }).press('Enter');
    await page.getByRole('button', { name: 'Continue', exact: true }).click();
    await page.getByRole('button', { name: 'Refund Original Payment' }).click();
  };
  await page.goto('/tabs/profile');
  await signIn(page, 'hana');
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  const before = (await recordOf(page, 'MOVEDX'))!;
  await page.getByRole('tab', { name: 'My Trips' }).click();

  await openOptions(page, /Flight Changed/, 'MOVEDX');
  await options(page).getByRole('button', { name: 'Acknowledge' }).click();
  await postpone();
  await page.getByRole('button', { name: "Yes, I'm Sure" }).press('Enter');
  await expect(news).toBeVisible();

  const choose = trip(page).getByRole('button', { name: 'Refund or Rebook' });
  await choose.click();
  await confirmRefund();
  await postpone();
  await page.getByRole('button', { name: 'Confirm Refund' }).click();
  await expect(news).toBeVisible();
  await expect(page).toHaveURL(/\/trip\/MOVEDX/);
  expect(await recordOf(page, 'MOVEDX')).toMatchObject({ price: before.price, taken: before.taken });

  await choose.click();
  await confirmRefund();
  await page.getByRole('button', { name: 'Confirm Refund' }).click();
  await expect(page.getByRole('heading', { name: 'Booking Refund Confirmed' })).toBeVisible();
  expect(await recordOf(page, 'MOVEDX')).toMatchObject({ price: 0, taken: 0 });
});

test('a member accepts a flight on another day, chooses another rental car for it, and gets back the difference', async ({ page }) => {
  test.slow();
  await page.goto('/tabs/profile');
  await signIn(page, 'nora');
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  const before = (await recordOf(page, 'NEWDAY'))!;
  await page.goto('/tabs/my-trips/trip/NEWDAY?lastName=Lindqvist');
  await trip(page).getByRole('button', { name: 'Refund or Rebook' }).first().click();
  await options(page).getByRole('button', { name: 'Acknowledge' }).click();
  await expect(page.getByRole('dialog')).toContainText('will also cancel your car rental');
  await page.getByRole('button', { name: "Yes, I'm Sure" }).press('Enter');

  await page
    .getByRole('button', { name: /^Select: / })
    .first()
    .click();
  await expect(page.getByText('Your car rental has been added.')).toBeVisible();
  await page.getByRole('button', { name: /^Continue to Checkout/ }).click();
  const summary = page.locator('booking-mobile-acknowledge-change-summary:not(.ion-page-hidden)');
  await expect(summary.getByText('DEN', { exact: false }).first()).toBeVisible();
  await expect(summary.getByText('View 2 Edited Extras')).toBeVisible();
  const [, dollars, rest] = /\$\s*([\d,]+)\s*\.(\d\d)\s*refund/.exec(await summary.locator('app-overview').innerText())!;
  const refund = Number(dollars!.replace(',', '') + rest!);
  await summary.getByRole('button', { name: 'Continue To Payment' }).click();
  await page.getByRole('button', { name: 'Refund Payment' }).click();

  await expect(page.getByText("You've accepted schedule changes for your booking #NEWDAY")).toBeVisible();
  await expect(page).toHaveURL(/acknowledge-changes\/success/);
  const paid = before.taken - refund;
  expect(await recordOf(page, 'NEWDAY')).toMatchObject({ price: paid, taken: paid });
  await page.getByRole('button', { name: 'View Booking' }).click();
  await expect(trip(page).getByRole('region', { name: 'Flight to SAN' })).toBeVisible();
  await expect(trip(page).getByRole('button', { name: 'Refund or Rebook' })).toHaveCount(0);
});

test('a member exchanges a moved flight for a credit, and gets back the price of the rental car on the card', async ({ page }) => {
  test.slow();
  await page.goto('/tabs/profile');
  await signIn(page, 'nora');
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  const before = (await recordOf(page, 'CREDIT'))!;
  await page.goto('/tabs/my-trips/trip/CREDIT?lastName=Lindqvist');
  await trip(page).getByRole('button', { name: 'Refund or Rebook' }).first().click();
  await options(page).getByRole('button', { name: 'Credit my flight' }).press('Enter');
  await expect(page.getByText('1 FLIGHT SELECTED')).toBeVisible();
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await page.getByRole('button', { name: 'Continue with Changes' }).press('Enter');
  await page.getByRole('button', { name: 'Credit and Refund Payment' }).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog).toContainText('Rental car');
  const told = [...(await dialog.innerText()).matchAll(/\$([\d,]+)\.(\d\d)/g)].map(([, dollars, rest]) =>
    Number(dollars!.replace(',', '') + rest!),
  );
  expect(told).toHaveLength(2);
  await dialog.getByRole('button', { name: 'Confirm Credit' }).click();
  await expect(page.getByRole('heading', { name: 'Booking Credited' })).toBeVisible();
  const left = before.taken - told[0]! - told[1]!;
  expect(await recordOf(page, 'CREDIT')).toMatchObject({ price: left, taken: left });
  await page.getByRole('button', { name: 'View Your Trip' }).click();
  await expect(trip(page).getByRole('region', { name: /^Flight to/ })).toHaveCount(1);
});
