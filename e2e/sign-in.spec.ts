import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { openSoldTrip } from './open-payment';
import { signIn } from './session';

/** Signs out, and expects no personal data on the device. The button has another name while the account is incomplete. */
async function signOut(page: Page, name = 'Log Out') {
  await page.goto('/kit?section=Account');
  await page.getByRole('button', { name, exact: true }).click();
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeHidden();
  // The identity provider may still lead back to the app, which interrupts the way to another page.
  await expect(async () => {
    await page.goto('/kit?section=Account');
    await expect(page.getByText('Signed out')).toBeVisible();
  }).toPass();
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))).not.toMatch(/refresh_?token|maya/i);
}

/** Fills in the form with this heading. The one on the previous page may still be visible. */
async function send(page: Page, heading: string, email: string, password: string) {
  const form = page.getByRole('main').filter({ hasText: heading });
  await form.getByLabel('Email Address').fill(email);
  await form.getByLabel('Password*').fill(password);
  await form.getByRole('button', { name: 'Continue', exact: true }).click();
}

const switchOwnPages = (page: Page, isOn: boolean) => page.request.post('/flags/switches', { data: { 'embedded-auth': isOn } });

test('a traveller signs in at the identity provider to open a page that needs an account, and signs out again', async ({ page }) => {
  await page.goto('/tabs/profile');
  await expect(page.getByRole('heading', { name: 'Nice to see you.' })).toBeVisible();
  // Going back leads to the home page, not to the login again.
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();

  const logIn = async () => {
    await page.getByRole('tab', { name: 'Account' }).click();
    await page.getByLabel('Email Address').fill('maya@tavro.example');
    await page.getByLabel('Password').fill('BlueSky-7');
    await page.getByRole('button', { name: 'Continue' }).click();
  };
  // Sessions that start in the meantime send this request too, so one failure isn't enough.
  await page.request.post('/sandbox/trouble', { data: { operation: 'loginV2', status: 500, times: 9 } });
  await logIn();
  await expect(page.getByRole('alert').getByText("Oops! That didn't work.")).toBeVisible();
  await page.request.delete('/sandbox/trouble');
  await logIn();
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();

  await signOut(page);
  await page.getByRole('button', { name: 'Continue Booking' }).click();
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await expect(page.getByRole('heading', { name: 'Nice to meet you.' })).toBeVisible();
});

test('a traveller whose login fails during a booking comes back to the trip with the next login', async ({ page, airline }) => {
  await page.request.post('/sandbox/trouble', { data: { operation: 'loginV2', status: 500, times: 9 } });
  await openSoldTrip(page, airline, 'Thrown', '/tabs/booking/extras');
  await expect(page.getByRole('alert').getByText("Oops! That didn't work.")).toBeVisible();
  await page.request.delete('/sandbox/trouble');
  await page.getByRole('button', { name: 'Log In' }).click();
  await signIn(page, 'noah');
  await expect(page).toHaveURL('/tabs/booking/extras');
  await expect(page.getByRole('button', { name: /^Continue to Checkout/ })).toBeVisible();
  // The login replaced the page, which would have lost the answer with the session's new token.
  expect(await (await page.request.get('/sandbox/calls?operation=refreshSessionV2')).json()).toEqual([]);
});

test('a traveller signs in on the app’s own login page, and returns to the page from before @desk', async ({ page }) => {
  await switchOwnPages(page, true);
  await page.goto('/login?returnUrl=/tabs/more');
  await send(page, 'Nice to see you.', 'maya@tavro.example', 'wrong');
  await expect(page.getByRole('alert')).toContainText('Incorrect email or password.');
  await send(page, 'Nice to see you.', 'maya@tavro.example', 'BlueSky-7');
  await expect(page).toHaveURL('/tabs/more');
  await page.goto('/login');
  await expect(page).toHaveURL('/tabs/home');
  await signOut(page);

  await page.goto('/login?returnUrl=/tabs/more');
  await page.getByRole('link', { name: 'Sign up' }).click();
  await send(page, 'Nice to meet you.', `${crypto.randomUUID()}@tavro.example`, 'GreenSky-8');
  await expect(page).toHaveURL('/tabs/more');
  await signOut(page, 'No Thanks, Log Out');
});

test('a traveller learns why an Apple account doesn’t work, and signs in with a Google account', async ({ page }) => {
  await switchOwnPages(page, true);
  await page.goto('/login?returnUrl=/tabs/more');
  await page.getByRole('button', { name: 'Continue with Apple' }).click();
  await page.getByRole('link', { name: /Maya/ }).click();
  await expect(page.getByRole('alert')).toContainText('please log in with your email and password instead.');
  await page.getByRole('link', { name: 'Back to Log In' }).click();
  await page.getByRole('button', { name: 'Continue with Google' }).click();
  await page.getByRole('link', { name: /Gus/ }).click();
  await expect(page).toHaveURL('/tabs/more');
  await signOut(page, 'No Thanks, Log Out');
});

test('a page from before a login knows the member when the browser restores it', async ({ page, context }) => {
  await page.goto('/tabs/more');
  await expect(page.getByRole('button', { name: 'Log In' })).toBeVisible();
  const other = await context.newPage();
  await other.goto('/login?returnUrl=/tabs/more');
  await signIn(other);
  await expect(other.getByRole('button', { name: 'Log Out' })).toBeVisible();
  // During a test, Chromium always loads the page again.
  const restore = () => page.evaluate(() => window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })));
  // In a network without the internet, the page stays as it was.
  await page.route('**', (route) => route.abort());
  await Promise.all([page.waitForEvent('requestfailed', (request) => request.method() === 'HEAD'), restore()]);
  await page.unroute('**');
  await restore();
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeVisible();
});
