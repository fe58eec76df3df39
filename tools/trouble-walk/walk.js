import { planOf } from './plan.js';
import { callsOf, endTrouble, forgetCalls, salesFor } from './trip.js';
import { quicken, setAirlineClock } from './waits.js';

/** In milliseconds of real time. */
const LONGEST_WALK = 180_000;

/** Makes a unique first name for each walk. It has no digits, because names may contain only letters. */
const nameOf = (seed) => `Walk${[...String(seed)].map((digit) => 'abcdefghij'[digit]).join('')}`;

/** Opens a phone's browser with the storage of an earlier visit, and logs the app's notices and uncaught errors. */
async function takePhone(browser, address, storageState, kept) {
  const context = await browser.newContext({
    storageState,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    // Animations would keep the machine busy while the walk waits.
    reducedMotion: 'reduce',
  });
  await context.clock.install();
  // Logs uncaught errors before the app's own handlers take them.
  await context.addInitScript(() => {
    const note = (error) => console.error(`UNCAUGHT ${error?.stack ?? JSON.stringify(error)}`);
    // A picture or script that fails to load sends a plain event, which doesn't count.
    addEventListener('error', (event) => event instanceof ErrorEvent && note(event.error ?? event.message), true);
    addEventListener('unhandledrejection', ({ reason }) => note(reason), true);
    // Most notices disappear after some seconds.
    const told = new Set();
    setInterval(() => {
      for (const { textContent } of document.querySelectorAll('.toast-container :is([role=alert], [role=status])')) {
        if (!told.has(textContent)) console.info(`TOLD ${textContent.trim()}`);
        told.add(textContent);
      }
    }, 500);
  });
  await context.addInitScript((items) => {
    if (sessionStorage.getItem('tavroSession') || sessionStorage.getItem('walked')) return;
    sessionStorage.setItem('walked', '1');
    for (const [key, value] of Object.entries(items)) sessionStorage.setItem(key, JSON.stringify(value));
  }, kept);
  const page = await context.newPage();
  quicken(page, address);
  // A busy machine is slow, not wrong.
  page.setDefaultTimeout(60_000);
  const log = [];
  page.on('console', (message) => log.push(message.text()));
  return { context, page, log };
}

/** Ends a walk that has lasted too long, and tells where. */
async function limit(page, walked) {
  let timer;
  const stuck = new Promise((resolve) => {
    timer = setTimeout(async () => {
      const texts = await page.locator('h1, ion-modal, [role=dialog], [role=alert]').filter({ visible: true }).allInnerTexts();
      resolve({ screen: 'stuck', stuckAt: `${page.url()} ${texts.join(' | ').replace(/\s+/g, ' ')}` });
    }, LONGEST_WALK);
  });
  return Promise.race([walked, stuck]).finally(() => clearTimeout(timer));
}

/** Does one walk as a traveller under trouble would, and returns what went wrong. */
export async function walk(browser, address, signIns, kind, seed) {
  const plan = planOf(kind, seed);
  const [firstName, { lastName }] = [nameOf(seed), plan];
  const trip = await kind.begin(address, firstName, plan);
  const [before] = await salesFor(address, `${firstName} ${lastName}`);
  await forgetCalls(address);
  const { context, page, log } = await takePhone(browser, address, signIns[plan.member], trip.kept ?? {});
  try {
    const story = await limit(
      page,
      kind.walk(page, address, plan, trip, () => endTrouble(address)),
    );
    if (story.stuckAt) return { seed, plan, ...story, faults: [`still on its way after three minutes, at ${story.stuckAt}`], traces: {} };
    const kept = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }, location.href])).catch(() => '');
    const tags = await page.evaluate(() => JSON.stringify(globalThis.dataLayer ?? [])).catch(() => '');
    const said = (sign) => [...new Set(log.filter((text) => text.startsWith(sign)).map((text) => text.slice(sign.length + 1, 700)))];
    Object.assign(story, { told: said('TOLD'), commits: (await callsOf(address, 'commitBookingV2')).length });
    const faults = kind.judge(story, await salesFor(address, `${firstName} ${lastName}`), plan, before);
    const uncaught = said('UNCAUGHT').map((error) => `nobody caught ${error}`);
    return { seed, plan, ...story, faults: [...faults, ...uncaught], traces: { kept: [kept], written: [tags, ...log] } };
  } finally {
    await endTrouble(address);
    await setAirlineClock(address);
    await context.setOffline(false);
    await context.close();
  }
}
