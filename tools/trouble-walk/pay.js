import { cents, fillCard } from './card-form.js';
import { awaitMoments, closeMessages, findsOutOnReload, live, openInApp } from './habits.js';
import { GOOD_CARD, NEVER_BOOKED } from './plan.js';
import { order, sellTrip } from './trip.js';
import { settle, wait } from './waits.js';

const PAYMENT = '/tabs/booking/payment';
const PAY = '#submit-payment, #ti-submit-payment';
const PRESSES = 6;

/** Names the screen that the traveller is left with, or returns undefined while the app is at work. */
async function shown(page) {
  const isVisible = (locator) => locator.first().isVisible();
  if (page.url().includes('/success')) return 'booked';
  if (await isVisible(page.getByRole('button', { name: 'View Available Options' }))) return 'sold out';
  if (await isVisible(page.getByRole('button', { name: 'Try Again' }))) return 'not loaded';
  if (!page.url().includes(PAYMENT)) return new URL(page.url()).pathname;
  const pay = page.locator(PAY).first();
  if (!(await pay.isVisible())) return undefined;
  if (await isVisible(page.getByText("Please don't pay again"))) return 'unknown';
  return (await pay.isEnabled()) && !(await pay.getAttribute('aria-busy')) ? 'ready' : undefined;
}

const settled = async (page) => (await settle(page, () => shown(page))) ?? 'nothing';

const press = (page, options = { timeout: 10_000 }) => page.locator(PAY).first().click(options);

async function fillForm(page, { points, savesCard, isProtected }, card) {
  if (points) {
    const field = page.getByLabel('Apply TavroPoints');
    if (!(await field.isVisible())) await page.getByRole('button', { name: /^Promo Code/ }).click({ timeout: 10_000 });
    await field.fill(String(points), { timeout: 10_000 });
  }
  await fillCard(page.getByRole('form', { name: 'payment info' }), card, savesCard);
  // The offer appears once the address is filled in.
  const protection = page.getByTestId(`insurance-${isProtected ? 'yes' : 'no'}-input`).filter({ visible: true });
  if (await settle(page, () => protection.isVisible(), 5000)) await protection.check({ timeout: 5000 });
}

async function reserveRoom(page) {
  await page.locator('shared-hotels-availability-card').filter({ hasText: 'The Juniper' }).getByRole('button').click();
  await page.getByRole('button', { name: 'Reserve Standard Room' }).click();
  await page.waitForURL('**/extras');
}

/** What is bought after the flight: its request, the choice in the plan, and what the app says when it hasn't been bought. */
const EXTRAS = [
  ['purchase', 'isProtected', /trip protection|extras/i],
  ['book', 'hotel', /hotel|room|extras/i],
];

function judgeExtras({ screen, calls, told, confirmed = '' }, plan) {
  return EXTRAS.flatMap(([request, choice, words]) => {
    const bought = calls.filter(({ operation, isDone }) => operation === request && isDone).length;
    if (bought > 1) return [`${choice}: bought ${bought} times`];
    const isMissing = plan[choice] && screen === 'booked' && !bought && ![...told, confirmed].some((text) => words.test(text));
    return isMissing ? [`${choice}: not bought, and nobody said so`] : [];
  });
}

async function walk(page, address, plan) {
  const story = { screen: await settled(page), said: 0, presses: 0 };
  let hasPaid = false;
  for (const trouble of plan.troubles) await order(address, trouble);
  while ((['ready', 'not loaded'].includes(story.screen) || story.screen.startsWith('/')) && story.presses < PRESSES) {
    story.presses += 1;
    // The app may have left the page, for instance because the session had ended.
    if (story.screen.startsWith('/')) await openInApp(page, PAYMENT);
    else if (story.screen === 'not loaded') {
      const again = page.getByRole('button', { name: 'Try Again' }).first();
      // The page may have loaded by itself in the meantime.
      await again.click({ timeout: 10_000 }).catch(() => undefined);
    } else {
      // If the form changes while it is filled in, the next round fills it in again.
      await fillForm(page, plan, hasPaid || story.presses > 2 ? GOOD_CARD : plan.card).catch(() => undefined);
      story.said = cents(
        await page.locator('booking-mobile-payment-total-due-card app-price').filter({ visible: true }).first().innerText(),
      );
      await closeMessages(page);
      const moments = hasPaid ? [] : awaitMoments(page, plan);
      // The session may have ended in the meantime, which leads to another page.
      await press(page).catch(() => undefined);
      const isPaying = await begins(page);
      const isAway = () => !page.url().includes(PAYMENT) && !page.url().includes('/success');
      if (isPaying && !hasPaid) await live(page, plan, { moments, press: (options) => press(page, options), isAway });
      hasPaid ||= isPaying;
    }
    story.screen = await settled(page);
  }
  return story;
}

