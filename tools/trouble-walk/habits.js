import { wait } from './waits.js';

const habits = {
  'double tap': (_page, { press }) => press({ timeout: 500, force: true }),
  reload: (page) => page.reload(),
  back: async (page, { isAway }) => {
    await page.goBack({ waitUntil: 'commit' });
    await wait(1000);
    if (isAway()) await page.goForward({ waitUntil: 'commit' });
  },
  offline: async (page, _, { offlineFor }) => {
    await page.context().setOffline(true);
    await wait(offlineFor);
    await page.context().setOffline(false);
  },
  nothing: () => undefined,
};

/** Does what the traveller does while the airline is at work. Skips it once the app shows success. */
export async function live(page, plan, moment) {
  for (const { habit, after } of plan.habits) {
    await wait(after);
    if (!page.url().includes('/success')) await Promise.resolve(habits[habit](page, moment, plan)).catch(() => undefined);
  }
}

/** Navigates as a link in the app does, so that the back button stays in the app. */
export const openInApp = (page, url) =>
  page.evaluate((path) => {
    history.pushState(null, '', path);
    dispatchEvent(new PopStateEvent('popstate'));
  }, url);
