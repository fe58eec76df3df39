import { expect, test } from './airline';

// On a slow connection, a script that index.html doesn't name costs a round of requests: the browser only learns of it from another script.
for (const address of [
  '/tabs/home',
  '/tabs/booking',
  '/tabs/booking/availability/outbound?origin=BOS&destination=DEN',
  '/tabs/my-trips',
  '/tabs/my-trips/trip/AHEADX?lastName=Kline',
  '/tabs/check-in/search',
  '/tabs/check-in/boarding-passes',
  '/tabs/flight-status',
  '/tabs/flight-status/details',
  '/tabs/more',
])
  test(`a first visit to ${address} runs only scripts that index.html names, and asks once for the flags`, async ({ page }) => {
    await page.addInitScript(() => {
      const shown = new Promise((resolve) => document.addEventListener('ionViewDidEnter', resolve, { capture: true, once: true }));
      Object.assign(window, {
        requests: shown.then(() => performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname)),
      });
    });
    await page.goto(address);
    const requested = await page.evaluate(() => (window as unknown as { requests: Promise<string[]> }).requests);
    const preloaded = await page
      .locator('link[rel=modulepreload], link[rel=preload][as=fetch]')
      .evaluateAll((links) => links.map((link) => new URL((link as HTMLLinkElement).href).pathname));
    const scripts = (paths: readonly string[]) => paths.filter((path) => path.endsWith('.js')).sort();
    expect(scripts(requested)).toEqual(scripts([...new Set(preloaded)]));
    expect(preloaded.filter((path) => path.startsWith('/flags/'))).toEqual(requested.filter((path) => path.startsWith('/flags/api/')));
  });

test('a script that is lost on the way is requested again, so that a reload opens the app', async ({ page }) => {
  // The browser itself may request the script more than once. Only the app's own request gets an answer.
  const lost = '**/main-*.js';
  await page.route(lost, (route) => (route.request().resourceType() === 'fetch' ? route.continue() : route.abort()));
  const again = page.waitForResponse((response) => response.url().includes('/main-') && response.request().resourceType() === 'fetch');
  await page.goto('/');
  await again;
  await page.unroute(lost);
  await page.reload();
  await expect(page.getByRole('tab', { name: 'Book' })).toBeVisible();
});

const WORDS = 'Snow and strong winds in the Northeast may delay or cancel flights from Boston and New York until Sunday evening.';

for (const [address, width] of [
  ['/tabs/home', 390],
  ['/tabs/home', 320],
  ['/tabs/booking', 320],
  ['/tabs/my-trips', 320],
  ['/tabs/flight-status', 320],
  ['/tabs/booking', 390],
  ['/tabs/booking', 1280],
] as const)
  test(`a long travel alert moves and covers nothing when it arrives on ${address} at ${width} px`, async ({ page }) => {
    await page.setViewportSize({ width, height: 640 });
    await page.addInitScript(() => {
      const shifts: number[] = [];
      new PerformanceObserver((list) =>
        list.getEntries().forEach((entry) => shifts.push((entry as PerformanceEntry & { value: number }).value)),
      ).observe({ type: 'layout-shift', buffered: true });
      Object.assign(window, { shifts });
    });
    await page.route('**/cms/**', async (route) => {
      if (!route.request().postData()?.includes('skinnyBannerCollection')) return route.fallback();
      const answer = await route.fetch();
      await new Promise((resolve) => setTimeout(resolve, 1500));
      return route.fulfill({ response: answer, body: (await answer.text()).replace('Snow in Denver may delay flights today.', WORDS) });
    });
    await page.goto(address);
    const alert = page.locator('shared-skinny-banner', { hasText: WORDS });
    await expect(alert).toBeVisible();
    const covered = await alert.evaluate((banner) => {
      const content = banner.previousElementSibling?.getBoundingClientRect();
      return content ? content.bottom - banner.getBoundingClientRect().top : 0;
    });
    expect(covered).toBeLessThanOrEqual(0);
    const shifts = await page.evaluate(() => (window as unknown as { shifts: number[] }).shifts);
    expect(shifts.reduce((sum, shift) => sum + shift, 0)).toBeLessThan(0.02);
  });
