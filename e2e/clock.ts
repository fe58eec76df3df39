import { test as base } from './airline';

export { expect } from './airline';

/** For tests that last days: a traveller buys a trip, checks in, flies and lands in a single one. */
export const test = base.extend<{ moveClock: (to: Date | string) => Promise<void> }>({
  /** Sets the clocks of the airline and of the browser. Both keep running from there. */
  moveClock: async ({ page }, use) => {
    await use(async (to) => {
      const now = new Date(to);
      await page.request.post('/sandbox/clock', { data: { now } });
      await page.clock.setSystemTime(now);
    });
  },
});
