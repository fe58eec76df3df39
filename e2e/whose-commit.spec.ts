/*
 * Checks that the outcome of a payment or cancellation reaches the member who started it and
 * nobody who signs in later. commitInTheDark leaves an outcome open, logOut and logIn change the
 * member, and learn lets the app find out while someone else is signed in. These two steps need a
 * page whose clock was installed before the app opened. The test with two tabs uses a slow commit
 * instead and logs out while it runs.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { openPayment, openPaymentWithRoom, typeCard } from './open-payment';
import { signIn } from './session';
import { settle } from './settle';

const order = (page: Page, trouble: object) => page.request.post('/sandbox/trouble', { data: trouble });
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true }).first();
/**
 * Counts the calls of one operation that the sandbox has recorded so far.
 */
const callsOf = async (page: Page, operation: string) =>
  ((await (await page.request.get(`/sandbox/calls?operation=${operation}`)).json()) as unknown[]).length;

/** Lets the airline carry out the next commit, but never answer, until the app gives up waiting. */
async function commitInTheDark(page: Page, press: () => Promise<unknown>) {
  // The high count keeps the trouble going through repeated attempts. Both ways of asking about
  // the booking fail too, as either could give the outcome away.
  await order(page, { operation: 'commitBookingV2', lost: true, times: 1000 });
  await order(page, { operation: 'bookingStatus', status: 503, times: 1000 });
  await order(page, { operation: 'bookingFromState', status: 503, times: 1000 });
  await press();
  // The first status call shows that the app has missed its answer and begun to ask. Moving the
  // clock before that would not run down this wait.
  await expect.poll(() => callsOf(page, 'bookingStatus')).toBeGreaterThan(0);
  // Runs the page's timers through 100 seconds without waiting that long.
  await page.clock.runFor(100_000);
}

async function logOut(page: Page) {
  await page.getByRole('tab', { name: 'More' }).click();
  // The page before may still be visible, and have such a button too.
  await page.locator('booking-mobile-more').getByRole('button', { name: 'Log Out' }).click();
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeHidden();
}

async function logIn(page: Page, member: string) {
  await page.getByRole('tab', { name: 'Account' }).click();
  await signIn(page, member);
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
}

/** Ends the trouble, and waits until the app has asked again how the commit went. */
async function learn(page: Page) {
  await page.request.delete('/sandbox/trouble');
  // Counted after the trouble has ended, so that a further call can get a real answer. If 7 were
  // made so far, this waits for the eighth.
  const before = await callsOf(page, 'bookingStatus');
  await expect.poll(() => callsOf(page, 'bookingStatus'), { timeout: 40_000 }).toBeGreaterThan(before);
}

test('whoever signs in next hears nothing of a payment whose outcome was open at the log-out', async ({ page, airline }) => {
  test.slow();
  await page.clock.install();
  const { sales } = await openPayment(page, airline, 'Unknown');
  await typeCard(page);
  await commitInTheDark(page, () => button(page, 'Pay Now').click());
  await expect(page.getByText("We don't know yet whether your payment went through.")).toBeVisible();
  // The sale exists although the app never heard of it, which gives the locator to search for
  // later.
  const [{ locator }] = (await sales()) as [{ locator: string }];
  await page.getByRole('tab', { name: 'More' }).click();
  // With the payment open, the first press on the tab brings up a question, and leaving has to be
  // confirmed before the logout can start.
  await button(page, 'Leave This Page').click();
  await logOut(page);
  await logIn(page, 'priya');
  await learn(page);
  // Gives a late message another five seconds of page time to appear before the page is searched.
  await page.clock.runFor(5000);
  await expect(page).toHaveURL(/profile/);
  expect(await page.content()).not.toMatch(new RegExp(`${locator}|bennett|earlier payment`, 'i'));
});

test('a member who logs out in another tab while paying sees the confirmation, and whoever signs in next does not', async ({
  page,
  context,
  airline,
}) => {
  const { sales, price } = await openPaymentWithRoom(page, airline, 'Elsewhere');
  await typeCard(page);
  const other = await context.newPage();
  await other.goto('/tabs/more');
  await expect(button(other, 'Log Out')).toBeVisible();
  // The delay leaves room for the logout in the other tab. The poll below makes sure that the
  // commit is really on its way by then.
  await order(page, { operation: 'commitBookingV2', late: 5000 });
  await button(page, 'Pay Now').click();
  await expect.poll(() => callsOf(page, 'commitBookingV2')).toBe(1);
  await button(other, 'Log Out').click();
  await expect(page.getByText('YOUR BOOKING IS CONFIRMED')).toBeVisible();
  const [{ locator }] = (await sales()) as [{ locator: string }];
  await expect(page.getByText(locator)).toBeVisible();
  await expect(page.locator('app-success')).toContainText(`Paid · Visa ending in 1111$${price.toFixed(2)}`);
  await expect(page.locator('shared-hotel-confirmation-card')).toContainText('The Juniper');

  await logIn(page, 'priya');
  // The next member even opens the confirmation's own address, and must get the page without the
  // booking.
  await page.goto(`/tabs/booking/success?recordLocator=${locator}`);
  await expect(page.locator('app-success')).toBeVisible();
  // Reading the content takes a single snapshot and doesn't wait, so the page has to come to rest
  // first.
  await settle(page);
  expect(await page.content()).not.toMatch(new RegExp(`${locator}|bennett|walker`, 'i'));
});

test('a member who logs out before the outcome of a cancellation is known hears of it at the next login', async ({ page }) => {
  test.slow();
  await page.clock.install();
  await page.goto('/login?returnUrl=/tabs/my-trips/trip/AHEADX');
  await signIn(page, 'maya');
  await button(page, 'Cancel Flight').click();
  await button(page, /^Continue with/).click();
  await button(page, /^Flight to/).click();
  await button(page, 'Continue').click();
  await expect(page.getByRole('heading', { name: 'What you get back' })).toBeVisible();
  await commitInTheDark(page, () => button(page, 'Get Flight Credit').click());
  await expect(page.getByText("We couldn't confirm your change yet.")).toBeVisible();
  await logOut(page);
  await expect(page.getByText("We couldn't confirm your change yet.")).toBeHidden();
  await logIn(page, 'priya');
  // The app asks again while priya is signed in, and must keep what it learns from her. The same
  // locator is looked up afresh after maya's login, where the message has to appear.
  await learn(page);
  const canceled = page.getByText('Your Flight has been successfully canceled.');
  await expect(canceled).toBeHidden();
  await logOut(page);
  await logIn(page, 'maya');
  await expect(canceled).toBeVisible();
});
