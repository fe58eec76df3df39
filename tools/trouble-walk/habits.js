import { order } from './trip.js';
import { leap, settle, wait, waitUntil } from './waits.js';

/** How long, in milliseconds, a habit waits for its request, which may never be sent. */
const MOMENT_LIMIT = 15_000;

const setHidden = (page, isHidden) =>
  page.evaluate((value) => {
    Object.defineProperty(document, 'hidden', { configurable: true, value });
    document.dispatchEvent(new Event('visibilitychange'));
  }, isHidden);

const habits = {
  'double tap': (_page, { press }) => press({ timeout: 500, force: true }),
  reload: (page) => page.reload(),
  back: async (page, { isAway }) => {
    await page.goBack({ waitUntil: 'commit' });
    await wait(page, 1000);
    if (isAway()) await page.goForward({ waitUntil: 'commit' });
  },
  offline: async (page, _, { offlineFor }) => {
    await page.context().setOffline(true);
    await wait(page, offlineFor);
    await page.context().setOffline(false);
  },
  'copied tab': async (page) => {
    const copy = page.context().waitForEvent('page');
    await page.evaluate(() => void window.open(location.href));
    await wait(page, 4000);
    await (await copy).close();
  },
  // The browser opens the tab again with the storage that it had.
  'closed tab': async (page) => {
    const url = page.url();
    await page.goto('about:blank');
    await wait(page, 3000);
    await page.goto(url);
  },
  background: async (page, _, { awayFor }) => {
    await setHidden(page, true);
    await leap(page, awayFor, true);
    await setHidden(page, false);
  },
  // The airline no longer accepts the login, and the identity provider doesn't renew it.
  'login ends': async (page) => {
    const { origin } = new URL(page.url());
    await order(origin, { operation: 'getPerson', code: 'H1', times: 20 });
    await order(origin, { operation: 'oauth/token', status: 403, times: 20 });
    await page.reload();
  },
};

/** Call it before the press, which may send the requests at once. */
export const awaitMoments = (page, { habits: planned }) =>
  planned.map(({ at }) => at && page.waitForRequest((request) => request.url().includes(at), { timeout: 0 }).catch(() => undefined));

/** Does what the traveller does while the airline is at work. Once the app shows success, only the network can still fail. */
export async function live(page, plan, moment) {
  for (const [i, { habit, after }] of plan.habits.entries()) {
    if (habit === 'nothing') continue;
    const due = moment.moments[i];
    await (due ? waitUntil(page, due, MOMENT_LIMIT) : wait(page, after));
    if (habit === 'offline' || !page.url().includes('/success'))
      await Promise.resolve(habits[habit](page, moment, plan)).catch(() => undefined);
  }
}

/** Fills in the identity provider's own login page. */
export async function logIn(page, member) {
  await page.getByLabel('Email Address').fill(`${member}@tavro.example`);
  await page.getByLabel('Password').fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue' }).click();
}

export const isOutcomeKnown = (page) => page.evaluate(() => !sessionStorage.getItem('pendingCommit')).catch(() => false);

/** Opens the page again, now that the trouble is over, and tells whether the app finds out how the last commit went. */
export async function findsOutOnReload(page) {
  await page.reload().catch(() => undefined);
  return !!(await settle(page, () => isOutcomeKnown(page)));
}

/** Closes the messages at the bottom of the screen, which may cover the next button. */
export async function closeMessages(page) {
  const plain = page.locator('.plain-notices').getByRole('button', { name: 'Close' });
  for (const close of await page.locator('.toast-container').getByRole('button').or(plain).all())
    await close.click({ timeout: 2000 }).catch(() => undefined);
}

/** Navigates as a link in the app does, so that the back button stays in the app. */
export const openInApp = (page, url) =>
  page.evaluate((path) => {
    history.pushState(null, '', path);
    dispatchEvent(new PopStateEvent('popstate'));
  }, url);
