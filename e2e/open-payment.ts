import type { Locator, Page } from '@playwright/test';
import { salesFor, sellTrip } from '../tools/trouble-walk/trip.js';
import { expect } from './airline';
import { signIn } from './session';
import { readTotal } from './total-bar';

/** Opens a page of the booking flow with a trip that only needs to be paid. Noah has no stored card, Maya has some. */
export async function openSoldTrip(page: Page, airline: string, firstName: string, url: string, member = 'noah', inPoints = false) {
  const trip = await sellTrip(airline, firstName, 'Bennett', { inPoints });
  await page.addInitScript((kept) => {
    if (sessionStorage.length) return;
    for (const [key, value] of Object.entries(kept)) sessionStorage.setItem(key, JSON.stringify(value));
  }, trip);
  await page.goto(url);
  await signIn(page, member);
  return { sales: () => salesFor(airline, `${firstName} Bennett`) };
}

/** Returns the amount due in the page's bar, in cents. */
export async function readTotalDue(page: Page) {
  const total = page.locator('booking-mobile-payment-total-due-card app-price').filter({ visible: true });
  await expect(total).toHaveText(/^\$[\d,]+\.\d\d$/);
  return Math.round(Number((await total.textContent())!.replace(/[$,]/g, '')) * 100);
}

/** Opens the payment page in the same way, and returns the total that it shows, in cents. */
export async function openPayment(page: Page, airline: string, firstName: string) {
  const { sales } = await openSoldTrip(page, airline, firstName, '/tabs/booking/payment');
  return { said: await readTotalDue(page), sales };
}

interface Cardholder {
  name: string;
  number?: string;
  zip: string;
  city: string;
  state: string;
}

async function fillCard(form: Locator, { name, number = '4111 1111 1111 1111', zip, city, state }: Cardholder) {
  await form.getByLabel('Name on Card').fill(name);
  await form.getByLabel('Card Number').fill(number);
  await form.getByLabel('Expiration Date').fill('04/31');
  await form.getByLabel('CVV Code').fill('907');
  await form.getByLabel('Country').selectOption('US');
  await form.getByLabel('Address Line 1').fill('24 Harbor Street');
  await form.getByLabel('ZIP').fill(zip);
  await form.getByLabel('City').fill(city);
  await form.getByLabel('State').selectOption(state);
}

/** Opens the payment page with a hotel room for the trip. Returns the price of both, in dollars. */
export async function openPaymentWithRoom(page: Page, airline: string, firstName: string) {
  const { sales } = await openSoldTrip(page, airline, firstName, '/tabs/booking/hotels');
  await page.locator('shared-hotels-availability-card').filter({ hasText: 'The Juniper' }).getByRole('button').click();
  await page.getByRole('button', { name: 'Reserve Standard Room' }).click();
  await expect(page).toHaveURL('/tabs/booking/extras');
  await expect(page.getByRole('region', { name: 'Selected Hotel Reservation' })).toBeVisible();
  const { dollars } = await readTotal(page);
  await page.getByRole('button', { name: /^Continue to Checkout/ }).click();
  return { sales, price: dollars };
}

/** Chooses trip protection after `typeCard`. */
export const addProtection = (page: Page) => page.getByRole('radio', { name: /^Yes, add protection/ }).check();

/** Fills in a new card, and declines the insurance. */
export async function typeCard(page: Page, number?: string) {
  const form = page.getByRole('form', { name: 'payment info' });
  await fillCard(form, { name: 'Noah Bennett', number, zip: '02110', city: 'Boston', state: 'MA' });
  await page.getByRole('radio', { name: /^No, I will travel without/ }).check();
}

/** Pays for a change to a booked trip with a new card, also after another card was refused. */
export async function payByNewCard(page: Page, name: string, number?: string) {
  await page.locator('booking-mobile-payment-methods-card').filter({ visible: true }).getByRole('button').click();
  // After a refusal, the page's own button below the drawer also says "Credit Card".
  await page.locator('app-payment-methods').getByRole('button', { name: 'Credit Card' }).click();
  await fillCard(page.locator('app-payment-details'), { name, number, zip: '80202', city: 'Denver', state: 'CO' });
  await page.getByRole('button', { name: 'Apply Payment Method' }).click();
  await page.getByRole('button', { name: 'Pay Now' }).click();
}
