/*
 * Checks that the parts of the screen taken by a phone's clock, home indicator and keyboard don't
 * cover what a traveller needs. The covered edges are set up before the page opens, and an open
 * keyboard is imitated by a viewport that loses height. Positions are then measured in pixels from
 * the top left of the viewport, often by polling, because the app moves things after the viewport
 * has changed. Tests that depend on how the app follows the keyboard first let it settle.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './airline';
import { coverEdges } from './cover-edges';
import { actAsPhone } from './phone';
import { settle } from './settle';

/** Notes what the app asks of the phone's keyboard and status bar. */
const noteRequests = (page: Page) =>
  page.addInitScript(() => {
    // The script runs again in each new document, so the list starts empty after a navigation. It
    // needs a Capacitor object on the window by then, which is why the test acts as a phone as
    // well.
    const asked: string[] = [];
    const { Capacitor } = window as unknown as {
      Capacitor: { PluginHeaders: object[]; nativePromise: (...request: unknown[]) => unknown };
    };
    const answer = Capacitor.nativePromise;
    const methods = ['setAccessoryBarVisible', 'setStyle'].map((name) => ({ name, rtype: 'promise' }));
    const names = ['Keyboard', 'StatusBar', 'SystemBars'];
    // Capacitor looks up in these headers which plugins and methods the native side offers.
    // Without an entry, the app's calls would not reach the function replaced below.
    Capacitor.PluginHeaders.push(...names.map((name) => ({ name, methods })));
    Capacitor.nativePromise = (plugin, method, options) => {
      // Calls to other plugins go on to the earlier function, so the rest of the imitated phone
      // keeps answering.
      if (!names.includes(plugin as string)) return answer(plugin, method, options);
      asked.push(`${plugin as string}.${method as string} ${JSON.stringify(options)}`);
      // No native side answers these plugins here, so the promise resolves at once; code that
      // awaits it would otherwise hang.
      return Promise.resolve();
    };
    // The window gets the same array that the function above fills, so a test that reads it later
    // also sees later requests.
    Object.assign(window, { asked });
  });

test("an iPhone's home indicator doesn't lie on the tabs, and its keyboard keeps its own buttons", async ({ page }) => {
  await actAsPhone(page, 'ios');
  await noteRequests(page);
  await coverEdges(page, { top: 47, bottom: 34 });
  await page.goto('/');
  const tab = (await page.getByRole('tab', { name: 'My Trips' }).boundingBox())!;
  // Both limits are needed: a tab squeezed flat would end above the home indicator too. On a
  // screen 844 high, the tab has to end at 810 or higher.
  expect(tab.height).toBeGreaterThanOrEqual(44);
  expect(tab.y + tab.height).toBeLessThanOrEqual(page.viewportSize()!.height - 34);
  // The requests may come in any order, so they are sorted before the comparison. The full list is
  // compared, so a repeated or additional request fails the test.
  await expect
    .poll(() => page.evaluate(() => (window as unknown as { asked: string[] }).asked.toSorted()))
    .toEqual([
      'Keyboard.setAccessoryBarVisible {"isVisible":true}',
      'StatusBar.setStyle {"style":"DARK"}',
      'SystemBars.setStyle {"style":"DARK","bar":"StatusBar"}',
    ]);
});

test("the search's calendar leaves no room of its own for the home indicator, which lies below the tabs", async ({ page }) => {
  await coverEdges(page, { top: 47, bottom: 34 });
  await page.goto('/tabs/booking');
  for (const [station, city] of Object.entries({ origin: 'Boston', destination: 'Denver' })) {
    await page.getByRole('combobox', { name: station }).click();
    await page.getByRole('option', { name: city }).click();
  }
  await page.getByRole('button', { name: 'Depart' }).click();
  const done = page.getByRole('button', { name: 'Done' });
  const tabs = (await page.getByRole('navigation', { name: 'Main' }).boundingBox())!;
  // The calendar slides up.
  await expect.poll(async () => done.boundingBox().then((box) => box && tabs.y - box.y - box.height)).toBe(16);
});

for (const platform of ['ios', 'android'] as const)
  test(`the keyboard doesn't cover the field for which it opens (${platform})`, async ({ page }) => {
    await actAsPhone(page, platform);
    await coverEdges(page, { top: 47, bottom: 34 });
    await page.goto('/tabs/check-in/search');
    // Only phones follow the keyboard, and the app loads that part after the first screen.
    await settle(page);
    await page.getByRole('button', { name: 'Check in without an account' }).click();
    const field = page.getByLabel('Confirmation Number');
    await field.click();
    const tellApp = () => page.evaluate(() => window.dispatchEvent(new Event('keyboardWillShow')));
    // The platforms differ in order: here iOS announces the keyboard before the viewport shrinks,
    // and Android after it. The field has to end up in view both ways.
    if (platform === 'ios') await tellApp();
    await page.setViewportSize({ width: 390, height: 480 });
    if (platform === 'android') await tellApp();
    await expect(field).toBeInViewport({ ratio: 1 });

    // Somebody scrolls away from the field, and a row of suggestions makes the keyboard higher.
    const title = page.getByRole('heading', { name: 'Check In', exact: true }).filter({ visible: true });
    await page.setViewportSize({ width: 390, height: 300 });
    await title.scrollIntoViewIfNeeded();
    await expect(field).not.toBeInViewport();
    // The viewport shrinks once more, without a new announcement of the keyboard. The app must not
    // take this for a reason to pull the field back into view.
    await page.setViewportSize({ width: 390, height: 260 });
    // Two frames give the app time to react to the new height. Without them, the title would be
    // found in place before anything could have moved it.
    await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))));
    await expect(title).toBeInViewport();
  });

