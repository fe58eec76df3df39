import { planOf } from './plan.js';
import { callsOf, endTrouble, salesFor } from './trip.js';

/** Makes a unique first name for each walk. It has no digits, because names may contain only letters. */
const nameOf = (seed) => `Walk${[...String(seed)].map((digit) => 'abcdefghij'[digit]).join('')}`;

/** Opens a phone's browser with the storage of an earlier visit, and logs the app's notices and uncaught errors. */
async function takePhone(browser, storageState, kept) {
  const context = await browser.newContext({
    storageState,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    // Animations would keep the machine busy while the walk waits.
    reducedMotion: 'reduce',
  });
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
  // A busy machine is slow, not wrong.
  page.setDefaultTimeout(60_000);
  const log = [];
  page.on('console', (message) => log.push(message.text()));
  return { context, page, log };
}

/** Does one walk as a traveller under trouble would, and returns what went wrong. */
export async function walk(browser, address, signIns, kind, seed) {
  const plan = planOf(kind, seed);
  const [firstName, { lastName }] = [nameOf(seed), plan];
  const trip = await kind.begin(address, firstName, plan);
  const [before] = await salesFor(address, `${firstName} ${lastName}`);
  const countCommits = async () => (await callsOf(address, 'commitBookingV2')).length;
  const earlier = await countCommits();
  const { context, page, log } = await takePhone(browser, signIns[plan.member], trip.kept ?? {});
  try {
    const story = await kind.walk(page, address, plan, trip, () => endTrouble(address));
    const kept = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }, location.href])).catch(() => '');
    const tags = await page.evaluate(() => JSON.stringify(globalThis.dataLayer ?? [])).catch(() => '');
    const said = (sign) => [...new Set(log.filter((text) => text.startsWith(sign)).map((text) => text.slice(sign.length + 1, 700)))];
    Object.assign(story, { told: said('TOLD'), commits: (await countCommits()) - earlier });
    const faults = kind.judge(story, await salesFor(address, `${firstName} ${lastName}`), plan, before);
    const uncaught = said('UNCAUGHT').map((error) => `nobody caught ${error}`);
    return { seed, plan, ...story, faults: [...faults, ...uncaught], traces: { kept: [kept], written: [tags, ...log] } };
  } finally {
    await endTrouble(address);
    await context.setOffline(false);
    await context.close();
  }
}
