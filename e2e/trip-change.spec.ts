import { expect, test } from './airline';
import { payByNewCard } from './open-payment';
import { signIn } from './session';

test('a traveller without an account adds a bag to a booked trip, pays for it, and sees it on the trip', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/FAMILY?lastName=Sato');
  await page.getByRole('button', { name: 'Ken Sato', exact: true }).first().click();
  await page.getByRole('button', { name: 'Edit Bags' }).click();
  await page.getByRole('button', { name: /^Add 1st Bag/ }).click();
  await page.getByRole('button', { name: 'Continue' }).click();

  await expect(page.getByRole('heading', { name: 'Edit Summary' })).toBeVisible();
  const bar = page.getByRole('complementary', { name: 'Continue' }).locator('app-total-bar');
  await expect(bar).toContainText('+$');
  const dollars = /\+\$\s*(\d+)/.exec(await bar.innerText())![1]!;
  // Screen readers read the amount as a whole.
  await expect(bar.locator('app-price')).toMatchAriaSnapshot(`- text: +$${dollars}`);
  // So far only the session has the change. It survives a reload.
  await page.reload();
  await page.getByRole('button', { name: 'Continue To Payment' }).click();

  await expect(page.getByText(`$${dollars}.00`).filter({ visible: true }).first()).toBeVisible();
  await payByNewCard(page, 'Hana Sato');

  await expect(page.getByRole('heading', { name: 'Riziza Done!' })).toBeVisible();
  await page.getByRole('button', { name: 'View Booking' }).click();
  await expect(page.getByRole('heading', { name: 'Trip to Miami' })).toBeVisible();
  await expect(page.getByText('1 carry-on, 1 checked bag').first()).toBeVisible();
});

test('a member who replaces the rental car and leaves by an address pays only for the bag that they add next', async ({ page }) => {
  const address = '/tabs/my-trips/trip/FAMILY';
  await page.goto(`/login?returnUrl=${address}`);
  await signIn(page, 'hana');
  await page.getByRole('button', { name: 'Car Rental', exact: true }).click();
  await page.getByRole('button', { name: 'Edit Car Rental' }).click();
  await page.getByRole('button', { name: 'Remove From Booking' }).click();
  await page
    .getByRole('button', { name: /^Select: / })
    .last()
    .click();
  await expect(page.getByText('Your car rental has been added.')).toBeVisible();

  await page.goto(address);
  await page.getByRole('button', { name: 'Ken Sato', exact: true }).first().click();
  await page.getByRole('button', { name: 'Edit Bags' }).click();
  await page.getByRole('button', { name: 'Add 1st Bag - $45' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('heading', { name: 'Edit Summary' })).toBeVisible();
  await expect(page.getByRole('complementary', { name: 'Continue' }).locator('app-total-bar')).toContainText('+$45');
});
