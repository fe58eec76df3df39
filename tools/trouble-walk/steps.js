import { awaitMoments, closeMessages, live, openInApp } from './habits.js';
import { order } from './trip.js';
import { settle, wait } from './waits.js';

const PRESSES = 40;
/** How often a traveller presses the same button without getting any further. */
const TRIES = 5;
/** How often a traveller tries the last step. */
const ENDS = 4;

/** Finds the last enabled button with this name, because dialogs on top come last in the document. */
export const button = (name) => (page) => page.getByRole('button', { name, disabled: false }).filter({ visible: true }).last();
export const heading = (name) => (page) => page.getByRole('heading', { name }).filter({ visible: true }).last();

/** Steps that can come up on any page. */
const ANYWHERE = [
  { name: 'leaving', at: button('Stay and Continue') },
  {
    name: 'expired',
    at: (page) => page.locator('ion-modal.show-modal', { hasText: 'Session expired' }).getByRole('button', { name: 'Close' }),
  },
  { name: 'other trips', at: heading('Manage Your Changed Flights'), press: (page) => button('Go to My Trips')(page).click() },
  {
    name: 'question',
    at: (page) =>
      page.getByRole('dialog', { name: /^(Fare price change|Roundtrip Price Adjustment)/ }).getByRole('button', { name: 'Continue' }),
  },
  { name: 'not loaded', at: button('Try Again') },
];

/**
 * Takes the first visible step on each page until one `ends` the walk. It presses what the step finds with `at`, unless the step has its
 * own `press`. A step that `isLast` asks the airline to pay, change or cancel for good.
 */
export async function follow(page, address, plan, { url, isOnRoad, steps }) {
  const story = { screen: 'nothing', presses: 0, ends: 0, path: [] };
  // The login page isn't part of the app.
  const goBack = () => (page.url().includes('/identity/') ? page.goto(address + url) : openInApp(page, url));
  const elsewhere = { name: 'elsewhere', press: goBack };
  const look = async () => {
    const all = [...ANYWHERE, ...steps];
    const areVisible = await Promise.all(all.map((step) => step.at(page).isVisible()));
    return all[areVisible.indexOf(true)] ?? (isOnRoad.test(page.url()) ? undefined : elsewhere);
  };
  for (const trouble of plan.troubles.filter(({ isEarly }) => isEarly)) await order(address, trouble);
  while (story.presses < PRESSES && story.ends < ENDS) {
    const step = await settle(page, look);
    story.screen = step?.name ?? 'nothing';
    story.path.push(story.screen);
    if (!step) story.lostAt = await describePage(page);
    const isStuck = story.path.length > TRIES && story.path.slice(-TRIES - 1).every((name) => name === story.screen);
    if (!step || isStuck || step.ends?.(story)) return story;
    story.presses += 1;
    await pressStep(page, address, plan, step, story);
  }
  // The last press also has an outcome.
  story.screen = (await settle(page, look))?.name ?? 'nothing';
  return story;
}

/** Names the buttons of a page on which no step was found, because one of them may have a new name. */
async function describePage(page) {
  const buttons = page.getByRole('button').filter({ visible: true });
  const names = await buttons.evaluateAll((all) => all.map((each) => each.ariaLabel ?? each.textContent.trim().replace(/\s+/g, ' ')));
  return `${new URL(page.url()).pathname}, where the buttons are ${names.map((name) => `"${name}"`).join(', ') || 'missing'}`;
}

async function pressStep(page, address, plan, step, story) {
  const press = async (options = { timeout: 5000 }) => (step.button ?? step.at)(page).click(options);
  const ignore = () => undefined;
  await closeMessages(page);
  const isLast = typeof step.isLast === 'function' ? step.isLast(plan, story) : step.isLast;
  if (!isLast) return void (await (step.press ? step.press(page, plan, story) : press()).catch(ignore));
  // If the page changes in the meantime, the next round looks at it again.
  const isReady = await Promise.resolve(step.prepare?.(page, plan, story)).then(() => true, ignore);
  if (!isReady) return;
  story.ends += 1;
  if (story.ends === 1) for (const trouble of plan.troubles.filter(({ isEarly }) => !isEarly)) await order(address, trouble);
  const moments = story.ends === 1 ? awaitMoments(page, plan) : [];
  await press().catch(ignore);
  const pressedAt = page.url();
  if (story.ends === 1) await live(page, plan, { moments, press, isAway: () => page.url() !== pressedAt });
  else await wait(page, 300);
}
