/*
 * Plays through lost connections, scripts that have vanished or can't be read, and blocked
 * storage, and checks that the app recovers or says what is wrong. Trouble is staged at three
 * levels: routes fail chosen requests, `context.setOffline` cuts the browser's network, and
 * scripts in the page fake what `navigator` or the storage reports. Helpers that stage a failure
 * return the function that ends it, so each test decides at which moment things work again.
 * Several tests also count sessions, sales or page loads, since a recovery that repeats its work
 * would otherwise go unnoticed.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { comeBackLate, newSessions, signIn } from './session';
import { settle } from './settle';
import { openTrip } from './trip-in-hand';

/** Starts the app offline, where only requests that match `missing` fail. Returns a function that goes online. */
async function startOffline(page: Page, missing: RegExp) {
  // Runs inside the page, so it can't use variables from the test. `configurable` matters because
  // the property is defined again when the app goes online, and a second definition would
  // otherwise throw.
  const tell = (isOnline: boolean) => {
    Object.defineProperty(navigator, 'onLine', { configurable: true, value: isOnline });
    window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
  };
  // Has to be registered before the `goto`, so that the app already finds itself offline when its
  // first script runs.
  await page.addInitScript(tell, false);
  await page.route(missing, (route) => route.abort());
  await page.goto('/');
  return async () => {
    // Requests must work again before the page hears the `online` event, because the app may send
    // some as soon as it does. The init script covers later page loads, and `evaluate` covers the
    // page that is open now.
    await page.unroute(missing);
    await page.addInitScript(tell, true);
    await page.evaluate(tell, true);
  };
}

/** Removes the scripts that the page hasn't loaded yet, as a deployment does. Returns a function that puts them back. */
async function removeOtherScripts(page: Page) {
  // Takes the full addresses of what the page has loaded so far. Callers let the page settle
  // first, because a script that is still to come at this moment counts as removed and gets a 404.
  const known = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name));
  await page.route('**/*.js', (route) => (known.includes(route.request().url()) ? route.continue() : route.fulfill({ status: 404 })));
  return () => page.unroute('**/*.js');
}

test('a traveller who started the app offline gets cities and a session once online', async ({ page }) => {
  const connect = await startOffline(page, /gateway/);
  await expect(page.getByRole('heading', { name: "You're offline." })).toBeVisible();
  await connect();
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  await page.getByRole('tab', { name: 'Book' }).click();
  await page.locator('app-booking').getByRole('combobox', { name: 'Select origin airport' }).click();
  await expect(page.getByRole('option', { name: /Boston/ })).toBeVisible();
  await expect.poll(() => page.evaluate(() => sessionStorage.getItem('tavroSession') ?? '')).toContain('token');
});

test('a traveller who goes offline before the first page has loaded sees it once online again', async ({ page }) => {
  const frame = await (await page.request.get('/')).text();
  const arrived = [...frame.matchAll(/(?:src|href)="([^"]+\.js)"/g)].map(([, script]) => script);
  // Fails the gateway and the scripts that the HTML doesn't name, which are those loaded later. If
  // the HTML names main-A.js, the lookahead lets /main-A.js through, while /chunk-B.js is aborted.
  const connect = await startOffline(page, new RegExp(`gateway|/(?!${arrived.join('|')})[^/]+\\.js$`));
  await expect(page.getByText('check your connection')).toBeVisible();
  await connect();
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
});

