import { awaitMoments, live, openInApp } from './habits.js';
import { order } from './trip.js';
import { settle, wait } from './waits.js';

const PRESSES = 40;
/** So often somebody presses the same button who gets no further by it. */
const TRIES = 5;
/** So often, at most, a traveller tries to end it. */
const ENDS = 4;

/** The last such button that can be pressed: what lies on top stands last. */
export const button = (name) => (page) => page.getByRole('button', { name, disabled: false }).filter({ visible: true }).last();
export const heading = (name) => (page) => page.getByRole('heading', { name }).filter({ visible: true }).last();

/** What may come in between on any page. */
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
 * Goes on from page to page by the first step that shows, until one `ends` it. A step is pressed where it is `at`, unless it has a `press`
 * of its own; where it `isLast`, it asks the airline for something that lasts.
 */
export async function follow(page, address, plan, { url, isOnRoad, steps }) {
  const story = { screen: 'nothing', presses: 0, ends: 0, path: [] };
  const elsewhere = { name: 'elsewhere', press: () => openInApp(page, url) };
  const look = async () => {
    for (const step of [...ANYWHERE, ...steps]) if (await step.at(page).isVisible()) return step;
    return isOnRoad.test(page.url()) ? undefined : elsewhere;
  };
  for (const trouble of plan.troubles.filter(({ isEarly }) => isEarly)) await order(address, trouble);
  while (story.presses < PRESSES && story.ends < ENDS) {
    const step = await settle(look);
    story.screen = step?.name ?? 'nothing';
    story.path.push(story.screen);
    const isStuck = story.path.length > TRIES && story.path.slice(-TRIES - 1).every((name) => name === story.screen);
    if (!step || isStuck || step.ends?.(story)) return story;
    story.presses += 1;
    await pressStep(page, address, plan, step, story);
  }
  // The last press has an outcome, too.
  story.screen = (await settle(look))?.name ?? 'nothing';
  return story;
}

async function pressStep(page, address, plan, step, story) {
  const press = async (options = { timeout: 10_000 }) => (step.button ?? step.at)(page).click(options);
  const ignore = () => undefined;
  const isLast = typeof step.isLast === 'function' ? step.isLast(plan) : step.isLast;
  if (!isLast) return void (await (step.press ? step.press(page, plan, story) : press()).catch(ignore));
  // What changes under the fingers is looked at again.
  const isReady = await Promise.resolve(step.prepare?.(page, plan, story)).then(() => true, ignore);
  if (!isReady) return;
  story.ends += 1;
  if (story.ends === 1) for (const trouble of plan.troubles.filter(({ isEarly }) => !isEarly)) await order(address, trouble);
  const moments = story.ends === 1 ? awaitMoments(page, plan) : [];
  await press().catch(ignore);
  const pressedAt = page.url();
  if (story.ends === 1) await live(page, plan, { moments, press, isAway: () => page.url() !== pressedAt });
  else await wait(300);
}
