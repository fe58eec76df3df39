import type { Page, Request } from '@playwright/test';
import { expect } from './airline';

const QUIET_MILLIS = 1000;

/**
 * Touches the page, which makes the app load what it needs later and offline, and waits until no more requests are sent or answered.
 * Touches it again before each look at the requests, because the app notices a touch only once its first page is on screen.
 */
export async function settle(page: Page) {
  const open = new Set<Request>();
  let changedAt = Date.now();
  const begin = (request: Request) => {
    // The stream of feature flags never ends.
    if (request.resourceType() !== 'eventsource') open.add(request);
    changedAt = Date.now();
  };
  const end = (request: Request) => {
    open.delete(request);
    changedAt = Date.now();
  };
  page.on('request', begin).on('requestfinished', end).on('requestfailed', end);
  await expect(page.getByRole('heading').first()).toBeVisible();
  await expect
    .poll(async () => {
      await page.keyboard.press('Shift');
      return !open.size && Date.now() - changedAt > QUIET_MILLIS;
    })
    .toBe(true);
  page.off('request', begin).off('requestfinished', end).off('requestfailed', end);
}
