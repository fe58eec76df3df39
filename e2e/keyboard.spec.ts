import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { rest } from './axe';
import { ByKeyboard } from './by-keyboard';
import { waitForPrices } from './select-flight';
import { passOverChangedFlights } from './session';

// Shorter animations save time.
test.use({ contextOptions: { reducedMotion: 'reduce' } });
test.beforeEach(() => test.slow());

const button = (page: Page, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .filter({ visible: true })
    .first();

async function logIn(keys: ByKeyboard, page: Page, member: string) {
  await keys.type(page.getByLabel('Email Address'), `${member}@tavro.example`);
  await keys.type(page.getByLabel(/^Password/), 'BlueSky-7');
  await page.keyboard.press('Enter');
}

/** Selects a seat. The seat map is a single tab stop, and the arrow keys move from seat to seat. */
async function takeSeat(keys: ByKeyboard, page: Page) {
  const seats = page.locator('app-seats').getByRole('checkbox', { disabled: false });
  await keys.press(seats.first(), 'ArrowDown');
  await page.keyboard.press('Enter');
  await expect(seats.and(page.locator(':focus'))).toBeChecked();
}

test('a traveller books a flight by keyboard alone, from the search to the confirmation @desk', async ({ page }) => {
  const keys = new ByKeyboard(page);
  await page.goto('/tabs/booking');
  await keys.arriveAt(/Flights Await/);
  await keys.press(page.getByRole('tab', { name: 'Roundtrip' }), 'ArrowRight');
  await expect(page.getByRole('tab', { name: 'One Way', selected: true })).toBeFocused();
  for (const [end, city] of Object.entries({ origin: 'Denver', destination: 'Las Vegas' })) {
    await keys.type(page.getByRole('combobox', { name: `Select ${end} airport` }), city);
    await expect(page.getByRole('option')).toHaveCount(1);
    await page.keyboard.press('Enter');
  }
  await keys.press(button(page, /^Depart/));
  await keys.reach(page.getByRole('grid').locator('[tabindex="0"]').first());
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowDown', 'Enter']) await page.keyboard.press(key);
  // On a phone, the calendar covers the form until the traveller presses Done. On a desktop, it closes by itself.
  if (page.viewportSize()!.width < 1000) await keys.press(button(page, 'Done'));
  await expect(button(page, /^Depart/)).toBeFocused();
  await keys.press(button(page, 'Search flights'));

  await keys.arriveAt('Select Your Outbound Flight');
  await waitForPrices(page);
  await keys.press(button(page, /^Select Flight/));
  await keys.arriveAt('Select Flight Option');
  await keys.press(page.getByRole('radio').first(), 'ArrowDown');
  await keys.press(button(page, 'Continue'));
  await keys.meetDialog();
  await keys.press(button(page, 'Continue with Qira'));

  await keys.arriveAt(/Seat/);
  await takeSeat(keys, page);
  await keys.press(button(page, 'Continue to Bags'));
  await keys.arriveAt('Add Bags');
  await keys.press(button(page, 'Continue'));
  await keys.meetDialog('Login To Continue');
  await keys.press(button(page, 'Login'));
  await logIn(keys, page, 'noah');
  await keys.arriveAt(/Guest Info/);
  await keys.press(button(page, 'Continue'));
  await keys.arriveAt('Add Extras');
  await keys.press(button(page, /^Continue to Checkout/));

  await keys.arriveAt('Just one more step!');
  await keys.press(page.getByRole('radio', { name: /^Yes, add protection/ }), 'ArrowDown');
  await expect(page.getByRole('radio', { name: /^No, I will travel without/, checked: true })).toBeFocused();
  const form = page.getByRole('form', { name: 'payment info' });
  for (const [label, text] of Object.entries({
    'Name on Card': 'Noah Bennett',
    'Card Number': '4111111111111111',
    'Expiration Date': '0431',
    'CVV Code': '907',
    Country: 'United States',
    'Address Line 1': '24 Harbor Street',
    ZIP: '02110',
    City: 'Boston',
    State: 'Massachusetts',
  }))
    await keys.type(form.getByLabel(label), text);
  await keys.press(button(page, 'Pay Now'));
  await expect(page).toHaveURL(/\/success/);
  await keys.arriveAt(/Done!$/);
  expect(keys.faults).toEqual([]);
});

test('a member moves a flight to another day and pays for it by keyboard alone @desk', async ({ page }) => {
  const keys = new ByKeyboard(page);
  await passOverChangedFlights(page);
  await page.goto('/login?returnUrl=/tabs/my-trips/trip/AHEADX');
  await logIn(keys, page, 'maya');
  await expect(button(page, /^Change Trip/)).toBeVisible();
  // The trip's page slides in after the login.
  await rest(page);
  await keys.press(button(page, /^Change Trip/));
  await keys.press(
    page
      .locator('app-adjust-journey-flight-selector')
      .getByRole('button', { name: /^Flight to/ })
      .first(),
  );
  await keys.press(button(page, 'Continue'));
  await keys.meetDialog('What about your hotel booking?');
  await keys.press(button(page, 'Continue with Changes'));

  await keys.arriveAt('Select Alternative Outbound Flight');
  await keys.press(button(page, /^Current Outbound/), 'ArrowRight');
  await page.keyboard.press('Enter');
  await waitForPrices(page);
  await keys.press(button(page, /^Select Flight/));
  await keys.meetDialog();
  const fares = page.locator('app-fare-families');
  await keys.press(fares.getByRole('radio').first(), 'ArrowDown');
  await keys.press(fares.getByRole('button', { name: 'Continue' }));
  await keys.arriveAt('Continue with Flight Change');
  await keys.press(button(page, 'Continue'));

  await keys.arriveAt(/Seat/);
  await takeSeat(keys, page);
  await keys.press(button(page, 'Continue to Bags'));
  await keys.arriveAt(/Bags/);
  await keys.press(button(page, 'Continue'));
  await keys.arriveAt(/Extras/);
  await keys.press(button(page, /^Continue to Checkout/));
  await expect(page).toHaveURL(/summary/);
  await rest(page);
  await keys.press(button(page, 'Continue To Payment'));

  await keys.arriveAt('Just one more step!');
  await keys.press(button(page, 'Select Payment Method'));
  await keys.meetDialog();
  await keys.press(button(page, 'Credit Card'));
  // The form slides in from below.
  await expect(page.getByLabel('CVV Code')).toBeInViewport({ ratio: 1 });
  await keys.meetDialog();
  // The member's stored card lacks only its security code.
  await keys.type(page.getByLabel('CVV Code'), '907');
  await keys.press(button(page, 'Apply Payment Method'));
  // The dialog slides out and returns the focus.
  await expect(button(page, /^selected credit card type/)).toBeFocused();
  await keys.press(button(page, 'Pay Now'));
  await expect(page.getByRole('heading', { name: 'Completed' })).toBeVisible();
  expect(keys.faults).toEqual([]);
});

test('a traveller checks in by keyboard alone, from the confirmation number to the boarding pass @desk', async ({ page }) => {
  const keys = new ByKeyboard(page);
  await page.goto('/tabs/check-in/search');
  await keys.press(button(page, 'Check in without an account'));
  await keys.type(page.getByLabel('Legal Last Name'), 'Kline');
  await keys.type(page.getByLabel('Confirmation Number'), 'checkn');
  await page.keyboard.press('Enter');
  await keys.arriveAt('Guest Information');
  await keys.press(button(page, 'Continue'));
  await keys.arriveAt('Hazardous Materials');
  await keys.press(button(page, 'Acknowledge'));
  await keys.arriveAt(/Seat/);
  await keys.press(button(page, 'Continue to Bags'));
  await keys.arriveAt(/Bags/);
  await keys.press(button(page, 'Continue'));
  await keys.meetDialog();
  await keys.press(page.getByRole('checkbox', { name: /I acknowledge/ }), 'Space');
  await keys.press(button(page, 'Continue Without Bags'));
  await keys.arriveAt('Boarding Pass');
  await expect(page.getByRole('article', { name: 'Boarding pass of Maya Kline' }).first()).toBeVisible();
  expect(keys.faults).toEqual([]);
});
