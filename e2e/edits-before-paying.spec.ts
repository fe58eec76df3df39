import { expect, test } from './airline';
import { openSoldTrip } from './open-payment';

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
  await page.goBack();
  await expect(page).toHaveURL('/tabs/booking/extras');
});
