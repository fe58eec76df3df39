import type { Locator } from '@playwright/test';
import { expect } from './airline';

/** Turns the calendar in this part of the page, and waits for the new month. Until then, a day of the last one would be pressed. */
export async function showNextMonth(part: Locator) {
  const month = part.getByRole('heading', { name: /^\w+ \d{4}$/ }).first();
  const before = await month.innerText();
  await part.getByRole('button', { name: 'Next month' }).click();
  await expect(month).not.toHaveText(before);
}
