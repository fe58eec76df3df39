import { expect, test } from './airline';

test('a member who signs out leaves no personal data behind, and must log in again to see the account', async ({ page }) => {
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/profile');
  await page.getByLabel('Email Address').fill('maya@tavro.example');
  await page.getByLabel('Password*').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  const kept = () => page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }));
  await expect.poll(kept).toMatch(/refreshToken/);
  // The search lists the member as its first guest.
  await page.getByRole('tab', { name: 'Book' }).click();
  await expect.poll(kept).toMatch(/kline/i);

  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeHidden();
  // Previous pages stay in the document.
  await expect.poll(() => page.content()).not.toMatch(/maya|kline/i);
  await expect.poll(kept).not.toMatch(/refreshToken|maya|kline/i);

  await page.getByRole('tab', { name: 'Account' }).click();
  await expect(page.getByRole('heading', { name: 'Nice to see you.' })).toBeVisible();
});
