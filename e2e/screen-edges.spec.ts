import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { coverEdges } from './cover-edges';
import { actAsPhone } from './phone';
import { settle } from './settle';

/** Notes what the app asks of the phone's keyboard and status bar. */
const noteRequests = (page: Page) =>
  page.addInitScript(() => {
    const asked: string[] = [];
    const { Capacitor } = window as unknown as {
      Capacitor: { PluginHeaders: object[]; nativePromise: (...request: unknown[]) => unknown };
    };
    const answer = Capacitor.nativePromise;
    const methods = ['setAccessoryBarVisible', 'setStyle'].map((name) => ({ name, rtype: 'promise' }));
    const names = ['Keyboard', 'StatusBar', 'SystemBars'];
    Capacitor.PluginHeaders.push(...names.map((name) => ({ name, methods })));
    Capacitor.nativePromise = (plugin, method, options) => {
      if (!names.includes(plugin as string)) return answer(plugin, method, options);
      asked.push(`${plugin as string}.${method as string} ${JSON.stringify(options)}`);
      return Promise.resolve();
    };
    Object.assign(window, { asked });
  });

test("an iPhone's home indicator doesn't lie on the tabs, and its keyboard keeps its own buttons", async ({ page }) => {
  await actAsPhone(page, 'ios');
  await noteRequests(page);
  await coverEdges(page, { top: 47, bottom: 34 });
  await page.goto('/');
  const tab = (await page.getByRole('tab', { name: 'My Trips' }).boundingBox())!;
  expect(tab.height).toBeGreaterThanOrEqual(44);
  expect(tab.y + tab.height).toBeLessThanOrEqual(page.viewportSize()!.height - 34);
  await expect
    .poll(() => page.evaluate(() => (window as unknown as { asked: string[] }).asked.toSorted()))
    .toEqual([
      'Keyboard.setAccessoryBarVisible {"isVisible":true}',
      'StatusBar.setStyle {"style":"DARK"}',
      'SystemBars.setStyle {"style":"DARK","bar":"StatusBar"}',
    ]);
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
    if (platform === 'ios') await tellApp();
    await page.setViewportSize({ width: 390, height: 480 });
    if (platform === 'android') await tellApp();
    await expect(field).toBeInViewport({ ratio: 1 });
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

  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await page.getByRole('button', { name: 'Boarding Pass' }).first().click();
  await expect(page.getByRole('img', { name: 'QR code' }).first()).toBeInViewport({ ratio: 1 });
  expect((await page.getByRole('button', { name: 'Back', exact: true }).boundingBox())!.x).toBeGreaterThanOrEqual(47);
});