test('the field for the airport moves to the top although the keyboard opens on the way, and its list shows what matters', async ({
  page,
}) => {
  await actAsPhone(page);
  await page.goto('/');
  await settle(page);
  const field = page.getByRole('combobox', { name: /^From/ });
  const top = async () => (await field.boundingBox())!.y;
  const openWithKeyboard = async () => {
    await field.tap();
    // Shrinks the viewport right after the tap, without waiting for the field to arrive, so that
    // the keyboard opens during the movement.
    await page.setViewportSize({ width: 390, height: 480 });
    await expect.poll(top).toBeLessThan(100);
  };
  await openWithKeyboard();
  const seattle = page.getByRole('option', { name: 'Seattle' });
  await seattle.tap();

  // The full height stands for a closed keyboard, so the second round begins like the first, but
  // with an airport already chosen.
  await page.setViewportSize({ width: 390, height: 844 });
  await page.getByRole('tab', { name: 'Home' }).tap();
  // The page scrolls back to its top first.
  await settle(page);
  await openWithKeyboard();
  // The list has to open where the chosen airport can be seen, and after typing it has to show its
  // first match instead.
  await expect(seattle).toBeInViewport({ ratio: 1 });
  await field.pressSequentially('sa');
  await expect(page.getByRole('option').first()).toBeInViewport({ ratio: 1 });
});

test("above an open keyboard, the field for the airport doesn't lie under an iPhone's clock", async ({ page }) => {
  await actAsPhone(page, 'ios');
  await coverEdges(page, { top: 47, bottom: 34 });
  await page.setViewportSize({ width: 390, height: 480 });
  await page.goto('/tabs/booking/availability/outbound?origin=BOS&destination=DEN');
  await page.getByRole('button', { name: 'Modify' }).tap();
  // The same field is tried in the dialog on the results page and then in the booking page.
  // Locators look for their element when used, so the second may be named before its page is open.
  for (const place of [page.getByRole('dialog'), page.locator('app-booking')]) {
    const field = place.getByRole('combobox', { name: /^From/ });
    await field.tap();
    await settle(page);
    expect((await field.boundingBox())!.y).toBeGreaterThan(47);
    await page.goto('/tabs/booking');
  }
});

test('a list with a search box has room above the keyboard', async ({ page }) => {
  await page.goto('/kit?section=Selects');
  const field = page.getByRole('combobox', { name: 'From' });
  // From here, the list has no room above the field, nor between the field and the keyboard.
  await field.evaluate((element) => {
    element.style.scrollMarginTop = '144px';
    element.scrollIntoView();
  });
  await field.tap();
  const search = page.getByRole('combobox', { name: 'Search airports' });
  await expect(search).toBeFocused();
  // The keyboard comes with the focus, so the viewport shrinks after the search box has it.
  await page.setViewportSize({ width: 390, height: 400 });
  await expect.poll(async () => (await field.boundingBox())!.y).toBeLessThan(100);
  await expect(search).toBeInViewport({ ratio: 1 });
});

test('on a turned phone, a list stands below its field, and a boarding pass shows its whole code', async ({ page }) => {
  await page.setViewportSize({ width: 844, height: 390 });
  await coverEdges(page, { bottom: 21, sides: 47 });
  await page.goto('/kit?section=Selects');
  const select = page.getByRole('combobox').first();
  const { x } = (await select.boundingBox())!;
  await select.click();
  // Its list is placed from the edge of the screen, and the page is not.
  await expect.poll(async () => (await page.getByRole('listbox').boundingBox())?.x).toBeCloseTo(x, -1);
  // This list ends where its field ends.
  await page.goto('/kit?section=Older+Inputs');
  const unit = page.getByRole('combobox', { name: 'Unit' });
  await unit.click();
  // Adds the width to the left edge. While the list isn't there, this gives null instead of
  // throwing.
  const endOf = async (element: Locator) => element.boundingBox().then((box) => box && box.x + box.width);
  await expect.poll(() => endOf(page.getByRole('listbox'))).toBeCloseTo((await endOf(unit))!, -1);

  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await page.getByRole('button', { name: 'Boarding Pass' }).first().click();
  await expect(page.getByRole('img', { name: 'QR code' }).first()).toBeInViewport({ ratio: 1 });
  // The sides are covered for 47 pixels, so the button has to start at 47 or further right.
  expect((await page.getByRole('button', { name: 'Back', exact: true }).boundingBox())!.x).toBeGreaterThanOrEqual(47);
});
