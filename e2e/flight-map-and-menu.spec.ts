import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { pressButton } from './press-button';
import { signIn } from './session';

const board = (page: Page, recordLocator: string) => page.request.post('/sandbox/aircraft', { data: { recordLocator } });

test('a member in flight mode sees on a map where the aircraft is, and on the next flight sees that one', async ({ page }) => {
  // The phone itself reports that it is offline.
  await page.addInitScript(() => Object.defineProperty(Navigator.prototype, 'onLine', { get: () => false }));
  await board(page, 'FLYING');
  await page.goto('/tabs/home');
  await page.getByRole('button', { name: /^Log.In$/ }).click();
  await signIn(page, 'grace');
  await page.getByRole('link', { name: 'WiFi & Entertainment' }).click();
  await page.getByRole('button', { name: /Flight Map$/ }).click();
  const map = page.locator('shared-flight-map');
  await expect(map.getByText('LAS', { exact: true })).toBeVisible();
  await expect(page.getByText('36,000 ft')).toBeVisible();
  await page.getByRole('combobox', { name: 'Units' }).click();
  await page.getByRole('option', { name: 'Metric' }).click();
  await expect(page.getByText('10,972 m')).toBeVisible();

  await board(page, 'LOADED');
  await page.getByRole('link', { name: 'Back' }).click();
  await expect(page.getByRole('heading', { name: 'On Board' })).toBeVisible();
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Inflight WiFi' }).click();
  await expect(page.getByText('AUS', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: /Flight Map$/ }).click();
  await expect(map.getByText('AUS', { exact: true })).toBeVisible();
  await expect(map.getByText('LAS', { exact: true })).toHaveCount(0);
});

test('a traveller opens the onboard menu on the ground, and jumps to its sections', async ({ page }) => {
  await page.goto('/tabs/more');
  await page.getByRole('button', { name: 'Onboard Menu' }).click();
  const boxes = page.getByRole('button', { name: 'Snack Boxes tab' });
  await boxes.click();
  const heading = page.getByRole('heading', { name: 'Fun Favorites' });
  // Just below the tabs.
  await expect.poll(async () => Math.round((await heading.boundingBox())!.y)).toBeLessThan(110);
  await expect(boxes).toHaveAttribute('aria-current', 'true');
  await page.getByRole('button', { name: 'Soda & Juice tab' }).click();
  await expect(page.getByRole('button', { name: 'Soda & Juice tab' })).toHaveAttribute('aria-current', 'true');
  await expect(boxes).not.toHaveAttribute('aria-current');
  await pressButton(page, 'Back');
  await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();
});
