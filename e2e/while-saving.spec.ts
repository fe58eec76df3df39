/*
 * Acts while a save is still open and checks that the app neither takes a second change nor loses
 * the outcome. Each test makes the gap in its own way: a delayed answer from the sandbox, a click
 * and a step back in one go, or a request held in the test until it is let through.
 */
import type { Route } from '@playwright/test';
import { expect, test } from './airline';
import { signIn } from './session';
import { openTrip } from './trip-in-hand';

test('a traveller can’t add another bag while the app saves the first', async ({ page }) => {
  await openTrip(page);
  await page.goto('/tabs/booking/bags');
  const checked = page.getByRole('group', { name: 'Checked Bags' });
  const add = checked.getByRole('button', { name: 'Increase' });
  await add.click();
  await expect(checked.getByRole('status')).toHaveText('1');
  // Ordered after the first bag is counted, so the delay hits the save that Continue starts.
  await page.request.post('/sandbox/trouble', { data: { operation: 'addSsrs', late: 1500 } });
  await page.getByRole('button', { name: 'Continue' }).click();
  // A locator's click would wait until the button can be used again. A raw mouse click at its
  // centre lands at once: with x 100 and width 40, at 120.
  const { x, y, width, height } = (await add.boundingBox())!;
  await page.mouse.click(x + width / 2, y + height / 2);

  await expect(page.getByRole('heading', { name: 'Login To Continue' })).toBeVisible();
  await expect(page.getByText('Checked Bags: 1')).toBeVisible();
});

test('a traveller who goes back right after cancelling still learns that the flight was cancelled', async ({ page }) => {
  await page.goto('/login?returnUrl=/tabs/my-trips/trip/FAMILY');
  await signIn(page, 'hana');
  // Ionic keeps earlier pages in the document and marks them with this class, so the selector
  // finds the one in use.
  const shown = (selector: string) => page.locator(`${selector}:not(.ion-page-hidden)`);
  await shown('app-manage-trip').getByRole('button', { name: 'Cancel Flight' }).first().click();
  await page.getByRole('button', { name: 'Continue with Cancellation' }).click();
  await shown('booking-mobile-cancel-flight-select').getByRole('button', { name: 'Continue' }).click();
  const cancel = shown('app-summary').getByRole('button', { name: 'Credit and Refund Payment' });
  // The scripted click below doesn't wait, and on a disabled button it would do nothing.
  await expect(cancel).toBeEnabled();
  // Both calls run in one step inside the browser. Two separate Playwright actions would leave
  // time for an answer in between.
  await cancel.evaluate((button: HTMLElement) => {
    button.click();
    history.back();
  });
  await expect(page.getByRole('heading', { name: 'Flight Credit Confirmed' })).toBeVisible();
});

test('a traveller who goes back while a free change is being made stays until it is made', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/AHEADX?lastName=Kline');
  await page.getByRole('button', { name: 'More Options' }).first().click();
  await page.getByRole('button', { name: 'Add Special Assistance' }).click();
  await page.getByRole('checkbox', { name: 'Cognitive Disability' }).check();
  const held: Route[] = [];
  // The handler neither answers nor continues the request, so the commit stays open until the test
  // releases it.
  await page.route('**/commitBookingV2', (route) => void held.push(route));
  await page.getByRole('button', { name: 'Save Changes' }).click();
  // Going back makes sense just after the request was caught, and the release below needs it in
  // the list.
  await expect.poll(() => held.length).toBe(1);
  await page.goBack();
  await expect(page).toHaveURL(/modify\/assistance/);
  await held[0]!.continue();
  await expect(page.getByText('Reservation updated.')).toBeVisible();
  await expect(page).toHaveURL(/trip\/AHEADX/);
});
