/*
 * Pays for a trip by card while something goes wrong: a refusal, a reload, a closed app, a lost
 * request, an ended login or a sold-out hotel. Each test prepares a sold trip, types a card, sets
 * up the trouble and then presses Pay Now. The sales recorded by the sandbox airline decide the
 * outcome, since a page that shows success could still have charged twice or not at all.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { openPayment, openSoldTrip, typeCard } from './open-payment';
import { actAsPhone } from './phone';

const pay = (page: Page) => page.getByRole('button', { name: 'Pay Now' });

test('a traveller whose card is declined keeps the address, and pays the stated total once with another card @desk', async ({
  page,
  airline,
}, { project }) => {
  const { said, sales } = await openPayment(page, airline, `Declined${project.name}`);
  // This number is the one that gets declined. The default number of typeCard is accepted.
  await typeCard(page, '4000 0000 0000 0002');
  await pay(page).click();
  await expect(page.getByRole('alert').getByText('Looks like your payment didn’t go through.')).toHaveCount(1);
  await expect(page.getByLabel('Address Line 1')).toHaveValue('24 Harbor Street');
  // The security code is cleared after a refusal while the address stays, so the next try has to
  // type the code again.
  await expect(page.getByLabel('CVV Code')).toHaveValue('');
  expect(await sales()).toEqual([]);
  // The message doesn't cover the end of the page. Only what isn't covered can be pressed.
  await page.getByRole('link', { name: '24 Hour Risk-Free Cancellation' }).click({ trial: true });

  await page.getByLabel('Card Number').fill('4111 1111 1111 1111');
  await page.getByLabel('CVV Code').fill('907');
  // A double click would show up as two sales below if the button accepted both presses.
  await pay(page).dblclick();
  await expect(page).toHaveURL(/\/success/);
  expect(await sales()).toMatchObject([{ taken: said, price: said }]);
});

test('a traveller who reloads the page while the airline confirms the trip pays only once', async ({ page, airline }) => {
  const { said, sales } = await openPayment(page, airline, 'Reload');
  await typeCard(page);
  // Two status answers, each five seconds late, keep the page waiting after the trip is already
  // sold. That gap is what the reload has to hit.
  await page.request.post('/sandbox/trouble', { data: { operation: 'bookingStatus', late: 5000, times: 2 } });
  await pay(page).click();
  // Reloading before the sale exists would test an unsent payment instead of an unconfirmed one.
  await expect.poll(async () => (await sales()).length).toBe(1);
  await page.reload();
  await expect(page).toHaveURL(/\/success/);
  expect(await sales()).toMatchObject([{ taken: said }]);
  // Joins both storages into one text, so the card number, the code and the pending commit can be
  // searched for at once.
  const kept = () => page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }));
  // The app forgets the payment once its page has slid out.
  await expect.poll(kept).not.toMatch(/4111 ?1111|"907"|pendingCommit/);
});

test('a traveller whose phone closes the app before the outcome is known sees the confirmation at the next start', async ({
  page,
  context,
  airline,
}) => {
  await actAsPhone(page);
  // Set before the trip is opened, so that the login page already loads with the switch on.
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  const { sales } = await openSoldTrip(page, airline, 'Closed', '/login?returnUrl=/tabs/booking/payment');
  await typeCard(page);
  await page.request.post('/sandbox/trouble', { data: { operation: 'bookingStatus', late: 5000, times: 2 } });
  await pay(page).click();
  await expect.poll(async () => (await sales()).length).toBe(1);
  // The context stays open, so localStorage survives for the next page, while the sessionStorage
  // of this page is gone. The new start can rely only on what was kept in the former.
  await page.close();

  const next = await context.newPage();
  // The phone setup belongs to a page, so the new one needs it again, before its first load.
  await actAsPhone(next);
  await next.goto('/');
  await expect(next.getByText('YOUR BOOKING IS CONFIRMED')).toBeVisible();
  expect(await sales()).toHaveLength(1);
  // The phone forgets the payment too.
  const kept = () => next.evaluate(() => JSON.stringify({ ...localStorage }));
  await expect.poll(kept).not.toMatch(/pendingCommit/);
});

test('a payment whose commit never arrived is sent again and books the trip once', async ({ page, airline }) => {
  const { said, sales } = await openPayment(page, airline, 'Dropped');
  await typeCard(page);
  // Differs from a refusal: the commit gets lost, so the app has to find out by itself and send it
  // again. That takes time, which is why the success page gets 20 seconds.
  await page.request.post('/sandbox/trouble', { data: { operation: 'commitBookingV2', dropped: true } });
  await pay(page).click();
  await expect(page).toHaveURL(/\/success/, { timeout: 20_000 });
  expect(await sales()).toMatchObject([{ taken: said, price: said }]);
});

test('a traveller whose login ends while the trip is being paid still learns that it is booked', async ({ page, airline }) => {
  const { said, sales } = await openPayment(page, airline, 'Ended');
  await typeCard(page);
  await page.request.post('/sandbox/trouble', { data: { operation: 'bookingStatus', late: 5000, times: 2 } });
  await pay(page).click();
  await expect.poll(async () => (await sales()).length).toBe(1);
  // Set up only after the sale, or the login would end before the payment. Both the profile and
  // the token request fail 20 times, so a few retries don't bring the login back.
  await page.request.post('/sandbox/trouble', { data: { operation: 'getPerson', code: 'H1', times: 20 } });
  await page.request.post('/sandbox/trouble', { data: { operation: 'oauth/token', status: 403, times: 20 } });
  await page.reload();
  await expect(page).toHaveURL(/\/success/, { timeout: 20_000 });
  await expect(page.getByText('YOUR BOOKING IS CONFIRMED')).toBeVisible();
  expect(await sales()).toMatchObject([{ taken: said }]);
});

test('a member pays with the typed card, not the stored one, after the reserved hotel has sold out', async ({ page, airline }) => {
  const { sales } = await openSoldTrip(page, airline, 'Typed', '/tabs/booking/hotels', 'maya');
  await page.locator('shared-hotels-availability-card').filter({ hasText: 'The Juniper' }).getByRole('button').click();
  await page.getByRole('button', { name: 'Reserve Standard Room' }).click();
  await page.getByRole('button', { name: /^Continue to Checkout/ }).click();
  await typeCard(page, '5555 5555 5555 4444');
  // Must be in place before Pay Now is pressed. The room was free when it was reserved, and this
  // answer makes it sold out at the last check.
  await page.route(/price_check/, (route) => route.fulfill({ json: { status: 'sold_out' } }));
  await pay(page).click();
  await page.getByRole('button', { name: 'Remove hotel and checkout now' }).click();
  await expect(page).toHaveURL(/\/success/);
  expect(await sales()).toHaveLength(1);
  // Takes the first addPayments call. Its card number without spaces shows that the typed card was
  // sent, although this member also has stored ones.
  const [{ body }] = (await (await page.request.get('/sandbox/calls?operation=addPayments')).json()) as [{ body: unknown }];
  expect(body).toMatchObject({
    variables: { input: { payments: [{ paymentMethodCode: 'MC', paymentFields: { ACCTNO: '5555555555554444' } }] } },
  });
});
