/*
 * Chooses, corrects and pays for bags, before a trip is bought and after, and compares what the
 * pages show with what the airline holds. `readBooking` is the airline's side: one text of bag
 * codes for each guest on each flight, and the balance due. The tests after the first use trips
 * that already exist, and follow the way between the bags, the summary and the list of edited
 * bags. Their main concern is that each button leads to the flight that it was pressed for, also
 * after going back or reloading.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './airline';
import { payByNewCard } from './open-payment';
import { actAsPhone, pressPhoneBack } from './phone';
import { pressButton } from './press-button';
import { selectFlight } from './select-flight';
import { readHeldTrip, signIn } from './session';
import { readTotal } from './total-bar';

/**
 * These two types describe just the fields that `readBooking` asks for.
 */
interface Ssr {
  ssrCode: string;
}
interface BookedBags {
  breakdown: { balanceDue: number };
  journeys: { segments: { passengerSegment: { value: { ssrs: Ssr[] } }[] }[] }[];
}

const dayIn = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);
/**
 * Takes the last page that isn't hidden, which is the one on top while two pages are in the
 * document during a transition.
 */
const shown = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden)').last();

/** Buys return flights for two adults and a child. Only the outbound bundle includes bags. */
async function buyFlights(page: Page) {
  const passengers = JSON.stringify({
    types: [
      { type: 'ADT', count: 2 },
      { type: 'CHD', count: 1 },
    ],
  });
  // Both dates lie ahead, a week apart. The passengers are JSON within one parameter, which
  // `URLSearchParams` encodes.
  const query = new URLSearchParams({ origin: 'BOS', destination: 'DEN', beginDate: dayIn(40), endDate: dayIn(47), passengers });
  await page.goto(`/tabs/booking/availability/outbound?${query}`);
  const bundles = page.locator('booking-mobile-bundle-selection:not(.ion-page-hidden)');
  // The first round is for the outbound flight, the second for the return. The cheaper fare of the
  // second round asks to accept its restrictions, and the flow stops there until that is done.
  for (const [bundle, isUpgradeOffered] of [
    ['Qirer', false],
    ['No Flex Fare', true],
  ] as const) {
    await selectFlight(page, 1);
    await bundles.locator('label', { hasText: bundle }).first().click();
    await bundles.getByRole('button', { name: 'Continue' }).click();
    if (isUpgradeOffered) await page.getByRole('button', { name: 'Accept Restrictions' }).click();
  }
}

/** Reads the bag codes that the airline holds for each guest on each flight, and the balance due. */
async function readBooking(page: Page) {
  const fields = 'breakdown { balanceDue } journeys { segments { passengerSegment { value { ssrs { ssrCode } } } } }';
  const booking = await readHeldTrip<BookedBags>(page, fields);
  // Keeps 'COB' and 'CB' with one digit, and drops the codes of other services. Sorting makes the
  // result independent of the airline's order: 'CB2' and 'CB1' give 'CB1 CB2', and a guest without
  // bags gives an empty text.
  const bagsOf = (ssrs: Ssr[]) =>
    ssrs
      .map(({ ssrCode }) => ssrCode)
      .filter((code) => /^C(OB|B\d)$/.test(code))
      .sort()
      .join(' ');
  // The outer list has an entry for each flight, the inner one for each guest. The first segment
  // stands for the whole flight, also when there is a stop.
  const bags = booking.journeys.map(({ segments }) => segments[0]!.passengerSegment.map(({ value }) => bagsOf(value.ssrs)));
  return { bags, due: booking.breakdown.balanceDue };
}

/** Returns the price at the end of an element's text. */
const priceOf = async (element: Locator) => Number(/\$([\d,]+)\s*$/.exec(await element.innerText())![1]!.replace(',', ''));

