import type { Page } from '@playwright/test';
import { expect } from './airline';

/** Presses a button, even if the previous page is still sliding out and has a button of the same name. */
export async function pressButton(page: Page, name: string) {
  const button = page.getByRole('button', { name, exact: true }).filter({ visible: true });
  // A click fails at once if there are two buttons, and waits in vain if it has found the one that slides out.
  await expect(async () => {
    // The trial does the waiting, and presses nothing. A click that had to wait could run out of time just after its press, and press twice.
    await button.click({ trial: true, timeout: 5000 });
    await button.click({ timeout: 5000 });
  }).toPass({ timeout: 30_000 });
}