test('a traveller whose session expires offline gets a new one once online again', async ({ page, context }) => {
  await openTrip(page);
  await settle(page);
  // Sessions are compared with this count instead of with zero, because opening the trip may
  // already have created some. If it is 2 here, it must still be 2 after the dialog is closed
  // offline, and 3 once the connection is back.
  const before = await newSessions(page);
  await context.setOffline(true);
  await expect(page.getByRole('heading', { name: "You're offline." })).toBeVisible();
  await comeBackLate(page);
  await expect(page.getByRole('dialog', { name: 'Session expired' })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  expect(await newSessions(page)).toBe(before);

  await context.setOffline(false);
  await expect(page.getByRole('heading', { name: "You're offline." })).toBeHidden();
  await expect.poll(() => newSessions(page)).toBe(before + 1);
});

test('a traveller who briefly loses the connection while a travel agency’s trip loads gets the trip only once', async ({
  page,
  context,
}) => {
  const sales = async () => (await page.request.get('/sandbox/calls?operation=sellTripV2')).json();
  await page.request.post('/sandbox/trouble', { data: { operation: 'sellTripV2', late: 6000 } });
  // Isn't awaited yet, because the connection has to drop while the trip is still loading. The
  // sale is held back for 6,000 ms to allow for that.
  const opened = openTrip(page);
  await expect(page.getByText('Hang tight while we load your flights.')).toBeVisible();
  await expect(page.locator('.first-frame')).toHaveCount(0);
  // The request must have reached the airline before the connection drops. Otherwise the single
  // sale at the end could be a first attempt made after the outage, and would prove nothing about
  // repeats.
  await expect.poll(sales).toHaveLength(1);
  await context.setOffline(true);
  await context.setOffline(false);
  await opened;
  expect(await sales()).toHaveLength(1);
});

test('a traveller stays on the page when the connection is lost for a moment', async ({ page, context }) => {
  // Replaces the page's timers before the app can start any, so that `runFor` below can fire those
  // of the next ten seconds without a real wait.
  await page.clock.install();
  await page.goto('/tabs/booking');
  const origin = page.getByRole('combobox', { name: 'Select origin airport' });
  await expect(origin).toBeVisible();
  await settle(page);
  await context.setOffline(true);
  // Waits until the page has noticed the loss. Without this, the connection could be back before
  // the app had anything to react to.
  await page.waitForFunction(() => !navigator.onLine);
  await context.setOffline(false);
  await page.waitForFunction(() => navigator.onLine);
  // The app waits some seconds before it says that it is offline.
  await page.clock.runFor(10_000);
  await origin.click();
  await expect(page.getByRole('option', { name: /Boston/ })).toBeVisible();
  await expect(page).toHaveURL('/tabs/booking');
});

test('the app reloads once when a deployment has removed a page’s script, and then says that it can’t open the page', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  await settle(page);
  // Counting starts after the first load, so a value of 1 below means one reload by the app. A
  // higher one would mean that it keeps reloading while the script is missing.
  let starts = 0;
  page.on('request', (request) => (starts += request.isNavigationRequest() ? 1 : 0));
  const putBack = await removeOtherScripts(page);

  await page.getByRole('tab', { name: 'Book' }).click();
  await expect(page.getByRole('alert')).toContainText("This page can't be opened right now.");
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  expect(starts).toBe(1);
  await putBack();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByRole('combobox', { name: 'Select origin airport' })).toBeVisible();
  await expect(page).toHaveURL('/tabs/booking');
});

test('a trip that stays open over a deployment can be changed after the app has reloaded it', async ({ page }) => {
  await page.goto('/tabs/profile');
  await signIn(page, 'maya');
  await expect(page.getByRole('heading', { name: 'Account' })).toBeVisible();
  await page.goto('/tabs/my-trips/trip/AHEADX');
  const change = page.getByRole('button', { name: 'Change Trip' }).first();
  await expect(change).toBeVisible();
  await settle(page);
  const putBack = await removeOtherScripts(page);
  // The scripts come back as soon as the reload asks for its document, so the old page meets the
  // gap and the reloaded one doesn't.
  await page.route('/tabs/**', async (route) => {
    await putBack();
    await route.continue();
  });
  // Starts to listen before the click, since the load could otherwise be over before the test
  // waits for it. The first click leads to the reload, and the second one opens the change.
  const reloaded = page.waitForEvent('load');
  await change.click();
  await reloaded;
  await change.click();
  await expect(page.getByRole('button', { name: /^Flight to/ }).first()).toBeVisible();
});

test('a traveller whose browser can’t read the app’s scripts hears that it is too old', async ({ page }) => {
  // The body isn't valid JavaScript, so the browser rejects the whole script and runs none of it.
  // The message therefore has to come from somewhere else than this script.
  await page.route('**/main-*.js', (route) => route.fulfill({ contentType: 'text/javascript', body: 'a syntax of tomorrow' }));
  await page.goto('/');
  await expect(page.getByText('This browser is too old')).toBeVisible();
});

test('a traveller whose browser blocks all storage still finds flights, and learns why the login doesn’t open', async ({ page }) => {
  await page.addInitScript(() => {
    for (const name of ['localStorage', 'sessionStorage']) {
      // Throws as soon as the property is read, as browsers do when storage is blocked. Even a
      // plain check whether `localStorage` exists fails then, not just a call to `getItem`.
      const get = () => {
        throw new DOMException('Access is denied for this document.', 'SecurityError');
      };
      Object.defineProperty(window, name, { get });
    }
  });
  await openTrip(page);
  await page.getByRole('button', { name: 'Log In' }).click();
  await expect(page.getByRole('alert')).toContainText('Your browser blocks cookies.');
});
