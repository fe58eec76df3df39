import type { Page } from '@playwright/test';
import { salesFor, sellTrip } from '../tools/payment-walk/trip.js';
import { expect, test } from './airline';

/** A trip that is all but paid, on the payment page of a member without a stored card. */
async function openPayment(page: Page, airline: string, firstName: string) {
  const trip = await sellTrip(airline, firstName, 'Bennett');
  await page.addInitScript((kept) => {
    if (sessionStorage.length) return;
    for (const [key, value] of Object.entries(kept)) sessionStorage.setItem(key, JSON.stringify(value));
  }, trip);
  await page.goto('/tabs/booking/payment');
  await page.getByLabel('Email Address').fill('noah@tavro.example');
  await page.getByLabel('Password').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue' }).click();
  const total = page.locator('app-total-due').getByText(/^\$[\d,.]+$/);
  await expect(total).toBeVisible();
  return {
    said: Math.round(Number((await total.innerText()).replace(/[$,]/g, '')) * 100),
    sales: () => salesFor(airline, `${firstName} Bennett`),
  };
}

async function typeCard(page: Page, number: string) {
  const form = page.getByRole('form', { name: 'payment info' });
  await form.getByLabel('Name on Card').fill('Noah Bennett');
  await form.getByLabel('Card Number').fill(number);
  await form.getByLabel('Expiration Date').fill('04/31');
  await form.getByLabel('CVV Code').fill('907');
  await form.getByLabel('Country').selectOption('US');
  await form.getByLabel('Address Line 1').fill('24 Harbor Street');
  await form.getByLabel('ZIP').fill('02110');
  await form.getByLabel('City').fill('Boston');
  await form.getByLabel('State').selectOption('MA');
}

const pay = (page: Page) => page.getByRole('button', { name: 'Pay Now' });

test('a declined card is told once, keeps what was typed, and another one pays what Pay says @desk', async ({ page, airline }, {
  project,
}) => {
  const { said, sales } = await openPayment(page, airline, `Declined${project.name}`);
  await typeCard(page, '4000 0000 0000 0002');
  await pay(page).click();
  await expect(page.getByRole('alert').getByText('Looks like your payment didn’t go through.')).toHaveCount(1);
  await expect(page.getByLabel('Address Line 1')).toHaveValue('24 Harbor Street');
  await expect(page.getByLabel('CVV Code')).toHaveValue('');
  expect(await sales()).toEqual([]);

  await page.getByLabel('Card Number').fill('4111 1111 1111 1111');
  await page.getByLabel('CVV Code').fill('907');
  await pay(page).dblclick();
  await expect(page).toHaveURL(/\/success/);
  expect(await sales()).toMatchObject([{ taken: said, price: said }]);
});

test('a trip is paid once though the page is loaded anew while the airline is at work', async ({ page, airline }) => {
  const { said, sales } = await openPayment(page, airline, 'Reload');
  await typeCard(page, '4111 1111 1111 1111');
  await page.request.post('/sandbox/trouble', { data: { operation: 'bookingStatus', late: 5000, times: 2 } });
  await pay(page).click();
  await expect.poll(async () => (await sales()).length).toBe(1);
  await page.reload();
  await expect(page).toHaveURL(/\/success/);
  expect(await sales()).toMatchObject([{ taken: said }]);
  const kept = await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }));
  expect(kept).not.toMatch(/4111|"907"|pendingCommit/);
});
