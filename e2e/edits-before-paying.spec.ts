/*
 * Goes back and forth between the extras and the payment page, and checks that the browser history
 * stays short and that nothing entered for the payment gets lost. Both tests start from a trip
 * that is already sold into the booking, and move on with the button in the Booking Overview. The
 * second one carries the total that the page showed through to the airline's record of the
 * payment.
 */
import { expect, test } from './airline';
import { rest } from './axe';
import { openSoldTrip, readTotalDue } from './open-payment';

test('a traveller edits the extras twice from the payment page, and needs only one step back from there', async ({ page, airline }) => {
  await openSoldTrip(page, airline, 'Edits', '/tabs/booking/extras', 'maya');
  const goOn = () => page.getByRole('complementary', { name: 'Booking Overview' }).getByRole('button').click();
  await goOn();
  await expect(page).toHaveURL('/tabs/booking/payment');
  const edit = () => page.getByRole('button', { name: 'Edit Trip Extras' }).click();
  await page.getByRole('button', { name: 'Add Bags, Seats or Trip Extras' }).click();
  await edit();
  await page.getByRole('button', { name: 'Make Fully Refundable' }).click();
  await goOn();
  await expect(page).toHaveURL('/tabs/booking/payment');
  await edit();
  await expect(page.getByRole('button', { name: 'Travel With Your Pet' })).toBeVisible();
  await goOn();
  await expect(page).toHaveURL('/tabs/booking/payment');
  // The payment page has been reached three times by now, yet one step back must lead to the
  // extras. An edit that left its own entry in the history would make this step end elsewhere.
  await page.goBack();
  await expect(page).toHaveURL('/tabs/booking/extras');
});

test('points, credits and a promo code outlast an edit, a step back and a reload, and the airline gets what the page said', async ({
  page,
  airline,
}, { project }) => {
  const { sales } = await openSoldTrip(page, airline, `Keeps${project.name}`, '/tabs/booking/extras', 'maya');
  const goOn = () => page.getByRole('complementary', { name: 'Booking Overview' }).getByRole('button').click();
  await goOn();
  const line = page.getByRole('button', { name: 'Promo Code, TavroPoints or Flight Credits' });
  await line.click();
  const field = page.getByLabel('Promo Code', { exact: true });
  await field.fill('SKY20');
  // A round trip to the extras that changes nothing there, so any difference afterwards comes from
  // the trip itself.
  const editExtras = async () => {
    await page.getByRole('button', { name: 'Add Bags, Seats or Trip Extras' }).click();
    await page.getByRole('button', { name: 'Edit Trip Extras' }).click();
    await goOn();
  };
  await editExtras();
  // The code has been typed but not applied yet, and even so it must survive the edit.
  await expect(field).toHaveValue('SKY20');
  await page.getByRole('button', { name: 'Apply Promo' }).click();
  await expect(page.getByText('SKY20 has been applied.')).toBeVisible();
  await page.getByLabel('Apply Flight Credits').fill('10');
  await page.getByLabel('Apply TavroPoints').fill('1000');
  const applied = page.getByText('SKY20, 1,000 TavroPoints, and $10.00 in flight credits applied');
  await expect(applied).toBeVisible();
  // Read while promo code, points and credits all count. The later reads must give exactly this
  // amount, and so must the payment.
  const said = await readTotalDue(page);

  await editExtras();
  await expect(applied).toBeVisible();
  // Earlier, going back would lead to the edited page.
  await rest(page);
  await page.goBack();
  // For a moment, the payment page is visible too, and has a button in the same place.
  await page.getByRole('button', { name: 'Continue to Checkout' }).click();
  await expect(applied).toBeVisible();
  expect(await readTotalDue(page)).toBe(said);
  await page.reload();
  await expect(applied).toBeVisible();
  expect(await readTotalDue(page)).toBe(said);

  await page.getByRole('radio', { name: /^No, I will travel without/ }).check();
  await page.getByRole('form', { name: 'payment info' }).getByLabel('CVV').fill('907');
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page).toHaveURL(/\/success/);
  // The $10.00 in credits arrive as 1000 cents, the 1,000 points arrive as 1000 too, and the last
  // payment is the rest that the page announced. The array has one element, so a second sale would
  // fail here as well.
  expect(await sales()).toMatchObject([{ payments: [1000, 1000, said] }]);
});
