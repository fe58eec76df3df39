import { expect, test } from './airline';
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
