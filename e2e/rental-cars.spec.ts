/*
 * Tests adding, paying for and removing a rental car while booking a flight. What the page shows
 * is compared with two records read from the server: the order, which holds the car, and the held
 * trip, whose balance is what the traveller owes. The car enters the order as soon as it is
 * selected, but its price enters the balance only once a driver is named, so the tests read the
 * balance before and after that step.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { showNextMonth } from './next-month';
import { ask, readHeldTrip, signIn } from './session';
import { readTotal } from './total-bar';
import { openTrip } from './trip-in-hand';

interface Order {
  totalNow: number;
  orderItemList: {
    providerConfirmationNumber: string | null;
    orderItemParticipantList: object[];
    orderItemLocationList: { usageDate: string }[];
  }[];
}

const readOrder = (page: Page) => ask<Order>(page, '/gateway/tc/external/api/tc/v1/order');
const readBalance = async (page: Page) =>
  (await readHeldTrip<{ breakdown: { balanceDue: number } }>(page, 'breakdown { balanceDue }')).breakdown.balanceDue;

const overview = (page: Page) => page.getByRole('complementary', { name: 'Booking Overview' });
/**
 * Gives no name, so it relies on the overview having a single button.
 */
const goOn = (page: Page) => overview(page).getByRole('button').click();

/**
 * Needs the trip before the page is opened. The heading at the end shows that the login has led
 * back to the extras.
 */
async function openExtras(page: Page, ...places: string[]) {
  await openTrip(page, ...places);
  await page.goto('/tabs/booking/extras');
  await signIn(page);
  await expect(page.getByRole('heading', { name: 'Fly With Your Pet' })).toBeVisible();
}

/** Fills in the driver's form, which opens by itself if no guest is known to be old enough. */
async function nameDriver(page: Page) {
  const driver = page.locator('ion-modal');
  // Waits for the form with its four empty required fields, which are the four filled in below.
  await expect(driver.getByText('This field is required')).toHaveCount(4);
  await driver.getByLabel('First Name').fill('Maya');
  await driver.getByLabel('Last Name').fill('Kline');
  // Month, day and year without separators: 04121990 is stored as 1990-04-12.
  await driver.getByLabel('Birthdate').pressSequentially('04121990');
  await driver.getByLabel('Email').fill('maya@tavro.example');
  await driver.getByRole('button', { name: 'Save' }).click();
  // The order is read only after the payment page has opened, since the driver might not be saved
  // before that.
  await expect(page).toHaveURL(/\/payment$/);
  const [car] = (await readOrder(page)).orderItemList;
  expect(car!.orderItemParticipantList).toMatchObject([{ firstName: 'Maya', birthDate: '1990-04-12', isPrimary: true }]);
}

test('a member adds a car after a failed try, names its driver, owes its price with the flight, and removes it again @desk', async ({
  page,
}) => {
  test.slow();
  await openExtras(page);
  // The price of the flights alone, against which all later balances are measured.
  const flights = await readBalance(page);
  const select = page.getByRole('button', { name: /^Select: / });

  await page.request.post('/sandbox/trouble', { data: { operation: 'v1/items/quote', status: 503 } });
  await select.first().click();
  await expect(page.getByText('An error occurred while adding your car. Please try again later.')).toBeVisible();
  // A failed quote must leave nothing behind in the order, or the next try would add a second car.
  expect((await readOrder(page)).orderItemList).toEqual([]);

  await select.nth(2).click();
  await expect(page.getByText('Your car rental has been added.')).toBeVisible();
  const { totalNow } = await readOrder(page);
  // Polls, because the bar may follow the order with a delay. Sums of decimals can be off by a
  // tiny fraction, so the amounts need to agree only to within half a cent.
  await expect.poll(async () => (await readTotal(page)).added).toBeCloseTo(totalNow);
  expect((await readTotal(page)).dollars).toBeCloseTo(flights + totalNow);

  await goOn(page);
  await nameDriver(page);
  // With flights for 200 and a car for 90.50, the balance is now 290.50 and the difference is the
  // car alone.
  expect((await readBalance(page)) - flights).toBeCloseTo(totalNow);

  await page.goBack();
  await page.getByRole('button', { name: 'Remove From Booking' }).first().click();
  await expect(page.getByText('Your rental car was removed.')).toBeVisible();
  await expect(overview(page)).toContainText('Extras Total $0');
  expect((await readOrder(page)).orderItemList).toEqual([]);
  await goOn(page);
  await expect(page).toHaveURL(/\/payment$/);
  // Removing the car must also take its price off the balance, not just out of the overview.
  expect(await readBalance(page)).toBeCloseTo(flights);
});

