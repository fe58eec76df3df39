/** How long a traveller waits for the outcome, in milliseconds. The app itself gives up after a minute and a half. */
const PATIENCE = 150_000;
/** How often, in milliseconds, a walk looks at the page. */
const GLANCE = 150;
/** A page without a request for this many milliseconds has nothing to do but wait. */
const QUIET = 300;
/** How much time passes at once while the page only waits. */
const LEAP = 1000;
/** A request counts as under way for this long. If it takes longer, the airline is holding its answer back. */
const USUAL_ANSWER = 2000;

/** A traveller who has left the app says nothing about it. */
export const OUTSIDE = 'outside the app';

/** Ends a walk that has nothing more to tell, and says where it ended and what went wrong until then. */
export class EndOfWalk extends Error {
  constructor(screen, faults = []) {
    super(screen);
    Object.assign(this, { screen, faults });
  }
}

const clocks = new WeakMap();

const pause = (millis) => new Promise((resolve) => setTimeout(resolve, millis));

/** Lets the time of a page and its airline pass quickly while both have nothing to do but wait. */
export function quicken(page, address) {
  const open = new Map();
  const clock = { address, lead: 0, isIdle: () => false };
  let last = Date.now();
  const close = (request) => {
    open.delete(request);
    last = Date.now();
  };
  page.context().on('request', (request) => {
    last = Date.now();
    if (request.resourceType() !== 'eventsource') open.set(request, last);
  });
  page.context().on('requestfinished', close).on('requestfailed', close);
  clock.isIdle = () => Date.now() - last > QUIET && [...open.values()].every((since) => Date.now() - since > USUAL_ANSWER);
  clocks.set(page, clock);
}

const timeOf = (page) => Date.now() + clocks.get(page).lead;

/** Moves both clocks. With `isAsleep` the page misses what was due in the meantime, as on a phone that was in a pocket. */
export async function leap(page, millis, isAsleep = false) {
  const clock = clocks.get(page);
  clock.lead += millis;
  await setAirlineClock(clock.address, clock.lead);
  // A page that is just loading learns the time from its new document.
  await (isAsleep ? page.clock.fastForward(millis) : page.clock.runFor(millis)).catch(() => undefined);
}

export const setAirlineClock = (address, lead) =>
  fetch(`${address}/sandbox/clock`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(lead ? { now: Date.now() + lead } : {}),
  });

/** Lets a moment pass, or up to `most` milliseconds if nothing happens anyway. */
async function pass(page, most = LEAP) {
  if (page.isClosed()) throw new Error('The walk is over.');
  await pause(Math.min(GLANCE, most));
  if (most > GLANCE && clocks.get(page).isIdle()) await leap(page, most - GLANCE);
}

export async function wait(page, millis) {
  const end = timeOf(page) + millis;
  while (timeOf(page) < end) await pass(page, Math.min(LEAP, end - timeOf(page)));
}

/** Waits for a promise, but no longer than `patience` milliseconds. */
export async function waitUntil(page, promise, patience) {
  const end = timeOf(page) + patience;
  let isOver = false;
  const over = promise.then(() => (isOver = true));
  while (!isOver && timeOf(page) < end) await Promise.race([over, pass(page)]);
}

/** Waits until `look` returns the same result twice while nothing is under way. Returns undefined if it never does. */
export async function settle(page, look, patience = PATIENCE) {
  const end = timeOf(page) + patience;
  let last;
  while (timeOf(page) < end) {
    await pass(page);
    // A traveller who goes back far enough leaves the app.
    if (page.url() === 'about:blank') throw new EndOfWalk(OUTSIDE);
    // The browser's own error page, because the app was leaving for the login when the network was gone.
    if (page.url().startsWith('chrome-error:')) await page.reload().catch(() => undefined);
    if (!clocks.get(page).isIdle()) continue;
    const now = await look().catch(() => undefined);
    if (now && now === last) return now;
    last = now;
  }
  return undefined;
}
