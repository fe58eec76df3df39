import type { Page } from '@playwright/test';
import { expect } from './airline';

/** Presses a button, but first waits until the previous page has slid out, which may have a button of the same name. */
export async function pressButton(page: Page, name: string) {
  const button = page.getByRole('button', { name, exact: true }).filter({ visible: true });
  await expect(button).toHaveCount(1);
  await button.click();
}
