import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { signIn } from './session';
import { settle } from './settle';

const card = (page: Page) => page.locator('booking-mobile-next-trip');

async function openAs(page: Page, member: string) {
  await page.goto('/tabs/home');
  await page.getByRole('button', { name: 'Log In' }).click();
  await signIn(page, member);
  await expect(page).toHaveURL('/tabs/home');
}

test('a traveller starts a flight search on the home page', { tag: '@desk' }, async ({ page }) => {
  await page.goto('/tabs/home');
  for (const [end, city] of [
    ['From', 'Boston'],
    ['To', 'Denver'],
  ] as const) {
    await page.getByRole('combobox', { name: end }).click();
    await page.getByRole('option', { name: city }).click();
  }
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await expect(page).toHaveURL('/tabs/booking');
  // The home page has the same fields, and stays visible for a moment.
  const search = page.locator('app-booking');
  await expect(search.getByRole('combobox', { name: 'From' })).toHaveValue('Boston');
  await expect(search.getByRole('combobox', { name: 'To' })).toHaveValue('Denver');
});

for (const [member, status, action, leadsTo] of [
  ['maya', 'On Time', 'Check-in', 'Guest Information'],
  ['maya', 'On Time', 'Edit Flight Options', 'Trip to'],
  ['noah', 'On Time', 'Boarding Pass', 'Boarding Pass'],
  ['priya', 'Delayed', 'Check-in', 'Guest Information'],
  ['luis', 'Canceled', 'Refund or Rebook', 'Manage Your Canceled Flight'],
  ['grace', 'In', 'Flight Details', 'Flight Details'],
] as const)
  test(`${member} sees the next trip as "${status}" on the home page, and opens "${action}"`, async ({ page }) => {
    await openAs(page, member);
    await expect(card(page)).toContainText(status);
    await card(page).getByRole('button', { name: action }).first().click();
    await expect(page.getByRole('heading', { name: leadsTo }).last()).toBeVisible();
  });

test('a member without trips sees the flight search on the home page', async ({ page }) => {
  await openAs(page, 'omar');
  await expect(page.getByText('Welcome, Omar!')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Search', exact: true })).toBeVisible();
  await expect(card(page)).toBeHidden();
});

test('a member still sees the next trip and its details offline', async ({ page, context }) => {
  await openAs(page, 'grace');
  await expect(card(page)).toBeVisible();
  await settle(page);
  await context.setOffline(true);
  await expect(page.getByText('offline', { exact: false }).first()).toBeVisible();
  await expect(page).toHaveURL('/tabs/home');
  await card(page).getByRole('button', { name: 'Flight Details' }).click();
  await expect(page.getByRole('heading', { name: 'Flight Details' })).toBeVisible();
});

test('a member opens a boarding pass from the home page offline, after having seen it once', async ({ page, context }) => {
  await openAs(page, 'noah');
  await card(page).getByRole('button', { name: 'Boarding Pass' }).first().click();
  await expect(page.getByText('Noah Bennett').first()).toBeVisible();
  await settle(page);
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(card(page)).toBeVisible();
  await context.setOffline(true);
  await expect(page.getByText('offline', { exact: false }).first()).toBeVisible();
  await card(page).getByRole('button', { name: 'Boarding Pass' }).first().click();
  await expect(page.getByText('Loading saved boarding pass.')).toBeVisible();
  await expect(page.getByText('Noah Bennett').first()).toBeVisible();
});

test('a traveller can search on the home page when its CMS texts fail to load', async ({ page }) => {
  await page.route('**/cms/**', (route) => route.abort());
  await page.goto('/tabs/home');
  await expect(page.getByRole('combobox', { name: 'From' })).toBeVisible();
  await settle(page);
  await expect(page.getByRole('heading', { name: 'Our Perks' })).toBeHidden();
  await expect(page.getByRole('button', { name: 'Search', exact: true })).toBeVisible();
});

test('the home page runs no script that comes with a CMS text', async ({ page }) => {
  const opened: string[] = [];
  page.on('popup', (popup) => opened.push(popup.url()));
  const attack = '<img src=x onerror=\\"window.hacked=1\\"><script>window.hacked=1</script>Hello';
  await page.route('**/cms/content/**', async (route) => {
    const answer = await route.fetch();
    const body = (await answer.text())
      .replace(/("promotionText":)"[^"]*"/g, `$1"${attack}"`)
      .replace(/("iconsAndBenefits":)(?:null|"[^"]*")/g, `$1"${attack}"`)
      .replace(/("(?:ctaLink|cardLink|linkUrl)":)"[^"]*"/g, '$1"javascript:window.hacked=1"');
    await route.fulfill({ response: answer, body });
  });
  await page.goto('/tabs/home');
  await expect(page.getByText('Hello').first()).toBeVisible();
  for (const button of await page.getByRole('button', { name: 'Apply now' }).all()) await button.click();
  await page.getByRole('link', { name: 'Travel alerts' }).click();
  await page.getByRole('button', { name: 'Plans change' }).click();
  expect(await page.evaluate(() => (window as { hacked?: number }).hacked)).toBeUndefined();
  expect(opened).toEqual([]);
});
