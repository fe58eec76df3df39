import { expect, test } from './airline';
import { addProtection, openPayment, readTotalDue, typeCard } from './open-payment';
import { translate } from './translator';

test('a traveller whose browser translates the page reads what is new on it, and pays the total that it shows @desk', async ({
  page,
  airline,
}, { project }) => {
  const errors: Error[] = [];
  page.on('pageerror', (error) => errors.push(error));
  const { said, sales } = await openPayment(page, airline, `Translated${project.name}`);
  await translate(page);
  await typeCard(page);
  const offer = page.getByText(/^\s*Yes, add protection for only \$\d+\.\d\d ~$/);
  await expect(offer).toBeVisible();
  await addProtection(page);
  await expect(page.getByText('Success! Your trip is protected! ~')).toBeVisible();
  await expect(offer).toBeHidden();
  await expect.poll(() => readTotalDue(page)).toBeGreaterThan(said);
  const shown = await readTotalDue(page);

  await page.getByRole('button', { name: 'Pay Now' }).click();
  await expect(page).toHaveURL(/\/success/);
  const [{ taken }] = (await sales()) as [{ taken: number }];
  const [{ body }] = await (await page.request.get('/sandbox/calls?operation=purchase')).json();
  expect(taken + Math.round(Number(body.variables.input.purchase.totalPremium) * 100)).toBe(shown);
  expect(errors).toEqual([]);
});
