import { setTimeout } from 'node:timers/promises';
import { letNextTravellerIn } from './next-traveller.js';
import { callsOf, endTrouble, forgetCalls, salesFor } from './trip.js';
import { EndOfWalk, quicken, setAirlineClock } from './waits.js';

const HOUR = 3_600_000;
/** In milliseconds of real time. */
const LONGEST_WALK = 180_000;

/** Makes a unique first name for each walk. It has no digits, because names may contain only letters. */
const nameOf = (seed) => `Walk${[...String(seed)].map((digit) => 'abcdefghij'[digit]).join('')}`;

/** Opens a phone's browser with the storage of an earlier visit, and logs the app's notices and uncaught errors. */
async function takePhone(browser, address, storageState, kept, hoursAhead) {
  const context = await browser.newContext({
    storageState,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    // Animations would keep the machine busy while the walk waits.
    reducedMotion: 'reduce',
  });
  await context.clock.install({ time: Date.now() + hoursAhead * HOUR });
  // Logs uncaught errors before the app's own handlers take them.
  await context.addInitScript(() => {
    const note = (error) => console.error(`UNCAUGHT ${error?.stack ?? JSON.stringify(error)}`);
    // A picture or script that fails to load sends a plain event, which doesn't count.
    addEventListener('error', (event) => event instanceof ErrorEvent && note(event.error ?? event.message), true);
    addEventListener('unhandledrejection', ({ reason }) => note(reason), true);
    // Most notices disappear after some seconds.
    const told = new Set();
    setInterval(() => {
      for (const { textContent } of document.querySelectorAll('.toast-container :is([role=alert], [role=status]), .plain-notices p')) {
        if (!told.has(textContent)) console.info(`TOLD ${textContent.trim()}`);
        told.add(textContent);
      }
    }, 500);
  });
  await context.addInitScript((items) => {
    // A closed tab has no storage.
    if (origin === 'null' || sessionStorage.getItem('tavroSession') || sessionStorage.getItem('walked')) return;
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

/** Ends a walk that lasts too long, and tells where. */
async function limit(page, walked) {
  const isOver = new AbortController();
  const stuck = async () => {
    await setTimeout(LONGEST_WALK, undefined, isOver);
    const texts = await page.locator('h1, ion-modal, [role=dialog], [role=alert]').filter({ visible: true }).allInnerTexts();
    throw new Error(`still on its way after three minutes, at ${page.url()}: ${texts.join(' | ').replace(/\s+/g, ' ')}`);
  };
  return Promise.race([walked, stuck()]).finally(() => isOver.abort());
}

/** Does one walk as a traveller under trouble would, and returns what went wrong. */
export async function walk(browser, address, loginOf, kind, seed, plan) {
  const guest = `${nameOf(seed)} ${plan.lastName}`;
  const storageState = await loginOf(plan.member);
  const trip = await kind.begin(address, nameOf(seed), plan);
  const [before] = await salesFor(address, guest);
  await forgetCalls(address);
  const { context, page, log } = await takePhone(browser, address, storageState, trip.kept ?? {}, plan.hoursAhead);
  const said = (sign) => [...new Set(log.filter((text) => text.startsWith(sign)).map((text) => text.slice(sign.length + 1, 700)))];
  const result = { seed, plan, screen: 'stuck', faults: [], traces: {} };
  const endOrHandOver = async () => {
    if (!plan.hasSuccessor) return endTrouble(address);
    const locators = (await salesFor(address, guest)).map(({ locator }) => locator);
    const secrets = [nameOf(seed), ...locators, 'walker@example.com', `${plan.member}@tavro.example`];
    throw new EndOfWalk('somebody else', await letNextTravellerIn(page, secrets, () => endTrouble(address)));
  };
  try {
    Object.assign(result, await limit(page, kind.walk(page, address, plan, trip, endOrHandOver)));
    const kept = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }, location.href])).catch(() => '');
    const tags = await page.evaluate(() => JSON.stringify(globalThis.dataLayer ?? [])).catch(() => '');
    Object.assign(result, { told: said('TOLD'), calls: await callsOf(address), traces: { kept: [kept], written: [tags, ...log] } });
    result.faults.push(...kind.judge(result, await salesFor(address, guest), plan, before));
  } catch (error) {
    Object.assign(result, { told: said('TOLD'), calls: await callsOf(address) });
    if (error instanceof EndOfWalk) result.screen = error.screen;
    result.faults.push(...(error instanceof EndOfWalk ? error.faults : [String(error)]));
  } finally {
    await endTrouble(address);
    await setAirlineClock(address);
    await context.close();
  }
  result.faults.push(...said('UNCAUGHT').map((error) => `nobody caught ${error}`));
  return result;
}
