import type { Page } from '@playwright/test';
import { salesFor, sellTrip } from '../tools/payment-walk/trip.js';
import { expect } from './airline';

/** A trip that is all but paid, on the payment page of a member without a stored card. */
export async function openPayment(page: Page, airline: string, firstName: string) {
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
