import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { openSoldTrip } from './open-payment';

const shown = (page: Page, selector: string) => page.locator(`${selector}:not(.ion-page-hidden)`);

/** Returns the only amount in the element as a number, whether in points or in dollars. */
const numberIn = (text: string) => Number(text.replace(/[^\d.]/g, ''));

test('a member upgrades a trip for points, and gets the money for a bag that the bundle includes', async ({ page, airline }) => {
  test.slow();
  await page.request.post('/flags/switches', { data: { 'bundle-points': true } });
  const { sales } = await openSoldTrip(page, airline, 'Gigi', '/tabs/booking/payment', 'elena', true);
  await expect(page.locator('app-total-due')).toBeVisible();
  await page.goto('/tabs/booking/bags');
  const bags = shown(page, 'app-bags');
  await bags.locator('shared-baggage-card').nth(1).getByRole('button', { name: 'Increase' }).click();
  await expect(bags).toContainText('Checked Bags: 1');
  await bags.getByRole('button', { name: 'Continue', exact: true }).click();
  await shown(page, 'app-passengers').getByRole('button', { name: 'Continue', exact: true }).click();
  await page.getByRole('button', { name: /^Continue to Checkout/ }).click();
  await page.getByLabel('CVV Code').fill('907');
  await page.getByRole('radio', { name: /^No, I will travel without/ }).check();
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page.getByText('YOUR BOOKING IS CONFIRMED')).toBeVisible();
  const [before] = await sales();

  await page.goto(`/tabs/my-trips/trip/${before!.locator}?lastName=Bennett`);
  await page.getByRole('button', { name: 'Upgrade to Qirer' }).click();
  const summary = page.locator('booking-mobile-fare-charge').filter({ visible: true });
  const morePoints = /\+\s*([\d,]+)\s*\$\s*0\s*\.00/;
  await expect(summary).toHaveText(morePoints);
  const points = numberIn(morePoints.exec((await summary.textContent())!)![1]!);
  await page.getByRole('button', { name: 'Continue To Payment' }).click();
  const total = page.locator('booking-mobile-payment-total-due-card');
  await expect(total.getByRole('heading')).toHaveText('Refund Total');
  const refund = numberIn(await total.locator('h2 + p').innerText());
  await page.getByRole('button', { name: 'Refund Payment' }).click();
  await expect(page.getByText('Your flight has been confirmed')).toBeVisible();

  expect(Math.min(points, refund)).toBeGreaterThan(0);
  const [after] = await sales();
  expect(after!.payments).toEqual([...before!.payments, points, -refund * 100]);
});
