/** Only the requests that charge the card may contain this value. */
const SECURITY_CODE = '907';

/** Fills in the card form. For a stored card it has fewer fields. */
export async function fillCard(form, card, savesCard = false) {
  const fill = async (label, text) => {
    const field = form.getByLabel(label).first();
    if (await field.isVisible()) await field.fill(text, { timeout: 10_000 });
  };
  await fill('Name on Card', 'Wanda Walker');
  await fill('Card Number', card);
  await fill('Expiration Date', '04/31');
  await fill('CVV Code', SECURITY_CODE);
  const country = form.getByLabel('Country').first();
  // The address fields appear a little later.
  await country.waitFor({ timeout: 5000 }).catch(() => undefined);
  if (await country.isVisible()) await country.selectOption('US', { timeout: 10_000 });
  await fill('Address Line 1', '24 Harbor Street');
  await fill('ZIP', '02110');
  await fill('City', 'Boston');
  const state = form.getByLabel('State').first();
  if (await state.isVisible()) await state.selectOption('MA', { timeout: 10_000 });
  const save = form.locator('#save-card');
  if (savesCard && (await save.count())) await save.check({ force: true, timeout: 5000 });
}

export const cents = (text) => Math.round(Number(text.replace(/[^\d.]/g, '')) * 100);
