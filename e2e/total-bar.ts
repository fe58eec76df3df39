import type { Page } from '@playwright/test';
import { expect } from './airline';

const amount = (pattern: RegExp, text: string) => Number(pattern.exec(text)?.[1]?.replaceAll(',', '') ?? 0);

/** Reads the bar of the current page: what the whole trip costs in dollars and points, and how many dollars this page adds. */
export async function readTotal(page: Page) {
  const bar = page.locator('app-total-bar').filter({ visible: true });
  await expect(bar).toContainText('$');
  const text = await bar.innerText();
  return {
    dollars: amount(/\$([\d,]+\.\d\d)/, text),
    points: amount(/([\d,]+) pts/, text),
    added: amount(/\w \+\$([\d,.]+)/, text),
  };
}
