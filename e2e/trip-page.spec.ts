import type { Locator, Page } from '@playwright/test';
import { salesFor, sellTrip } from '../tools/trouble-walk/trip.js';
import { expect, test } from './airline';
import { typeCard } from './open-payment';
import { signIn } from './session';

const trip = (page: Page) => page.locator('app-manage-trip:not(.ion-page-hidden)');
const flight = (page: Page, n = 0) =>
  trip(page)
    .getByRole('region', { name: /^Flight to/ })
    .nth(n);

async function openTrips(page: Page) {
  await page.goto('/tabs/profile');
  await signIn(page, 'hana');
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  await page.getByRole('tab', { name: 'My Trips' }).click();
}

/** Opens a trip from the list, which names each one by its destination. */
async function openTrip(page: Page, name: RegExp, locator: string) {
  await page.getByRole('link', { name }).click();
  await expect(page).toHaveURL(new RegExp(`/trip/${locator}`));
  await expect(trip(page).getByRole('region', { name: 'Confirmation' })).toContainText(locator);
}

/** Presses a button that opens another page, goes back, and expects the same place. */
async function leadsTo(page: Page, way: Locator, path: RegExp, heading: RegExp) {
  const from = page.url();
  await way.click();
  await expect(page).toHaveURL(path);
  await expect(page.getByRole('heading', { level: 1, name: heading })).toBeVisible();
  await page.goBack();
  // The app asks before it discards changes to a trip.
  if (path.source.includes('modify')) await page.getByRole('button', { name: 'Exit and Discard' }).click();
  await expect(page).toHaveURL(from);
  await expect(way).toBeInViewport();
}

const back = (page: Page) => trip(page).getByRole('button', { name: 'Back' }).click();

test('a member opens one trip after another, follows each of its buttons, and goes back @desk', async ({ page }) => {
  test.slow();
  await openTrips(page);

  await openTrip(page, /^Miami/, 'FAMILY');
  const hana = flight(page, 1).getByRole('group', { name: 'Hana Sato' });
  await leadsTo(
    page,
    flight(page).getByRole('button', { name: /Flight Status$/ }),
    /flight-status\/details\?.*origin=DEN/,
    /Flight Details/,
  );
  await hana.getByRole('button', { name: 'Hana Sato', exact: true }).click();
  await leadsTo(page, hana.getByRole('button', { name: 'Add Seat' }), /modify\/seats/, /Select Seats/);
  await leadsTo(page, hana.getByRole('button', { name: 'Edit Bag' }), /modify\/bags/, /Bags/);
  await trip(page).getByRole('button', { name: 'Hotel', exact: true }).click();
  await expect(trip(page)).toContainText('Hotel Confirmation ID');
  await trip(page).getByRole('button', { name: 'Car Rental', exact: true }).click();
  await expect(trip(page)).toContainText('Toyota Corolla or similar');
  await back(page);

  await openTrip(page, /Delayed/, 'TARDYX');
  await expect(flight(page)).toContainText('Delayed:');
  await back(page);

  await openTrip(page, /Canceled/, 'GROUND');
  await expect(flight(page)).toContainText('Canceled');
  await back(page);

  await openTrip(page, /^Austin/, 'SHARED');
  await expect(flight(page, 1)).toContainText('Flight to DEN');
  // For another airline's flight, the app has neither status nor receipt.
  await expect(flight(page, 1).getByRole('button', { name: /Flight Status$/ })).toHaveCount(0);
  await expect(trip(page).getByRole('button', { name: 'Print Receipt' })).toHaveCount(0);
  await back(page);

  await openTrip(page, /^Phoenix/, 'MOVEDX');
  await expect(flight(page)).toContainText('Schedule Change:');
  await back(page);

  await page.getByRole('button', { name: 'Past Trips' }).click();
  await openTrip(page, /Seattle/, 'BEENTO');
  await expect(flight(page)).toContainText('Past flights cannot be changed or canceled.');
});

test('a family with a rental car prints its receipt on one page', async ({ page, context }) => {
  await page.addInitScript(() => {
    const create = URL.createObjectURL.bind(URL);
    URL.createObjectURL = (blob: Blob) => {
      if (blob.type === 'text/html') void blob.text().then((html) => Object.assign(window, { printed: html }));
      return create(blob);
    };
  });
  await page.goto('/tabs/my-trips/trip/FAMILY?lastName=Sato');
  await trip(page).getByRole('button', { name: 'Print Receipt' }).click();
  const printed = await page.waitForFunction(() => (window as { printed?: string }).printed);
  const paper = await context.newPage();
  await paper.setContent((await printed.jsonValue())!);
  await expect(paper.getByText('Booking Receipt')).toBeVisible();
  const pages = (await paper.pdf({ format: 'Letter' })).toString('latin1').match(/\/Type\s*\/Page\b/g);
  expect(pages).toHaveLength(1);
});

test('a member pays the outstanding balance of a trip on its page, once', async ({ page, airline }, { project }) => {
  test.slow();
  page.setDefaultTimeout(30_000);
  const firstName = `Half${project.name}`;
  const kept = await sellTrip(airline, firstName, 'Short');
  await page.addInitScript((entries) => {
    if (!sessionStorage.length) for (const [key, value] of Object.entries(entries)) sessionStorage.setItem(key, JSON.stringify(value));
  }, kept);
  await page.goto('/tabs/booking/payment');
  await signIn(page, 'noah');
  await typeCard(page);
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page.getByText('Your trip is booked, but not fully paid for.')).toBeVisible();
  const readSales = () => salesFor(airline, `${firstName} Short`) as Promise<{ locator: string; price: number; taken: number }[]>;
  const [sale] = await readSales();
  expect(sale!.taken).toBeLessThan(sale!.price);
  const address = `/tabs/my-trips/trip/${sale!.locator}?lastName=Short`;

  await page.goto(address);
  await flight(page).getByRole('button', { name: 'Pay Now' }).click();
  await expect(page).toHaveURL(/modify\/summary.*showExistingCharges=true/);
  await page.getByRole('button', { name: /^Continue/ }).click();
  await expect(page).toHaveURL(/modify\/payment/);
  await page.getByRole('button', { name: 'Select Payment Method' }).click();
  await page.getByRole('button', { name: 'Google Pay' }).click();
  await page.getByRole('button', { name: 'Book with Google Pay' }).click();
  await page.getByRole('dialog', { name: 'Google Pay' }).getByRole('button', { name: 'Pay' }).click();
  await expect(page).toHaveURL(/modify\/success/);

  await page.goto(address);
  await expect(flight(page)).toBeVisible();
  await expect(trip(page).getByRole('button', { name: 'Pay Now' })).toHaveCount(0);
  expect(await readSales()).toMatchObject([{ price: sale!.price, taken: sale!.price }]);
});

test('toasts appear above the tabs and leave the title and Back free', async ({ page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.goto('/tabs/my-trips/trip/AHEADX?lastName=Kline');
  await page.getByRole('button', { name: /copy/i }).click();
  const toast = page.locator('shared-notification-toast');
  await expect(toast).toContainText('Reservation confirmation code copied');
  const tabs = (await page.locator('ion-tab-bar').boundingBox())!;
  await expect(async () => {
    const box = (await toast.boundingBox())!;
    expect(box.y + box.height).toBeLessThan(tabs.y);
    expect(box.y).toBeGreaterThan(tabs.y - 120);
  }).toPass();
});
