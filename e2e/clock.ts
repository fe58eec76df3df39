import { test as base } from './airline';

export { expect } from './airline';

/** For roads that last days: a trip is bought, checked in, flown and landed in one of them. */
export const test = base.extend<{ moveClock: (to: Date | string) => Promise<void> }>({
  /** Sets the airline's clock and the browser's. Both go on from there, and the airline's is put right after the road. */
  moveClock: async ({ page }, use) => {
    await use(async (to) => {
      const now = new Date(to);
      await page.request.post('/sandbox/clock', { data: { now } });
      await page.clock.setSystemTime(now);
    });
    await page.request.post('/sandbox/clock', { data: {} });
  },
});
