/*
 * Buys a trip with a checked bag, upgrades its bundle for points, and compares the airline's
 * payments before and after. The expected amounts are read from the payment page, so the test
 * shows that the airline books what the member was told. The bag has to be bought first, since its
 * price is what the upgrade gives back.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { openSoldTrip, readTotalDue } from './open-payment';

/**
 * Leaves out the pages that Ionic keeps hidden in the document.
 */
const shown = (page: Page, selector: string) => page.locator(`${selector}:not(.ion-page-hidden)`);

test('a member upgrades a trip for points, and gets the money for a bag that the bundle includes', async ({ page, airline }) => {
  test.slow();
  await page.request.post('/flags/switches', { data: { 'bundle-points': true } });
  const { sales } = await openSoldTrip(page, airline, 'Gigi', '/tabs/booking/payment', 'elena', true);
  await readTotalDue(page);
  await page.goto('/tabs/booking/bags');
  const bags = shown(page, 'app-bags');
  await bags.locator('shared-baggage-card').nth(1).getByRole('button', { name: 'Increase' }).click();
  await expect(bags).toContainText('Checked Bags: 1');
  await bags.getByRole('button', { name: 'Continue', exact: true }).click();
  await shown(page, 'app-passengers').getByRole('button', { name: 'Continue', exact: true }).click();
  await page.getByRole('button', { name: /^Continue to Checkout/ }).click();
  await page.getByLabel('CVV Code').fill('907');
  await page.getByRole('radio', { name: /^No, I will travel without/ }).check();
  // The address is filled in by the app. Paying before that would send an incomplete form.
  await expect(page.getByLabel('Address Line 1')).not.toHaveValue('');
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page.getByText('YOUR BOOKING IS CONFIRMED')).toBeVisible();
  const [before] = await sales();

  await page.goto(`/tabs/my-trips/trip/${before!.locator}?lastName=Bennett`);
  await page.getByRole('button', { name: 'Upgrade to Qirer' }).click();
  await page.getByRole('button', { name: 'Continue To Payment' }).click();
  const total = page.locator('booking-mobile-payment-total-due-card').filter({ visible: true });
  await expect(total.getByRole('heading')).toHaveText(/^Total Due/);
  const [, money] = /Refund Total: \$([\d,]+\.\d\d)/.exec(await total.innerText())!;
  // Turns '1,045.50' into 104550 cents. Rounding is needed because 19.99 * 100 gives
  // 1998.9999999999998.
  const refund = Math.round(Number(money!.replaceAll(',', '')) * 100);
  const points = Number((await total.getByText(/^[\d,]+ pts$/).innerText()).replace(/\D/g, ''));
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page.getByText('Your flight has been confirmed')).toBeVisible();

  // If both were 0, the comparison below would hold without any points or refund.
  expect(Math.min(points, refund)).toBeGreaterThan(0);
  const [after] = await sales();
  // The earlier payments stay, followed by the points and then the refund as a negative number of
  // cents.
  expect(after!.payments).toEqual([...before!.payments, points, -refund]);
});
