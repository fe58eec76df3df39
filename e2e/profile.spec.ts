/*
 * Takes members through sign-up, login and the pages of their account. Many steps follow one
 * pattern: `disturb` arms a failure in the sandbox, the test presses a button, `told` waits for
 * the message, and the same press is repeated to show that the form has kept its input. The long
 * first test builds up an account whose final state a second browser context then reads, so a
 * change to an early step also changes what the last step expects.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { pressPhoneBack } from './phone';
import { signIn } from './session';

/**
 * `enter` uses it for sign-up and for login, which lets the second device into the account that
 * the first one made.
 */
const PASSWORD = 'GreenSky-8';

/** Makes the next request of an operation fail. */
const disturb = (page: Page, operation: string, trouble: object = { status: 503 }) =>
  page.request.post('/sandbox/trouble', { data: { operation, ...trouble } });

/**
 * A text may stand on the page more than once, and an assertion on several matches would fail, so
 * the last one in the document counts.
 */
const told = (page: Page, text: string) => expect(page.getByText(text).last()).toBeVisible();
/**
 * The exact name matters: "Save" would otherwise also match "Save Personal Details".
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function choose(page: Page, field: string, option: string) {
  await page.getByRole('combobox', { name: field }).click();
  // Without `exact`, "Male" would also match "Female", since names are compared by substring and
  // without regard to case.
  await page.getByRole('option', { name: option, exact: true }).click();
}

async function enter(page: Page, way: 'login' | 'signup', email: string) {
  await page.goto(`/${way}?returnUrl=/tabs/profile`);
  // Picks the form by its greeting, so that fields with the same labels in another `main` element
  // don't get in the way.
  const form = page.getByRole('main').filter({ hasText: way === 'login' ? 'Nice to see you.' : 'Nice to meet you.' });
  await form.getByLabel('Email Address').fill(email);
  await form.getByLabel('Password*').fill(PASSWORD);
  await form.getByRole('button', { name: 'Continue', exact: true }).click();
}

async function open(page: Page, name: string) {
  // `getByRole` doesn't find the page while a dialog covers it.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  const back = page.getByRole('button', { name: 'Back', exact: true });
  // On a phone, a toast may appear over the button at this moment, and stays as long as the mouse is over it.
  const isPhone = page.viewportSize()!.width < 640;
  // `isVisible` answers at once instead of waiting, which is why the dialog must be gone before.
  // Where no Back button shows, the link is pressed directly. A tap leaves the mouse where it is.
  if (await back.isVisible()) await (isPhone ? back.tap() : back.click());
  await page.getByRole('link', { name }).click();
}

const OOPS = "Oops! That didn't go as planned.";

test.beforeEach(({ page }) => page.request.post('/flags/switches', { data: { 'embedded-auth': true } }));
test('a new member fills in the account, and sees the same on a second device @desk', async ({ page, browser, baseURL }, { project }) => {
  test.slow();
  // A new address for each run, so that sign-up never meets an account from an earlier one.
  const email = `${crypto.randomUUID()}@tavro.example`;
  await enter(page, 'signup', email);
  await page.getByLabel('Legal First Name').fill('Nora');
  await page.getByLabel('Legal Last Name').fill('Berg');
  await choose(page, 'Gender', 'Female');
  await page.getByLabel('Date of Birth').fill('04/30/1991');
  // Has to be armed before the press. It hits one request, so the second "Save" goes through with
  // the same input.
  await disturb(page, 'verifyPersonalInfo');
  await press(page, 'Save');
  await told(page, 'An error occurred. Please try submitting your information again.');
  await press(page, 'Save');
  await told(page, 'Tavry Rewards® account saved!');

  await test.step('saves details and alerts after failures', async () => {
    await open(page, 'Personal Details');
    await expect(page.getByLabel('Date of Birth')).toHaveValue('04/30/1991');
    await page.getByLabel('Preferred First Name').fill('Nonna');
    await disturb(page, 'updateProfile');
    await press(page, 'Save Personal Details');
    await told(page, OOPS);
    await press(page, 'Save Personal Details');
    await told(page, 'Personal Details Saved!');
    await page.getByRole('textbox', { name: 'Phone Number' }).fill('6175550123');
    await page.getByLabel('Text me flight alerts').check();
    // The last argument replaces the default as a whole: the sandbox gets `lost: true` and no
    // status. The user sees the same message as after a refusal.
    await disturb(page, 'updateProfile', { lost: true });
    await press(page, 'Save Contact Information');
    await told(page, OOPS);
    await press(page, 'Save Contact Information');
    await told(page, 'Contact Information Saved!');
  });

  await test.step('adds companions by name and by number, edits one and removes it', async () => {
    await open(page, 'Saved Companions');
    await press(page, 'Add Companion');
    await page.getByLabel('Legal First Name').fill('Ole');
    await page.getByLabel('Legal Last Name').fill('Berg');
    await choose(page, 'Gender', 'Male');
    // A leap day, which exists in 1988 but not in most years.
    await page.getByLabel('Date of Birth').fill('02/29/1988');
    await page.getByLabel('Email', { exact: false }).fill('ole@berg.example');
    await press(page, 'Save Companion');
    await press(page, 'Edit Ole Berg');
    await page.getByLabel('Legal First Name').fill('Olav');
    await press(page, 'Save Changes');
    await expect(page.getByRole('button', { name: 'Edit Olav Berg' })).toBeVisible();
    await press(page, 'Add Companion');
    await page.getByLabel('Use a Tavry Rewards number').check();
    await page.getByLabel('Legal First Name').fill('Priya');
    await page.getByLabel('Legal Last Name').fill('Raman');
    await choose(page, 'Gender', 'Female');
    await page.getByLabel('Date of Birth').fill('11/02/1993');
    await page.getByLabel('Tavry Rewards Number*').fill('2100001003');
    await press(page, 'Save Companion');
    // A companion added by number gets an "Info" button, where one added by name has "Edit".
    await expect(page.getByRole('button', { name: 'Info Priya Raman' })).toBeVisible();
    await press(page, 'Delete Olav Berg');
    await press(page, 'Yes, Delete Companion');
    await told(page, 'Companion Removed!');
  });

  await test.step('replaces a card after another was refused, and removes a second one', async () => {
    await open(page, 'Payment Methods');
    // Each round waits for its card to appear in the list before the next one opens the form
    // again.
    for (const [number, digits] of [
      ['4111 1111 1111 1111', '1111'],
      ['5555 5555 5555 4444', '4444'],
    ]) {
      await press(page, 'Add Payment Method');
      await page.getByLabel('Name on Card').fill('Nora Berg');
      // Types key by key, as a person would, so the field handles each character by itself.
      await page.getByLabel('Card Number').pressSequentially(number!, { delay: 20 });
      await page.getByLabel('Expiration Date').fill('11/33');
      await press(page, 'Save Card');
      await expect(page.getByText(`****${digits}`)).toBeVisible();
    }
    await page.getByRole('button', { name: 'Edit Visa' }).click();
    await page.getByLabel('Card Number').fill('4000 0000 0000 0036');
    await press(page, 'Save Changes');
    await told(page, 'Unable to add new payment method.');
    await page.getByLabel('Card Number').fill('4012 8888 8888 1881');
    await press(page, 'Save Changes');
    await expect(page.getByText('****1881')).toBeVisible();
    // Shows that the new card took the place of the old one and wasn't merely added. The refused
    // number before it must not have ended the editing.
    await expect(page.getByText('****1111')).toHaveCount(0);
    await page.getByRole('button', { name: 'Edit Mastercard' }).click();
    await press(page, 'Remove from Saved Payments');
    await told(page, 'Payment Method Removed!');
  });

  await test.step('logs in on a second device', async () => {
    // The new context shares no cookies or storage with the first, but has the same screen and
    // touch, on which `open` bases its choice between tap and click.
    const { viewport, hasTouch, isMobile } = project.use;
    const context = await browser.newContext({ baseURL, viewport, hasTouch, isMobile });
    const other = await context.newPage();
    await enter(other, 'login', email);
    await expect(other.getByText('Nonna Berg')).toBeVisible();
    await open(other, 'Personal Details');
    // Typed as 6175550123 on the first device, and shown here in the app's own format.
    await expect(other.getByRole('textbox', { name: 'Phone Number' })).toHaveValue('(617) 555-0123');
    await expect(other.getByLabel('Text me flight alerts')).toBeChecked();
    await open(other, 'Saved Companions');
    // A list as the expected value also checks the number of items, so this proves that the
    // deleted companion is gone.
    await expect(other.getByRole('list', { name: 'Saved Companions' }).getByRole('listitem')).toHaveText(['Priya Raman']);
    await open(other, 'Payment Methods');
    // One entry again: the Visa card with its replaced number, without the removed Mastercard.
    await expect(other.getByRole('list', { name: 'Payment Methods' }).getByRole('listitem')).toHaveText([/Visa - Nora Berg.*1881/]);
    await context.close();
  });
});

test('a child can’t use the app without a guardian', async ({ page }) => {
  await enter(page, 'signup', `${crypto.randomUUID()}@tavro.example`);
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await page.getByLabel('Legal First Name').fill('Tim');
  await page.getByLabel('Legal Last Name').fill('Berg');
  await choose(page, 'Gender', 'Male');
  // Makes the child at least eight at any time of the year: in 2030 the date is 01/01/2022.
  await page.getByLabel('Date of Birth').fill(`01/01/${new Date().getFullYear() - 8}`);
  await save.click();
  await expect(page.getByText('*This field is required')).toBeVisible();
  // From here on the test tries to get past the form by the Escape key, the phone's Back button
  // and a new address. Each time the "Save" button must still be there.
  await page.keyboard.press('Escape');
  await pressPhoneBack(page);
  await expect(save).toBeVisible();
  await page.goto('/tabs/booking');
  await expect(save).toBeVisible();
  await press(page, 'No Thanks, Log Out');
  // Waits until the form has gone, so that the next `goto` doesn't cut off the logout.
  await expect(save).toBeHidden();
  await page.goto('/tabs/profile');
  await expect(page.getByRole('heading', { name: 'Nice to see you.' })).toBeVisible();
});

test('a member learns at once that the account didn’t load, and loads it with "Try Again"', async ({ page }) => {
  await page.goto('/login?returnUrl=/tabs/profile/companions');
  await signIn(page);
  const companions = page.getByRole('button', { name: 'Add Companion' });
  await expect(companions).toBeVisible();
  // Fails up to 99 times rather than once, so that a repeated request by the app can't load the
  // account before the message is seen.
  await disturb(page, 'loginV2', { status: 503, times: 99 });
  await page.reload();
  await expect(page.getByText("We couldn't load your account.")).toBeVisible();
  // Takes back the failures that are left, or "Try Again" would run into them too.
  await page.request.delete('/sandbox/trouble');
  await press(page, 'Try Again');
  await expect(companions).toBeVisible();
});
