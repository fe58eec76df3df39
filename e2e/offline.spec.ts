import { expect, test } from './airline';
import { openPayment, typeCard } from './open-payment';
import { settle } from './settle';

test('a traveller who goes offline sees what still works, and finds the page as it was once online again', async ({ page, context }) => {
  await page.goto('/tabs/more');
  await page.getByRole('button', { name: 'Check In' }).click();
  await page.getByRole('button', { name: 'Check in without an account' }).click();
  const lastName = page.getByLabel('Legal Last Name');
  await lastName.fill('Sato');
  // The app loads its offline pages after the first page.
  await settle(page);

  await context.setOffline(true);
  await expect(page.getByRole('heading', { name: "You're offline." })).toBeVisible();
  await page.getByRole('button', { name: 'Retry Connection' }).click();
  await expect(page).toHaveURL('/tabs/offline');

  await context.setOffline(false);
  await expect(page).toHaveURL('/tabs/check-in/search');
  await expect(lastName).toHaveValue('Sato');
  await page.goBack();
  await expect(page).toHaveURL('/tabs/more');

  await page.goForward();
  await context.setOffline(true);
  await page.getByRole('link', { name: 'Explore Offline Options' }).click();
  await expect(page).toHaveURL('/tabs/more');
  const healthCheck = page.waitForResponse('**/gateway/health_check');
  await context.setOffline(false);
  await healthCheck;
  await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();
  await expect(page).toHaveURL('/tabs/more');
});

test('a traveller whose trip is open sees its saved copy offline, and the current trip once online again', async ({ page, context }) => {
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  const title = page.getByRole('heading', { name: 'Trip to Cancun' });
  await expect(title).toBeVisible();
  await settle(page);
  await context.setOffline(true);
  await expect(page).toHaveURL('/tabs/my-trips-offline/trip/PASSES');
  await expect(title).toBeVisible();
  const notice = page.getByText('Saved on this device. The airline may have changed this trip since then.');
  await expect(notice).toBeVisible();
  await page.getByRole('tab', { name: 'My Trips' }).click();
  await page.getByRole('link', { name: 'Cancun' }).click();
  await expect(title).toBeVisible();
  await context.setOffline(false);
  await expect(page).toHaveURL('/tabs/my-trips/trip/PASSES');
  await expect(notice.filter({ visible: true })).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'View Boarding Pass' }).first()).toBeVisible();
});

test('a traveller opens a saved pass and a saved trip while only the airline’s gateway answers', async ({ page }) => {
  const address = '/tabs/my-trips/trip/PASSES?lastName=Vidal';
  await page.goto(address);
  await page.getByRole('button', { name: 'View Boarding Pass' }).first().click();
  const pass = page.getByRole('article', { name: 'Boarding pass of Rosa Vidal' }).first();
  await expect(pass).toBeVisible();
  await settle(page);
  await page.route('**/gateway/**', (route) =>
    route.request().url().endsWith('/health_check') ? route.continue() : route.fulfill({ status: 503 }),
  );

  await page.goto('/tabs/more');
  await page.getByRole('button', { name: 'Boarding Pass' }).click();
  await expect(pass).toBeVisible();

  await page.goto(address);
  const notice = page.getByRole('alert').filter({ hasText: 'Saved on this device.', visible: true });
  await expect(notice).toBeVisible();
  await expect(page).toHaveURL(/my-trips-offline/);
  await expect(page.getByText('Could not load booking')).toBeHidden();

  await page.unrouteAll();
  await notice.getByRole('button', { name: 'Try Again' }).click();
  await expect(page).toHaveURL('/tabs/my-trips/trip/PASSES');
  await expect(notice).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'View Boarding Pass' }).first()).toBeVisible();
});

test('a traveller who loses the network on the payment page pays with the typed card once online again', async ({
  page,
  context,
  airline,
}) => {
  const { said, sales } = await openPayment(page, airline, 'Tunnel');
  await typeCard(page);
  await settle(page);
  await context.setOffline(true);
  await expect(page.getByText('Offline as of')).toBeVisible();
  await page.getByRole('button', { name: 'Pay Now' }).click();
  const stopped = page.getByRole('alert').filter({ hasText: 'nothing was charged' });
  await expect(stopped).toBeVisible();
  await stopped.getByRole('button').click();

  await context.setOffline(false);
  await expect(page.getByText('Offline as of')).toBeHidden();
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page).toHaveURL(/\/success/);
  expect(await sales()).toMatchObject([{ taken: said, price: said }]);
});