test('a family chooses bags while signed out, logs in when asked, and gets the bags it was shown @desk', async ({ page }) => {
  test.slow();
  await buyFlights(page);
  await expect(page).toHaveURL('/tabs/booking/seats');
  await expect(page.getByRole('heading', { level: 1, name: 'Select Seats' })).toBeVisible();
  // Other tests cover the seats.
  await page.goto('/tabs/booking/bags');
  // The outbound bundle already brings bags and the flights already cost something, so the end of
  // the test is compared with this state and not with zero.
  const before = await readBooking(page);

  // The outbound fare includes a carry-on and a checked bag, which can't be removed.
  const cards = page.locator('shared-baggage-card');
  // The cards come in the order carry-on and checked for the outbound flight, then the same for
  // the return. The first one isn't needed.
  const [, checkedOut, carryOnBack, checkedBack] = [0, 1, 2, 3].map((place) => cards.nth(place));
  const wayBack = page.getByRole('region', { name: /^Return: Denver to Boston$/ });
  await expect(checkedOut!.getByText('1 included with your fare')).toBeVisible();
  await expect(checkedOut!.getByRole('button', { name: 'Decrease' })).toHaveAttribute('aria-disabled', 'true');

  // The child alone gets a checked bag, and only on the return flight.
  await checkedBack!.getByRole('switch', { name: 'Apply bag selection for all Guests' }).click();
  // With the switch off, each guest has a group of buttons, and a press counts for that guest
  // alone.
  await checkedBack!.getByRole('group', { name: 'Child Guest 3' }).getByRole('button', { name: 'Increase' }).click();
  await expect(wayBack.getByText('Checked Bags: 1')).toBeVisible();
  // The family adds a carry-on for everybody and changes its mind.
  await carryOnBack!.getByRole('button', { name: 'Increase' }).click();
  // The switch of the carry-on card is still on, so one press adds a bag for each of the three
  // guests.
  await expect(wayBack.getByText('Carry-on Bags: 3')).toBeVisible();
  await carryOnBack!.getByRole('button', { name: 'Decrease' }).click();

  const price = await priceOf(wayBack);
  expect(price).toBeGreaterThan(0);
  const overview = page.getByRole('complementary', { name: 'Overview' });
  await expect(overview).toContainText(`BAGS TOTAL +$${price}`);
  // Adding amounts with cents can leave a tiny difference, so the sum is compared to two decimals.
  expect((await readTotal(page)).dollars).toBeCloseTo(before.due + price);
  await overview.getByRole('button', { name: 'Continue' }).click();

  // The login is asked for after the bags are chosen, so the choice has to survive it.
  await page.getByRole('dialog', { name: 'Login To Continue' }).getByRole('button', { name: 'Login' }).click();
  await signIn(page);
  await expect(page).toHaveURL('/tabs/booking/passengers');
  await expect(shown(page).getByRole('heading', { level: 1 })).toBeVisible();

  const [out, back] = before.bags;
  // On the return flight, the third guest has gained one checked bag and the adults have what they
  // had. The balance has grown by exactly the price on screen.
  expect(await readBooking(page)).toEqual({ bags: [out, [back![0], back![1], 'CB1']], due: before.due + price });
  await shown(page).getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/tabs/booking/bags');
});

test('a member edits the bags of each flight from the summary, and every press counts for the flight on screen', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/modify/bags?flow=modifyBooking&recordLocator=AHEADX&lastName=Kline');
  await pressButton(page, 'Add 1st Bag - $50');
  await pressButton(page, 'Continue');
  await expect(page).toHaveURL(/\/summary/);
  // Fits both 'View 1 Edited Bag' and 'View 2 Edited Bags', and leaves out the same button on a
  // hidden page.
  const openList = () =>
    page
      .getByRole('button', { name: /^View \d+ Edited Bags?$/ })
      .filter({ visible: true })
      .click();
  const list = page.locator('app-itemized-bags');
  await openList();
  await list.getByText('Return Flight').click();
  await expect(list.getByText('No Bags')).toBeVisible();
  await list.getByRole('button', { name: 'Edit Bags' }).click();
  await expect(page).toHaveURL(/\/bags/);
  await pressButton(page, 'Add 1st Bag - $50');
  // The first press changes the name of the button from the 1st to the 2nd bag, so the presses
  // have to come in this order.
  await pressButton(page, 'Add 2nd Bag - $60');
  await pressButton(page, 'Continue');
  await expect(page).toHaveURL(/\/summary/);
  // One guest with one bag out and two back. If a press had counted for the other flight, the
  // numbers would be different.
  expect((await readBooking(page)).bags).toEqual([['CB1'], ['CB1 CB2']]);
});

