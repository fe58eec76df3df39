import { GOOD_CARD, planOf } from './plan.js';
import { endTrouble, order, salesFor, sellTrip } from './trip.js';

/** No such value may be found anywhere but in the requests that charge the card. */
const SECURITY_CODE = '9071';

const PAYMENT = '/tabs/booking/payment';
const PAY = '#submit-payment, #ti-submit-payment';
/** So long, in milliseconds, a traveller waits for the outcome: the app itself gives up after a minute and a half. */
const PATIENCE = 150_000;
const PRESSES = 6;

const wait = (millis) => new Promise((resolve) => setTimeout(resolve, millis));
/** A first name of its own for every walk; names hold letters only. */
const nameOf = (seed) => `Walk${[...String(seed)].map((digit) => 'abcdefghij'[digit]).join('')}`;
const cents = (text) => Math.round(Number(text.replace(/[^\d.]/g, '')) * 100);

/** Which of the things that a traveller can be left with shows; nothing while the app is at work. */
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

/** Waits until the same thing has been there for a while. */
async function settle(page, patience = PATIENCE) {
  const end = Date.now() + patience;
  let [last, since] = [undefined, Date.now()];
  while (Date.now() < end) {
    const now = await shown(page).catch(() => undefined);
    if (now !== last) [last, since] = [now, Date.now()];
    if (last && Date.now() - since > 700) return last;
    await wait(100);
  }
  return 'nothing';
}

/** As a press within the app does: back then stays within it, too. */
const openPayment = (page) =>
  page.evaluate((url) => {
    history.pushState(null, '', url);
    dispatchEvent(new PopStateEvent('popstate'));
  }, PAYMENT);

async function fillForm(page, { points, savesCard }, card) {
  if (points) await page.getByLabel('Apply TavroPoints').fill(String(points), { timeout: 10_000 });
  const form = page.getByRole('form', { name: 'payment info' });
  const fill = async (label, text) => {
    const field = form.getByLabel(label).first();
    if (await field.isVisible()) await field.fill(text, { timeout: 10_000 });
  };
  await fill('Name on Card', 'Wanda Walker');
  await fill('Card Number', card);
  await fill('Expiration Date', '04/31');
  await fill('CVV Code', SECURITY_CODE.slice(0, 3));
  const country = form.getByLabel('Country').first();
  // The address comes with the first look at the card.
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

const press = (page, options = { timeout: 10_000 }) => page.locator(PAY).first().click(options);

const habits = {
  'double tap': (page) => press(page, { timeout: 500, force: true }),
  reload: (page) => page.reload(),
  back: async (page) => {
    await page.goBack({ waitUntil: 'commit' });
    await wait(1000);
    if (!page.url().includes(PAYMENT) && !page.url().includes('/success')) await page.goForward({ waitUntil: 'commit' });
  },
  offline: async (page, { offlineFor }) => {
    await page.context().setOffline(true);
    await wait(offlineFor);
    await page.context().setOffline(false);
  },
  nothing: () => undefined,
};

/** Pays for one trip as a traveller would who meets trouble, and tells what was wrong in the end. */
export async function walk(browser, address, signIns, seed) {
  const plan = planOf(seed);
  const name = `${nameOf(seed)} ${plan.lastName}`;
  const trip = await sellTrip(address, nameOf(seed), plan.lastName);
  const context = await browser.newContext({
    storageState: signIns[plan.member],
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    // What moves while it waits would keep the machine busy.
    reducedMotion: 'reduce',
  });
  const page = await context.newPage();
  // A busy machine is slow, not wrong.
  page.setDefaultTimeout(60_000);
  const log = [];
  page.on('console', (message) => log.push(message.text()));
  await context.addInitScript((kept) => {
    if (sessionStorage.getItem('tavroSession') || sessionStorage.getItem('walked')) return;
    sessionStorage.setItem('walked', '1');
    for (const [key, value] of Object.entries(kept)) sessionStorage.setItem(key, JSON.stringify(value));
  }, trip);
  try {
    await page.goto(`${address}/tabs/booking/bags`);
    await page.getByRole('heading').first().waitFor();
    await openPayment(page);
    const story = await pay(page, address, plan);
    await endTrouble(address);
    if (story.screen !== 'booked') story.screen = await lookOnceMore(page, story);
    const kept = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }, location.href])).catch(() => '');
    return { seed, name, plan, ...story, faults: judge(story, await salesFor(address, name), plan), traces: [kept, ...log] };
  } finally {
    await context.close();
  }
}

