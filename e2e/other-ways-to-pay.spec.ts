/*
 * Drives the payment page with ways to pay other than the plain card form: a wallet sheet, a
 * monthly plan, and the airline's own card, which a bank page grants. The tests that pay open a
 * sold trip, go through a refusal or a detour, and then check the sales that the sandbox airline
 * recorded. Amounts are compared in whole cents. The wallet and monthly tests finally search the
 * recorded requests and the browser's storage for the payment secret, so that search has to come
 * after the successful payment.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { openPayment, openSoldTrip } from './open-payment';

/**
 * Covers just the path that expectNoTrace reads. The recorded calls are untyped JSON, so this
 * shape is asserted by a cast and not checked at run time.
 */
interface AddedPayments {
  body: { variables: { input: { payments: { paymentFields: Record<string, string> }[] } } };
}

/** Expects the secret of a payment only in the request that pays: in no other request, and not on the device. */
async function expectNoTrace(page: Page, field: string) {
  const calls = (await (await page.request.get('/sandbox/calls')).json()) as { operation: string }[];
  const paid = calls.filter(({ operation }) => operation === 'addPayments') as unknown as AddedPayments[];
  // A refused try can leave an addPayments call of its own, so the last one is taken as the one
  // that paid. If no such call was recorded, this line throws and the test fails.
  const secret = paid.at(-1)!.body.variables.input.payments[0]!.paymentFields[field]!;
  // A short value could turn up elsewhere by chance. The length makes a match below mean a real
  // leak, and shows that the field was really filled.
  expect(secret.length).toBeGreaterThan(12);
  const others = calls.filter(({ operation }) => operation !== 'addPayments');
  expect(JSON.stringify(others)).not.toContain(secret);
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))).not.toContain(secret);
}

for (const wallet of ['Apple Pay', 'Google Pay']) {
  test(`a traveller closes ${wallet}, tries two cards that are refused, and then pays the stated total once @desk`, async ({
    page,
    airline,
  }, { project }) => {
    // The first five letters of the wallet and the project name, such as "Apple" plus the project,
    // give each run its own passenger. The sales are looked up by that name, so parallel runs
    // don't count each other's.
    const { said, sales } = await openPayment(page, airline, `${wallet.slice(0, 5)}${project.name}`);
    await page.getByRole('radio', { name: wallet }).check();
    const button = page.getByRole('button', { name: `Book with ${wallet}` });
    const sheet = page.getByRole('dialog', { name: wallet });
    await button.click();
    // The sheet shows dollars while said is in cents: 41230 becomes $412.30.
    await expect(sheet).toContainText(`$${(said / 100).toFixed(2)}`);
    await sheet.getByRole('button', { name: 'Cancel' }).click();
    // Closing the sheet is the traveller's choice, so none of the error messages may appear.
    await expect(page.getByText(/not available|not supported|a problem/)).toHaveCount(0);

    await button.click();
    // The position in the list decides the outcome: index 2 is a card type that the wallet can't
    // use here, index 1 is a card that gets refused. The last try below chooses nothing and pays
    // with the preselected card.
    await sheet.getByLabel('Card').selectOption({ index: 2 });
    await sheet.getByRole('button', { name: 'Pay' }).click();
    await expect(page.getByText(`This card type is not supported with ${wallet}.`)).toBeVisible();

    await button.click();
    await sheet.getByLabel('Card').selectOption({ index: 1 });
    await sheet.getByRole('button', { name: 'Pay' }).click();
    await expect(page.getByText('Looks like your payment didn’t go through.')).toBeVisible();
    // The new message has to replace the one from the try before, not join it.
    await expect(page.getByText('This card type is not supported')).toBeHidden();
    expect(await sales()).toEqual([]);

    await button.click();
    await sheet.getByRole('button', { name: 'Pay' }).click();
    await expect(page).toHaveURL(/\/success/);
    // An array must match in length too, so this also proves that the two failed tries and the
    // cancelled one left no second sale.
    expect(await sales()).toMatchObject([{ taken: said, price: said }]);
    await expectNoTrace(page, 'DigitalWallet::EncryptedData');
  });
}