test('a member must name the driver of a car before paying, even when the browser’s Forward button leads to the payment @desk', async ({
  page,
}) => {
  test.slow();
  await openExtras(page);
  const flights = await readBalance(page);
  await goOn(page);
  await expect(page).toHaveURL(/\/payment$/);
  await page.goBack();
  await page
    .getByRole('button', { name: /^Select: / })
    .first()
    .click();
  await expect(page.getByText('Your car rental has been added.')).toBeVisible();
  // The payment page is still ahead in the browser's history from the first visit, so this gets
  // there without the overview's button. The app has to send the traveller back to the extras.
  await page.goForward();
  await expect(page).toHaveURL(/\/extras\?flow=quickEdit$/);
  // The car is already in the order, but without a driver it must not have changed what is owed.
  expect(await readBalance(page)).toBe(flights);
  await nameDriver(page);
  expect(await readBalance(page)).toBeGreaterThan(flights);
});

test.describe('on a device in Tokyo', () => {
  test.use({ timezoneId: 'Asia/Tokyo' });

  test('a traveller corrects dates for which there are no cars, and gets the car at its local time', async ({ page }) => {
    test.slow();
    await openExtras(page);
    // Picks a day of the next month, so the date lies ahead whenever the test runs. The patterns
    // find the number as a word of its own: / 20\b/ doesn't match "2030".
    const day = async (field: RegExp, name: RegExp) => {
      await page.getByRole('button', { name: field }).click();
      await showNextMonth(page.locator('ui-date-time-picker'));
      await page.getByRole('button', { name }).click();
      await page.getByLabel('Time', { exact: true }).selectOption('10:30 AM');
      await page.getByRole('button', { name: 'Done' }).click();
    };
    await page.getByRole('button', { name: /^\w{3}, \w{3} \d\d - / }).click();
    const search = page.getByRole('button', { name: 'See Availability' });
    // Moves the pick-up past the drop-off, which still has its old date, so the search must be
    // blocked until the second call corrects it.
    await day(/pick up date/, / 20\b/);
    await expect(search).toBeDisabled();
    await expect(page.getByText('Choose a drop-off that is after the pick-up.')).toBeVisible();
    await day(/drop off date/, / 23\b/);
    const refusal = { status: 400, json: { errors: [{ code: 'InvalidDates', message: 'The dates are not acceptable.' }] } };
    // Answers one search with the refusal. The second press of the same button reaches the sandbox
    // and finds cars.
    await page.route('**/v1/items/available', (route) => route.fulfill(refusal), { times: 1 });
    await search.click();

    await expect(page.getByText('No cars available. Adjust your details to view availability.')).toBeVisible();
    await search.click();
    await page
      .getByRole('button', { name: /^Select: / })
      .first()
      .click();
    await expect(page.getByText('Your car rental has been added.')).toBeVisible();
    await expect(page.getByText(/\/20\/\d\d, 10:30 AM/)).toBeVisible();
    const [car] = (await readOrder(page)).orderItemList;
    // Drops the year and month: "2030-05-20T10:30:00" becomes "20T10:30:00". The hour must be the
    // one chosen, not shifted by the device's time zone, and no offset may follow it.
    expect(car!.orderItemLocationList.map(({ usageDate }) => usageDate.slice(8))).toEqual(['20T10:30:00', '23T10:30:00']);
  });
});

test('a member who has paid for a car starts the next trip without one', async ({ page }) => {
  test.slow();
  await openTrip(page);
  await page.goto('/tabs/booking/passengers');
  await signIn(page);
  await expect(page.getByRole('combobox', { name: 'Selected Guest' })).toHaveText('Maya Kline');
  await page.getByRole('button', { name: 'Continue' }).click();
  const select = page.getByRole('button', { name: /^Select: / });
  await select.first().click();
  await expect(page.getByText('Your car rental has been added.')).toBeVisible();
  await goOn(page);
  await page.getByRole('radio', { name: 'No, I will travel without this insurance plan' }).check();
  await page.getByLabel('CVV Code').fill('123');
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page).toHaveURL(/\/success/);
  // A confirmation number in the order shows that the car was really booked with the payment.
  expect((await readOrder(page)).orderItemList).toMatchObject([{ providerConfirmationNumber: expect.any(String) }]);

  await openTrip(page);
  await page.goto('/tabs/booking/extras');
  await expect(select.first()).toBeEnabled();
  await expect(overview(page)).toContainText('Extras Total $0');
  // The paid car must not be carried over, or the next trip would begin with its price.
  expect((await readOrder(page)).orderItemList).toEqual([]);
});

test('a traveller sees nothing about rental cars where there are none', async ({ page }) => {
  // Listens before the page opens, because the search starts by itself. Without this wait, the
  // checks below would pass at once, before the app could know whether there are cars.
  const searched = page.waitForResponse('**/v1/items/available');
  await openExtras(page, 'KIN', 'MIA');
  await searched;
  await expect(page.getByRole('heading', { name: 'Rent a car? Easy.' })).toBeHidden();
  await expect(page.getByText('No cars available')).toBeHidden();
});
