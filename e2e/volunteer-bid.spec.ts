import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { pressButton } from './press-button';

const recordOf = async (page: Page, name: string) =>
  ((await (await page.request.get('/sandbox/bookings')).json()) as { locator: string }[]).find(({ locator }) => locator === name);

test('guests of an oversold flight follow a link to bid for a later one, and keep their own for now', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/PACKED?lastName=Lund');
  const number = await page.getByText(/Q3\d+/).first().textContent();
  const before = await recordOf(page, 'PACKED');
  const link = { recordLocator: 'PACKED', lastName: 'Lund', flight: /Q3(\d+)/.exec(number!)![1]! };
  await page.goto(`/tabs/my-trips/trip/bid-compensation?${new URLSearchParams(link)}`);

  await expect(page.getByRole('heading', { name: 'Select an Alternate Flight' })).toBeVisible();
  await page.getByRole('button', { name: /^Q3/ }).nth(1).click();
  await pressButton(page, 'Continue');
  await page.getByLabel('Custom Amount').check();
  await page.getByLabel('Compensation Amount').fill('1234');
  await expect(page.getByLabel('Compensation Amount')).toHaveValue('1,000');
  await page
    .getByRole('radio', { name: /in Flight Credits/ })
    .nth(1)
    .check();
  await pressButton(page, 'Continue');

  await expect(page.getByRole('heading', { name: 'Confirm Your Bid' })).toBeVisible();
  const total = await page
    .locator('app-bid-confirm')
    .getByText(/^\$\d+ in Flight Credits$/)
    .textContent();
  await page.getByRole('checkbox', { name: 'Is Understood' }).check();
  await page.request.post('/sandbox/trouble', { data: { operation: 'createBid', code: 'OC3' } });
  await pressButton(page, 'Continue');
  await expect(page.getByRole('dialog')).toContainText('Bid Not Saved!');
  await page.getByRole('button', { name: 'Close', exact: true }).last().click();
  await pressButton(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Your Bid Has Been Placed!' })).toBeVisible();

  const calls = (await (await page.request.get('/sandbox/calls?operation=createBid')).json()) as {
    body: { variables: { input: object } };
  }[];
  const perGuest = Number(/\d+/.exec(total!)![0]) / 2;
  expect(calls.map(({ body }) => body.variables.input)).toEqual(
    Array(2).fill(expect.objectContaining({ pnr: 'PACKED', numberOfSeats: 2, amountPerSeat: perGuest })),
  );
  await pressButton(page, 'Okay');
  await expect(page).toHaveURL('/tabs/my-trips/trip/PACKED');
  await expect(page.getByRole('region', { name: /^Flight to/ })).toContainText(number!.trim());
  expect(await recordOf(page, 'PACKED')).toEqual(before);
  await page.goBack();
  await expect(page).toHaveURL('/tabs/my-trips');
});
