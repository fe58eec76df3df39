import { cents, fillCard } from './card-form.js';
import { GOOD_CARD } from './plan.js';
import { button } from './steps.js';

const shown = (page) => page.locator('app-payment:not(.ion-page-hidden)');

async function chooseCard(page, card) {
  const form = page.locator('app-payment-details');
  // Another press on Pay after a refusal has already opened it.
  if (!(await form.isVisible())) {
    await shown(page).locator('booking-mobile-payment-methods-card button').click({ timeout: 10_000 });
    // After a refusal, the page's own button below the drawer also says "Credit Card".
    await page.locator('app-payment-methods').getByRole('button', { name: 'Credit Card' }).click({ timeout: 10_000 });
  }
  await form.getByLabel('CVV Code').waitFor({ timeout: 10_000 });
  await fillCard(form, card);
  await page.getByRole('button', { name: 'Apply Payment Method' }).click({ timeout: 10_000 });
  await form.waitFor({ state: 'detached', timeout: 10_000 });
}

/** Pays for the change of a booked trip, or accepts the refund. */
export const payStep = {
  name: 'payment',
  at: (page) => shown(page).locator('#ti-pay-button:not([aria-disabled=true]):not(:disabled)'),
  isLast: true,
  async prepare(page, plan, story) {
    // A card form that a double tap has opened hides the page from screen readers.
    const total = shown(page).locator('booking-mobile-payment-total-due-card');
    const [label, amount] = [
      await total.getByRole('heading', { includeHidden: true }).textContent(),
      await total.locator('app-price').innerText(),
    ];
    const isDue = label.startsWith('Total Due');
    const said = isDue ? cents(amount) : -cents(amount);
    // After a reload, the trip may be paid already.
    story.said = said || (story.said ?? 0);
    if (isDue && said) await chooseCard(page, story.ends ? GOOD_CARD : plan.card);
  },
};

/** This dialog can appear on any page. After it, the walk opens the trip again. */
export const soldOutStep = { name: 'sold out', at: button('View Available Options') };

/** The app doesn't know the outcome of the payment yet, and keeps asking the airline. */
export const waitStep = {
  name: 'unknown',
  at: (page) => shown(page).getByText("Please don't pay again").first(),
  ends: () => true,
};
