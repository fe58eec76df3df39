import type { Locator } from '@playwright/test';
import { expect } from './airline';

/** Goes to the calendar's next month, and waits until it shows. Otherwise, the test could press a day of the month before. */
export async function showNextMonth(part: Locator) {
  const month = part.getByRole('heading', { name: /^\w+ \d{4}$/ }).first();
  const before = await month.innerText();
  await part.getByRole('button', { name: 'Next month' }).click();
  await expect(month).not.toHaveText(before);
}