test('a member who goes back to correct a bag of the return flight finds that flight, and keeps the change', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/AHEADX?lastName=Kline');
  // The last of these buttons belongs to the return flight, as the codes at the end of the test
  // confirm.
  await page.getByRole('button', { name: 'Add Bag' }).last().click();
  await pressButton(page, 'Add 1st Bag - $50');
  await pressButton(page, 'Continue');
  const list = page.locator('app-itemized-bags');
  // Goes from the summary to the bags by way of the list, and expects the return flight at both
  // stops without choosing it.
  const correct = async () => {
    await pressButton(page, 'View 1 Edited Bag');
    await expect(list.getByText('1 Checked Bag', { exact: true })).toBeVisible();
    await list.getByRole('button', { name: 'Edit Bags' }).click();
    await expect(page).toHaveURL(/\/bags/);
    await expect(shown(page).getByText('Total added (1x Return):')).toBeVisible();
  };
  await correct();
  await pressButton(page, 'Back');
  await expect(page).toHaveURL(/\/summary/);
  await correct();
  // A reload empties the app's memory, and 'Back' must still lead to the summary with the bag
  // kept.
  await page.reload();
  await pressButton(page, 'Back');
  await expect(page).toHaveURL(/\/summary/);
  await expect(page.getByRole('button', { name: 'View 1 Edited Bag' })).toBeVisible();
  expect((await readBooking(page)).bags).toEqual([[''], ['CB1']]);
});

test('a bag that was moved to the other flight is corrected there', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/AHEADX?lastName=Kline');
  await page.getByRole('button', { name: 'Add Bag' }).last().click();
  const list = page.locator('app-itemized-bags');
  // Pressing the button for a first bag adds one where there is none and takes it off where there
  // is one. So the outbound flight gains a bag, which makes two, and the return flight then loses
  // its own, which leaves one.
  const pressBagOn = async (flight: string, next: string) => {
    await list.getByText(flight).click();
    await list.getByRole('button', { name: 'Edit Bags' }).click();
    await pressButton(page, 'Add 1st Bag - $50');
    await pressButton(page, next);
  };
  await pressButton(page, 'Add 1st Bag - $50');
  await pressButton(page, 'Continue');
  await pressButton(page, 'View 1 Edited Bag');
  await pressBagOn('Outbound Flight', 'Continue');
  await pressButton(page, 'View 2 Edited Bags');
  await pressBagOn('Return Flight', 'Save Changes');
  await pressButton(page, 'View 1 Edited Bag');
  await expect(list.getByText('1 Checked Bag', { exact: true })).toBeVisible();
  await list.getByRole('button', { name: 'Edit Bags' }).click();
  await expect(shown(page).getByText('Total added (1x Outbound):')).toBeVisible();
});

test('before a trip is paid for, the button and the list of its bags lead to the flight that has one', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/ONHOLD?lastName=Lindqvist');
  await page.getByRole('button', { name: 'Pay Now' }).first().click();
  await pressButton(page, 'Add Bags, Seats or Trip Extras');
  await pressButton(page, 'See all added bags');
  const list = page.locator('app-itemized-bags');
  await list.getByText('Return Flight').click();
  await list.getByRole('button', { name: 'Edit Bags' }).click();
  await pressButton(page, 'Add 1st Bag - $40');
  await pressButton(page, 'Continue');
  await expect(page).toHaveURL(/\/summary/);

  // The outbound flight has no bag, so this button has to open the return flight, although that
  // isn't the first one.
  await pressButton(page, 'Edit Bags');
  await expect(shown(page).getByText('Total added (1x Return):')).toBeVisible();
  await pressButton(page, 'Back');
  await pressButton(page, 'See all added bags');
  await expect(list.getByText('1 Checked Bag', { exact: true })).toBeVisible();
});

test('the phone’s Back button returns to the bags each time, and leads out of the change once it is paid for', async ({ page }) => {
  await actAsPhone(page);
  await page.goto('/tabs/my-trips');
  await page.getByLabel('Legal Last Name').fill('Kline');
  await page.getByLabel('Confirmation Number').fill('AHEADX');
  await pressButton(page, 'View My Trip');
  await page.getByRole('button', { name: 'Add Bag' }).first().click();
  await pressButton(page, 'Add 1st Bag - $50');
  // The second round shows that going back leaves nothing behind that would send the next 'Back'
  // to another page.
  for (let i = 0; i < 2; i++) {
    await pressButton(page, 'Continue');
    await expect(page).toHaveURL(/\/summary/);
    await pressPhoneBack(page);
    await expect(page).toHaveURL(/\/bags/);
  }

  await pressButton(page, 'Continue');
  await pressButton(page, 'Continue To Payment');
  await payByNewCard(page, 'Maya Kline');
  await expect(page).toHaveURL(/\/success/);
  // Once paid, the way back skips the payment, the summary and the bags, and leads to the trip and
  // then to the search for one.
  await pressPhoneBack(page);
  await expect(page).toHaveURL('/tabs/my-trips/trip/AHEADX');
  await pressPhoneBack(page);
  await expect(page).toHaveURL('/tabs/my-trips');
});
