import type { Page } from '@playwright/test';
import { expect } from './airline';

/** Presses a button, even if the previous page is still sliding out and has a button of the same name. */
export async function pressButton(page: Page, name: string) {
  const button = page.getByRole('button', { name, exact: true }).filter({ visible: true });
  // A click fails at once if there are two buttons, and waits in vain if it has found the one that slides out.
  await expect(async () => {
    // Presses nothing, so that it can be repeated.
    await button.click({ trial: true, timeout: 5000 });
    await button.click();
  }).toPass({ timeout: 30_000 });
}