async function pay(page, address, plan) {
  const story = { screen: await settle(page), said: 0, presses: 0, told: [] };
  let hasPaid = false;
  for (const trouble of plan.troubles) await order(address, trouble);
  while ((['ready', 'not loaded'].includes(story.screen) || story.screen.startsWith('/')) && story.presses < PRESSES) {
    story.presses += 1;
    // A phone without a network leads home.
    if (story.screen.startsWith('/')) await openPayment(page);
    else if (story.screen === 'not loaded') {
      const again = page.getByRole('button', { name: 'Try Again' }).first();
      // The page may have come by itself meanwhile.
      await again.click({ timeout: 10_000 }).catch(() => undefined);
    } else {
      // A form that changes under the fingers is filled in again.
      await fillForm(page, plan, hasPaid || story.presses > 2 ? GOOD_CARD : plan.card).catch(() => undefined);
      story.said = cents(
        await page
          .locator('app-total-due')
          .getByText(/^\$[\d,.]+$/)
          .first()
          .innerText(),
      );
      // The session may end meanwhile, and lead away.
      await press(page).catch(() => undefined);
      const isPaying = await begins(page);
      if (isPaying && !hasPaid) await live(page, plan);
      hasPaid ||= isPaying;
    }
    story.screen = await settle(page);
    story.told.push(...(await page.locator('.toast-container [role=alert]').allInnerTexts()));
  }
  return story;
}

/** Whether the press has led to a payment, and not to a question. */
const begins = (page) =>
  page
    .getByText('We are booking your trip')
    .waitFor({ timeout: 5000 })
    .then(() => true)
    .catch(() => page.url().includes('/success'));

/** What the traveller does while the airline is at work. Where it comes too late for that, it doesn't happen. */
async function live(page, plan) {
  for (const { habit, after } of plan.habits) {
    await wait(after);
    if (!page.url().includes('/success')) await Promise.resolve(habits[habit](page, plan)).catch(() => undefined);
  }
}

/** Who was told nothing certain opens the page again. */
async function lookOnceMore(page, { screen }) {
  if (screen !== 'unknown' && screen !== 'nothing') return screen;
  await page.reload().catch(() => undefined);
  return settle(page);
}

/** Compares the last screen with the airline's record. */
function judge({ screen, said }, sales, { lastName, points }) {
  const sum = (field) => sales.reduce((total, sale) => total + sale[field], 0);
  const [taken, price] = [sum('taken'), sales[0]?.price ?? 0];
  const faults = [];
  if (sales.length > 1) faults.push(`booked ${sales.length} times`);
  if (taken > price) faults.push(`charged ${taken} for ${price}`);
  if (screen === 'booked' && (!sales.length || taken < price)) faults.push(`shown as booked, and ${taken} of ${price} is paid`);
  // The rest of a short payment is asked for, and the traveller may give up.
  if (screen !== 'booked' && screen !== 'unknown' && taken && lastName !== 'Short')
    faults.push(`charged ${taken}, and the screen says "${screen}"`);
  // A point is a cent, and a page that was loaded anew begins without them.
  if (screen === 'booked' && ![taken, taken - points].includes(said) && lastName !== 'Short')
    faults.push(`Pay said ${said}, and ${taken} was charged`);
  if (screen === 'nothing') faults.push('the screen never told anything');
  return faults;
}
