import { expect, test } from './airline';

test('a traveller who signs out in one tab is signed out in the others', async ({ page, context }) => {
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/profile');
  await page.getByLabel('Email Address').fill('maya@tavro.example');
  await page.getByLabel('Password*').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();

  const other = await context.newPage();
  for (const tab of [other, page]) {
    await tab.goto('/tabs/more');
    await expect(tab.getByRole('button', { name: 'Log Out' })).toBeVisible();
  }
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(other.getByRole('button', { name: 'Log Out' })).toBeHidden();
});