/** Tells whether the press started a payment, and didn't open a question. */
const begins = (page) =>
  page
    .getByText('We are booking your trip')
    .waitFor({ timeout: 5000 })
    .then(() => true)
    .catch(() => page.url().includes('/success'));

/** A traveller whose trip isn't booked opens the page again, now that the trouble is over. */
async function lookOnceMore(page, story) {
  const isKnown = await findsOutOnReload(page);
  return { ...story, isKnown, screen: await settled(page) };
}

/** Compares the last screen with the airline's records. */
function judge(story, sales, plan) {
  const { screen, said, presses, isKnown = true } = story;
  const { lastName, points, isProtected, hotel } = plan;
  const sum = (field) => sales.reduce((total, sale) => total + sale[field], 0);
  const [taken, price] = [sum('taken'), sales[0]?.price ?? 0];
  const faults = judgeExtras(story, plan);
  if (sales.length > 1) faults.push(`booked ${sales.length} times`);
  if (taken > price) faults.push(`charged ${taken} for ${price}`);
  if (screen === 'booked' && (!sales.length || taken < price)) faults.push(`shown as booked, and ${taken} of ${price} is paid`);
  // After a partial payment the app asks for the rest, and the traveller may give up.
  if (screen !== 'booked' && screen !== 'unknown' && taken && lastName !== 'Short')
    faults.push(`charged ${taken}, and the screen says "${screen}"`);
  // A point is worth a cent, and after a reload the page no longer applies points.
  if (screen === 'booked' && !isProtected && !hotel && ![taken, taken - points].includes(said) && lastName !== 'Short')
    faults.push(`Pay said ${said}, and ${taken} was charged`);
  if (screen === 'booked' && sum('pointsTaken') !== sum('points'))
    faults.push(`${sum('pointsTaken')} of ${sum('points')} points are taken`);
  if (screen === 'nothing') faults.push('the screen never told anything');
  if (!isKnown || screen === 'unknown') faults.push('the trouble is over, and the app still does not know how the payment went');
  if (presses === PRESSES && !taken && screen === 'ready' && !NEVER_BOOKED.includes(lastName)) faults.push('nobody gets any further');
  return faults;
}

/** The traveller pays for a new booking. */
export const pay = {
  done: 'booked',
  operations: [
    ...['addPayments', 'commitBookingV2', 'bookingStatus', 'bookingRetrieve', 'bookingFromState', 'AddStoredPayment'],
    ...['purchase', 'book', 'price_check'],
  ],
  // Noah types in a card. Maya has stored cards and points, and Grace pays for the flight with points.
  members: ['noah', 'noah', 'maya', 'grace'],
  choose: ({ member, card, random }) => ({
    points: member === 'maya' && random() < 0.5 ? 300 : 0,
    // The app would offer a stored card first next time, even one that the bank always declines.
    savesCard: random() < 0.3 && card === GOOD_CARD,
    // An award flight costs too few dollars to be insured.
    isProtected: random() < 0.3 && member !== 'grace',
    hotel: random() < 0.3,
  }),
  begin: async (address, firstName, { lastName, member, hoursAhead }) => ({
    kept: await sellTrip(address, firstName, lastName, { inPoints: member === 'grace', hoursAhead }),
  }),
  async walk(page, address, plan, _trip, endTrouble) {
    await page.goto(`${address}/tabs/booking/${plan.hotel ? 'hotels' : 'bags'}`);
    await page.getByRole('heading').first().waitFor();
    if (plan.hotel) await reserveRoom(page);
    await openInApp(page, PAYMENT);
    const story = await walk(page, address, plan);
    await endTrouble();
    if (story.screen !== 'booked') return lookOnceMore(page, story);
    if (!plan.hotel) return story;
    // The page waits for the hotel's answer, and then says how it went.
    await wait(page, 5000);
    await settle(page, () => page.getByText('wrapping up your hotel').isHidden());
    const texts = await page.getByRole('status').filter({ visible: true }).allInnerTexts();
    return { ...story, confirmed: texts.join(' ') };
  },
  judge,
};
