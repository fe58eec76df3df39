import { test as base } from './airline';

export { expect } from './airline';

/** For tests that last days: a traveller buys a trip, checks in, flies and lands in a single one. */
export const test = base.extend<{
  moveClock: (to: Date | string) => Promise<void>;
  comeBackAfter: (minutes: number) => Promise<void>;
}>({
  /** Sets the clocks of the airline and of the browser. Both keep running from there. */
  moveClock: async ({ page }, use) => {
    await use(async (to) => {
      const now = new Date(to);
      await page.request.post('/sandbox/clock', { data: { now } });
      await page.clock.setSystemTime(now);
    });
  },
  /** Leaves the app, and returns to it so many minutes later. */
  comeBackAfter: async ({ page, moveClock }, use) => {
    const setHidden = (isHidden: boolean) =>
      page.evaluate((value) => {
        Object.defineProperty(document, 'hidden', { configurable: true, value });
        document.dispatchEvent(new Event('visibilitychange'));
      }, isHidden);
    await use(async (minutes) => {
      await setHidden(true);
      await moveClock(new Date((await page.evaluate(() => Date.now())) + minutes * 60_000));
      await setHidden(false);
    });
  },
});