test('a traveller needs a new monthly plan after a refused payment, and then pays the stated total once @desk', async ({ page, airline }, {
  project,
}) => {
  const { said, sales } = await openPayment(page, airline, `Monthly${project.name}`);
  await page.getByRole('tab', { name: /Pay Monthly from \$\d+\/mo/ }).click();
  await page.getByRole('radio', { name: /^No, I will travel/ }).check();
  const complete = page.getByRole('button', { name: 'Complete Booking' });
  // Opens the plan anew on each call, because both a cancelled dialog and a refused payment leave
  // the traveller without an accepted plan.
  const choose = async (answer: string) => {
    await page.getByRole('button', { name: 'See Your Plan' }).click();
    await page.getByRole('dialog', { name: 'Pay Monthly' }).getByRole('button', { name: answer }).click();
  };
  await choose('Cancel');
  await expect(complete).toBeDisabled();
  await choose('Accept Plan');
  // Has to be set before the click that it should hit. It isn't cleared afterwards, and the second
  // try is expected to succeed, so the test relies on it striking one call.
  await page.request.post('/sandbox/trouble', { data: { operation: 'addPayments', code: 'B37' } });
  await complete.click();
  await expect(page.getByText('Looks like your payment didn’t go through.')).toBeVisible();
  // The refusal uses up the accepted plan. The button stays disabled until a plan is accepted
  // again.
  await expect(complete).toBeDisabled();
  await choose('Accept Plan');
  // The second click of the pair must not pay again. The single sale expected below would become
  // two.
  await complete.dblclick();
  await expect(page).toHaveURL(/\/success/);
  expect(await sales()).toMatchObject([{ taken: said, price: said }]);
  const told = (operation: string) => page.request.get(`/sandbox/calls?operation=pay-monthly/${operation}`).then((reply) => reply.json());
  // These reports to the provider may arrive after the success page is shown, hence the polling.
  // One error belongs to the refused try, and one confirmation carries the full amount in cents.
  await expect.poll(() => told('error')).toHaveLength(1);
  await expect.poll(() => told('confirm')).toMatchObject([{ body: { cents: said } }]);
  await expectNoTrace(page, 'ACCTNO');
});

test('a traveller whom the pay-monthly provider turns down can pay by card', async ({ page, airline }) => {
  await openPayment(page, airline, 'Turned');
  // The offer of trip protection changes what is due, and the provider makes a new offer then.
  await expect(page.getByRole('heading', { name: /^Protect / })).toBeVisible();
  await page.getByRole('tab', { name: /Pay Monthly/ }).click();
  await page.getByRole('button', { name: 'See Your Plan' }).click();
  await page.getByRole('button', { name: 'Be Turned Down' }).click();
  // Being turned down takes the whole tab away, and the card form has to come back by itself,
  // without a reload.
  await expect(page.getByRole('tab', { name: /Pay Monthly/ })).toHaveCount(0);
  await expect(page.getByLabel('Card Number')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pay Now' })).toBeVisible();
});

test('the airline’s card is offered only without a room, and pays as soon as the bank grants it, also after a reload', async ({
  page,
  context,
  airline,
}) => {
  const { sales } = await openSoldTrip(page, airline, 'Granted', '/tabs/booking/hotels', 'maya');
  await page.locator('shared-hotels-availability-card').filter({ hasText: 'The Juniper' }).getByRole('button').click();
  await page.getByRole('button', { name: 'Reserve Standard Room' }).click();
  await page.getByRole('button', { name: /^Continue to Checkout/ }).click();
  const calls = (operation: string) => page.request.get(`/sandbox/calls?operation=${operation}`).then((reply) => reply.json());
  // The offer's absence proves something only after the page has had time to ask. Waiting for this
  // call keeps the count of zero below from passing too early.
  await expect.poll(() => calls('PostIn')).toHaveLength(1);
  const apply = page.getByRole('button', { name: 'Apply now' });
  await expect(page.getByText(/^The lodging payment will be processed in/)).toBeVisible();
  await expect(apply).toHaveCount(0);

  await page.getByRole('button', { name: 'Remove', exact: true }).click();
  await page.getByRole('button', { name: 'Remove My Hotel' }).click();
  // The wait for the new tab starts together with the click. If it started after the click, the
  // tab could open unnoticed and the test would hang.
  const [bank] = await Promise.all([context.waitForEvent('page'), apply.click()]);
  await page.bringToFront();
  // The reload throws away what the page held in memory while the bank's tab stays open, so the
  // grant has to reach a page that didn't open that tab.
  await page.reload();
  await bank.bringToFront();
  await bank.getByRole('button', { name: 'The card is granted, and pays at once.' }).click();
  await page.bringToFront();
  await page.getByRole('button', { name: 'Apply Payment Method' }).click();
  await expect(page.getByRole('heading', { name: 'Welcome to the card' })).toBeVisible();
  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page).toHaveURL(/\/success/);
  const [sale] = await sales();
  // The total was never read from the page in this test, so the sale is compared with its own
  // price.
  expect(sale).toMatchObject({ taken: sale!.price });
  // One call with one payment: the granted card pays everything, and no stored card of the member
  // is used beside it.
  expect(await calls('addPayments')).toMatchObject([{ body: { variables: { input: { payments: [{ paymentMethodCode: 'VB' }] } } } }]);
});
