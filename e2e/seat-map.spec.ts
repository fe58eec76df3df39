/*
 * Checks that the seat map is a single Tab stop: focus enters from the button before it, arrow
 * keys move between seats, and one Tab leads out to the next button.
 */
import { expect, test } from './airline';

test('a traveller finds and selects a window seat under $40 by keyboard alone, and Tab passes the map in one step', async ({ page }) => {
  await page.goto('/kit?section=Seat%20Map');
  const map = page.getByRole('group', { name: 'Seats from BOS to SAN' }).first();
  const before = page.getByRole('button', { name: 'For the Second Guest' });
  await before.focus();
  await page.keyboard.press('Tab');
  await expect(map.getByRole('checkbox', { name: /^Seat 1C, aisle, Tavro Velmar, \$129, available/ })).toBeFocused();

  const focused = map.locator(':focus');
  // Accepts $0 to $39, as the comma must follow one or two digits: "$35," matches, "$40," and
  // "$129," don't. The locator looks up the focused seat anew on each call.
  const isWanted = async () => /window.*\$[123]?\d,/.test((await focused.getAttribute('aria-label'))!);
  for (const key of ['ArrowDown', 'ArrowLeft', 'ArrowDown', 'ArrowDown', 'ArrowDown'])
    if (!(await isWanted())) await page.keyboard.press(key);
  expect(await isWanted()).toBe(true);
  await page.keyboard.press('Space');
  await expect(focused).toBeChecked();
  await expect(focused).toHaveAccessibleName(/window, Extra Legroom, \$\d+, selected for Maya Kim$/);

  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Draw 140 Seats' })).toBeFocused();
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Shift+Tab');
  await expect(before).toBeFocused();
});
