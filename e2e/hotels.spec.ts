import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { coverEdges } from './cover-edges';
import { showNextMonth } from './next-month';
import { signIn } from './session';
import { openTrip } from './trip-in-hand';

const trouble = (page: Page, data: object) => page.request.post('/sandbox/trouble', { data });
const hotel = (page: Page, name: string) => page.locator('shared-hotels-availability-card').filter({ hasText: name });
const reservation = (page: Page) => page.getByRole('region', { name: 'Your Reservation' });

/** Signs in to enter the guest, and continues to the hotels at the destination. */
async function openHotels(page: Page) {
  await openTrip(page);
  await page.goto('/tabs/booking/passengers');
  await signIn(page);
  await expect(page.getByRole('heading', { name: 'Adult Guest' })).toBeVisible();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: /^View Hotels/ }).click();
  await expect(page).toHaveURL('/tabs/booking/hotels');
}

async function reserve(page: Page, name: string) {
  await hotel(page, name).getByRole('button').click();
  await page.getByRole('button', { name: 'Reserve Standard Room' }).click();
}

/** Selects the 3rd to the 6th of the calendar's next month. */
async function stayThreeNights(page: Page) {
  await page.getByRole('button', { name: /^Dates/ }).click();
  const dialog = page.getByRole('dialog');
  await showNextMonth(dialog);
  for (const day of ['3', '6'])
    await dialog
      .getByRole('button', { name: new RegExp(`\\b${day}, \\d{4}`) })
      .first()
      .click();
  await dialog.getByRole('button', { name: 'Done' }).click();
}

test('a traveller finds a hotel by neighborhood and amenities, and reserves a room whose price has just changed @desk', async ({
  page,
  isMobile,
}) => {
  await openHotels(page);
  const hotels = page.locator('shared-hotels-availability-card');
  await expect(hotels).toHaveCount(14);
  if (isMobile) {
    await coverEdges(page, { top: 47 });
    await page.getByRole('button', { name: 'Filters' }).click();
    const close = page.getByRole('dialog', { name: 'Filter By' }).getByRole('button', { name: 'Close filters' });
    await expect(close).toBeFocused();
    expect((await close.boundingBox())!.y, 'below the status bar').toBeGreaterThanOrEqual(47);
    await page.getByRole('button', { name: 'Location' }).click();
  }
  await page.getByRole('radio', { name: 'Airport, Las Vegas' }).check();
  await expect(hotels).toHaveCount(5);
  await expect(page.getByRole('status').filter({ hasText: 'Hotels found: 5' })).toHaveCount(1);
  if (isMobile) await page.getByRole('button', { name: 'Amenities' }).click();
  await page.getByRole('checkbox', { name: 'Gym' }).check();
  await expect(hotels).toHaveCount(3);
  if (isMobile) {
    await page.keyboard.press('Escape');
    await expect(page.getByRole('button', { name: 'Filters (2)' })).toBeFocused();
  }

  await reserve(page, 'The Rising Tide');
  const news = page.getByRole('dialog', { name: 'Your Room Price Has Changed' });
  const price = await news.getByText('New Price').locator('b').innerText();
  await news.getByRole('button', { name: 'Continue with new price' }).click();
  await expect(page).toHaveURL('/tabs/booking/extras');
  const total = Math.ceil(Number(price.replace(/[$,]/g, ''))).toLocaleString('en-US');
  await expect(page.getByRole('region', { name: 'Selected Hotel Reservation' })).toContainText(`$${total} total`);

  await page.goto('/tabs/booking/hotels');
  await expect(reservation(page)).toContainText(`$${total} total`);
  await reservation(page).getByRole('button', { name: 'Remove from Booking' }).click();
  await expect(reservation(page)).toBeHidden();

  await reserve(page, 'Last Key Lodge');
  await page
    .getByRole('dialog', { name: 'This Room is No Longer Available' })
    .getByRole('button', { name: 'Choose a different hotel' })
    .click();
  await expect(reservation(page)).toBeHidden();
  await expect(hotels.first()).toBeVisible();
});

test('a traveller learns that the hotel partner doesn’t answer, and tries again', async ({ page }) => {
  await trouble(page, { operation: 'availability', status: 503, times: 1 });
  await openHotels(page);
  await expect(page.getByText("We couldn't load the hotels. Please try again.")).toBeVisible();
  await expect(page.getByText('No Hotels Found')).toBeHidden();
  await page.getByRole('button', { name: 'Try Again' }).click();

  await trouble(page, { operation: 'price_check', status: 503 });
  await reserve(page, 'The Juniper');
  await expect(page.getByText("We couldn't check the price of your room. Please try again.")).toBeVisible();
  await expect(page).toHaveURL('/tabs/booking/hotels');
  await expect(reservation(page)).toContainText('The Juniper');
  await page.getByRole('button', { name: 'Continue to Extras' }).click();
  await expect(page).toHaveURL('/tabs/booking/extras');
});

test('a traveller gets a room for the nights searched last, whichever answer arrives first, and keeps it unless a new search is confirmed', async ({
  page,
}) => {
  await openHotels(page);
  await expect(hotel(page, 'The Juniper')).toBeVisible();
  await trouble(page, { operation: 'availability', reverse: 2 });
  await page.getByRole('button', { name: 'Search hotels' }).click();
  await stayThreeNights(page);
  await reserve(page, 'The Early Bird');
  await page.getByRole('dialog', { name: 'Great News' }).getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL('/tabs/booking/extras');
  await page.goto('/tabs/booking/hotels');
  await expect(reservation(page)).toContainText(/Check-in: \w+ 3 at 3 PM\s*Check-out: \w+ 6 at 11 AM/);

  const dates = page.getByRole('button', { name: /^Dates/ });
  const before = await dates.innerText();
  await page.getByRole('button', { name: /^Guests/ }).click();
  await page.getByRole('button', { name: 'Increase adults' }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  const warning = page.getByRole('dialog', { name: 'Starting a new search will remove your hotel' });
  // By key, because the button stands where the last one was, and the dialog ignores the second tap of a double tap.
  await warning.getByRole('button', { name: 'Cancel' }).press('Enter');
  await expect(page.getByRole('button', { name: 'Guests 1 Guest' })).toBeVisible();
  expect(await dates.innerText()).toBe(before);
  await expect(reservation(page)).toBeVisible();
});

test('a traveller who reserves a room for one trip doesn’t get it with the next', async ({ page }) => {
  await openHotels(page);
  await reserve(page, 'The Juniper');
  await expect(page).toHaveURL('/tabs/booking/extras');
  await openTrip(page, 'BOS');
  await page.goto('/tabs/booking/hotels');
  await expect(page.getByRole('search', { name: 'Hotels' })).toContainText('Boston');
  await expect(hotel(page, 'The Juniper')).toBeVisible();
  await expect(reservation(page)).toBeHidden();
});
