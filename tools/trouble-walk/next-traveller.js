import { logIn, openInApp } from './habits.js';
import { button } from './steps.js';
import { settle } from './waits.js';

/** No walk uses this member's login. */
const NEXT = 'priya';
const PLACES = ['/tabs/home', '/tabs/my-trips', '/tabs/booking'];

/** Reads what is on screen, with the values of the fields. */
const read = (page) =>
  page.evaluate(() => {
    const values = [...document.querySelectorAll('input')].filter((field) => field.checkVisibility()).map(({ value }) => value);
    return [document.body.innerText, ...values].join(' ');
  });

const isLoginPage = (page) => page.url().includes('/identity/');

/** Leaves the trip, whatever the app asks, and logs out. The login may have ended already. */
async function logOut(page) {
  const buttons = [/^(Exit and Discard|Leave This Page)$/, 'Log Out'].map((name) => button(name)(page));
  const look = async () => `${(await Promise.all(buttons.map((each) => each.isVisible()))).indexOf(true)}`;
  const find = async () => buttons[await settle(page, look, 30_000)];
  // Nobody can leave the dialog about a sold-out fare in any other way.
  const options = button('View Available Options')(page);
  if (await options.isVisible()) await options.click();
  await openInApp(page, '/tabs/more');
  // A dialog about the trip's hotel may cover the page.
  if (!(await find())) await page.goto(new URL('/tabs/more', page.url()).href);
  for (let next = await find(); next; next = await find()) await next.click({ timeout: 10_000 }).catch(() => undefined);
}

/**
 * Logs the traveller out, ends the trouble and signs somebody else in on the same tab. Returns where the second traveller sees one of the
 * first one's `secrets`.
 */
export async function letNextTravellerIn(page, secrets, endTrouble) {
  if (!isLoginPage(page)) await logOut(page);
  await endTrouble();
  // A step in the browser's history wouldn't open the login.
  if (!isLoginPage(page)) await page.getByRole('tab', { name: 'Account' }).click();
  await page.getByLabel('Email Address').waitFor();
  await logIn(page, NEXT);
  const faults = [];
  for (const place of ['', ...PLACES]) {
    if (place) await openInApp(page, place);
    const text = (await settle(page, () => read(page), 30_000)) ?? '';
    const seen = secrets.filter((secret) => text.includes(secret));
    if (seen.length) faults.push(`${NEXT} signed in next, and sees ${seen} at ${page.url()}`);
  }
  return faults;
}
