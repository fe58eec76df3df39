import { expect, test } from './airline';

test('signing out leaves nothing of the person, and the account asks for a login again', async ({ page }) => {
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/profile');
  await page.getByLabel('Email Address').fill('maya@tavro.example');
  await page.getByLabel('Password*').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  const kept = () => page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }));
  expect(await kept()).toMatch(/refreshToken/);
  // A search begins with the traveller as its first guest.
  await page.getByRole('tab', { name: 'Book' }).click();
  await expect.poll(kept).toMatch(/kline/i);

  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeHidden();
  // Pages that were left stay in the document.
  expect(await page.content()).not.toMatch(/maya|kline/i);
  expect(await kept()).not.toMatch(/refreshToken|maya|kline/i);

  await page.getByRole('tab', { name: 'Account' }).click();
  await expect(page.getByRole('heading', { name: 'Nice to see you.' })).toBeVisible();
});
