import { expect, test } from './airline';
import { actAsPhone, followLink } from './phone';
import { signIn } from './session';

test('an address that names a trip opens that one, whatever trip the session has, and selects no flight that it lacks', async ({
  page,
}) => {
  await page.goto('/login?returnUrl=/tabs/my-trips/trip/FAMILY');
  await signIn(page, 'hana');
  await page.getByRole('button', { name: 'Cancel Flight' }).first().click();
  await page.getByRole('button', { name: 'Continue with Cancellation' }).click();
  await expect(page.getByText('1 FLIGHT SELECTED')).toBeVisible();
  const abroad = page.getByText('Flight to CUN');
  await expect(abroad).toHaveCount(0);

  await page.goto('/tabs/my-trips/trip/cancel/select-flights/ABROAD/no-such-flight?lastName=Sato');
  await expect(page.getByText('0 FLIGHTS SELECTED')).toBeVisible();
  await expect(abroad).toBeVisible();
});

test('a link that opens the page on screen for another trip shows that trip, after asking about the changes to the last one', async ({
  page,
}) => {
  await actAsPhone(page);
  const addressOf = (trip: string, lastName: string) =>
    `/my-trips/trip/modify/assistance?flow=modifyBooking&recordLocator=${trip}&lastName=${lastName}`;
  await page.goto(`/tabs${addressOf('AHEADX', 'Kline')}`);
  const before = page.getByRole('heading', { name: 'Maya Kline' });
  await expect(before).toBeVisible();
  await followLink(page, `https://www.tavroairways.example${addressOf('FAMILY', 'Sato')}`);
  await page.getByRole('button', { name: 'Exit and Discard' }).click();
  await expect(page.getByRole('heading', { name: 'Hana Sato' })).toBeVisible();
  await expect(before).toBeHidden();
});

test('a link that opens the travel details of another trip shows its guests', async ({ page }) => {
  await actAsPhone(page);
  await page.goto('/tabs/my-trips/trip/ABROAD?lastName=Sato');
  await page.getByRole('button', { name: 'Complete International Travel Info' }).first().click();
  const before = page.locator('app-international-hub').getByRole('heading', { name: 'Hana Sato' });
  await expect(before).toBeVisible();
  await followLink(page, 'https://www.tavroairways.example/my-trips/trip/international-hub?recordLocator=INTLCK&lastName=Park');
  await page.getByRole('button', { name: 'Exit and Discard' }).click();
  await expect(page.getByRole('heading', { name: 'Joel Park' })).toBeVisible();
  await expect(before).toBeHidden();
});

test('the way back to a refund leads to its trip once the refund of another trip has begun', async ({ page }) => {
  await page.goto('/login?returnUrl=/tabs/my-trips/trip/GROUND');
  await signIn(page, 'hana');
  const beginRefund = async () => {
    await page.getByRole('button', { name: 'Refund or Rebook' }).click();
    // By key, because the dialog ignores the second tap of a double tap.
    await page.getByRole('button', { name: 'Refund my flight' }).press('Enter');
  };
  const pageOf = (trip: string) => new RegExp(`/reimburse/select-flights\\?recordLocator=${trip}`);
  await beginRefund();
  await expect(page).toHaveURL(pageOf('GROUND'));
  await page.getByRole('tab', { name: 'My Trips' }).click();
  await page.getByRole('link', { name: /^Phoenix/ }).click();
  await beginRefund();
  await expect(page).toHaveURL(pageOf('MOVEDX'));
  await page.goBack();
  await expect(page).toHaveURL('/tabs/my-trips/trip/MOVEDX');
  await expect(page.getByRole('heading', { name: 'Trip to Phoenix' })).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/tabs/my-trips');
  await expect(page.getByRole('link', { name: /^Phoenix/ })).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/tabs/my-trips/trip/GROUND');
});
