/*
 * Checks what a login or logout in one tab does to another, using two pages of one browser
 * context, which share cookies and storage. Three tests load the second tab while the member is
 * signed in, sign out in the first, and then watch the second without reloading it. The other two
 * check that each login finishes in its own tab and that a made-up login return leaves the member
 * signed in.
 */
import { expect, test } from './airline';
import { goBack } from './go-back';
import { signIn } from './session';

test('a traveller who signs out in one tab is signed out in the others', async ({ page, context }) => {
  // The flag is set before the login page opens, so that page loads with it.
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/profile');
  await page.getByLabel('Email Address').fill('maya@tavro.example');
  await page.getByLabel('Password*').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();

  const other = await context.newPage();
  // Both tabs must show the button before the logout. Otherwise its absence afterwards would prove
  // nothing, since toBeHidden also passes for a button that was never there.
  for (const tab of [other, page]) {
    await tab.goto('/tabs/more');
    await expect(tab.getByRole('button', { name: 'Log Out' })).toBeVisible();
  }
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(other.getByRole('button', { name: 'Log Out' })).toBeHidden();
});

test('a trip opened in a second tab closes when its member signs out in the first', async ({ page, context }) => {
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/my-trips');
  await signIn(page);
  // Listening starts before the click, because a tab that opens first would be missed.
  const opened = context.waitForEvent('page');
  // The modifier is Meta on macOS and Control elsewhere, which opens the link in a new tab.
  await page.getByRole('link', { name: 'San Diego' }).click({ modifiers: ['ControlOrMeta'] });
  const other = await opened;
  await expect(other).toHaveURL('/tabs/my-trips/trip/AHEADX');
  await expect(other.getByRole('heading', { name: 'Trip to San Diego' })).toBeVisible();

  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Log Out' }).click();
  // The page may slide in over another one like it.
  const form = other.getByRole('button', { name: 'View My Trip' }).filter({ visible: true }).first();
  await expect(form).toBeVisible();
  // Searches the whole HTML and not just what is visible, so a page left hidden in the document
  // with the name or locator would fail too.
  await expect.poll(() => other.content()).not.toMatch(/maya|kline|AHEADX/i);
  // The history still has an entry for the trip, and going back to it must lead to the same form.
  await goBack(other);
  await expect(form).toBeVisible();
});

test('what a member has typed in a second tab is gone when they sign out in the first', async ({ page, context }) => {
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/more');
  await signIn(page, 'hana');
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeVisible();
  const other = await context.newPage();
  await other.goto('/tabs/my-trips/trip/ABROAD');
  await other.getByRole('button', { name: 'Complete International Travel Info' }).first().click();
  await other.getByRole('button', { name: 'Nationality & Residence' }).first().click();
  await expect(other).toHaveURL(/nationality-residence/);
  // Swaps the last step in the address for the passport step and keeps the rest of the URL, so the
  // steps between needn't be filled in.
  await other.goto(other.url().replace('nationality-residence', 'passport'));
  await other.getByLabel('Passport Number').fill('512345678');

  await page.getByRole('button', { name: 'Log Out' }).click();
  // A count of 0 asks for more than being hidden: the field, and the number in it, must have left
  // the document.
  await expect(other.getByLabel('Passport Number')).toHaveCount(0);
});

test('a login ends in the tab in which it began', async ({ page, context }) => {
  const newer = await context.newPage();
  // Both tabs are loaded before the first login, so the newer one is already open while the older
  // one signs in. Each must then reach the account heading itself.
  for (const tab of [page, newer]) {
    await tab.goto('/tabs/profile');
    await expect(tab.getByRole('heading', { name: 'Nice to see you.' })).toBeVisible();
  }
  for (const tab of [page, newer]) {
    await signIn(tab, 'noah');
    await expect(tab.getByRole('heading', { name: 'Account' })).toBeVisible();
  }
});

test('a foreign link that looks like the end of a login doesn’t sign the member out', async ({ page }) => {
  await page.goto('/tabs/profile');
  await expect(page.getByRole('heading', { name: 'Nice to see you.' })).toBeVisible();
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/more');
  await signIn(page);
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeVisible();

  // An OAuth login returns with parameters of these names, but here no login was started that
  // could have issued these values.
  await page.goto('/?code=abc&state=def');
  await expect(page.getByRole('heading', { name: 'Home', exact: true })).toBeVisible();
  await page.getByRole('tab', { name: 'Account' }).click();
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
});
