/*
 * Signs a member in, visits pages that show or store personal data, signs out, and then looks for
 * what is left in storage, in the document and in the browser history. Each search for leftovers
 * has a counterpart before the sign-out that shows the data was there, or walks back through the
 * pages that had it. Most checks poll, because clearing may take a moment after the button is
 * gone.
 */
import { expect, test } from './airline';
import { goBack } from './go-back';
import { pressButton } from './press-button';
import { signIn } from './session';

test('a member who signs out leaves no personal data behind, and must log in again to see the account', async ({ page }) => {
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/profile');
  await page.getByLabel('Email Address').fill('maya@tavro.example');
  await page.getByLabel('Password*').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  // Merges both storages into one text, so that a single pattern searches keys and values alike.
  const kept = () => page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }));
  // Proves that the token is stored at all. Otherwise its absence after the sign-out would mean
  // nothing.
  await expect.poll(kept).toMatch(/refreshToken/);
  // The list of trips is saved for use without a network.
  await page.getByRole('tab', { name: 'My Trips' }).click();
  await expect.poll(kept).toMatch(/kline/i);

  await page.getByRole('tab', { name: 'More' }).click();
  await pressButton(page, 'Log Out');
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeHidden();
  // Previous pages stay in the document.
  await expect.poll(() => page.content()).not.toMatch(/maya|kline/i);
  await expect.poll(kept).not.toMatch(/refreshToken|maya|kline/i);

  await page.getByRole('tab', { name: 'Account' }).click();
  await expect(page.getByRole('heading', { name: 'Nice to see you.' })).toBeVisible();
});

test('after a sign-out nobody gets back to the member’s trip, passes or account', async ({ page }) => {
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/my-trips');
  await signIn(page, 'noah');
  await page.locator('shared-booking-card').getByRole('link').first().click();
  await expect(page.getByRole('heading', { name: /^Trip to / })).toBeVisible();
  // Addresses stay in the browser history after the sign-out, so the name mustn't be part of one.
  expect(page.url()).not.toMatch(/lastName|bennett/i);
  await page.getByRole('button', { name: 'View Boarding Pass' }).click();
  await expect(page.getByRole('article', { name: 'Boarding pass of Noah Bennett' }).first()).toBeVisible();
  await page.getByRole('tab', { name: 'Account' }).click();
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  await page.getByRole('tab', { name: 'More' }).click();
  await pressButton(page, 'Log Out');
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeHidden();

  // In the order of going back, newest first. The locators are evaluated only after each step, so
  // they can be set up here.
  const reached = [
    page.getByRole('heading', { name: 'Home', exact: true }),
    page.getByRole('link', { name: 'Find Your Trip' }),
    page.getByRole('button', { name: 'View My Trip' }).filter({ visible: true }).first(),
  ];
  for (const instead of reached) {
    await goBack(page);
    await expect(instead).toBeVisible();
    // Searches the whole document, including pages that are kept but not visible.
    await expect.poll(() => page.content()).not.toMatch(/noah|bennett|BOARDX/i);
  }
});

test('a trip that was looked up before the login outlasts a reload, but not the log-out', async ({ page }) => {
  await page.goto('/tabs/my-trips');
  await page.getByLabel('Confirmation Number').fill('AHEADX');
  await page.getByLabel('Last Name').fill('Kline');
  await page.getByRole('button', { name: 'View My Trip' }).click();
  const trip = page.getByRole('heading', { name: 'Trip to San Diego' });
  await expect(trip).toBeVisible();
  // The address has the confirmation number but not the last name, and the reload must bring the
  // trip back all the same.
  await expect(page).toHaveURL('/tabs/my-trips/trip/AHEADX');
  await page.reload();
  await expect(trip).toBeVisible();

  await page.getByRole('tab', { name: 'Account' }).click();
  await signIn(page, 'noah');
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  await page.getByRole('tab', { name: 'More' }).click();
  await pressButton(page, 'Log Out');
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeHidden();
  const addresses: string[] = [];
  // Listens only from here on, so the visits before the log-out aren't in the list.
  page.on('framenavigated', (frame) => addresses.push(frame.url()));
  // A new tab starts at about:blank, so the loop walks back through the entire history.
  while (page.url() !== 'about:blank') {
    // Taken before the step back, so that a change of address during the press counts as well.
    const { length } = addresses;
    // If the app leads on by itself at this moment, the press is lost, but the address changes all the same.
    await goBack(page).catch(() => undefined);
    await expect.poll(() => addresses.length).toBeGreaterThan(length);
    await expect(page).not.toHaveURL(/AHEADX/);
  }
  // The trip's address must have come up on the way back, or the loop would have passed without
  // ever testing it. The app may pass through it, but not stay there.
  expect(addresses.join(' ')).toContain('AHEADX');
});
