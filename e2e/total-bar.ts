import type { Page } from '@playwright/test';
import { expect } from './airline';

const amount = (pattern: RegExp, text: string) => Number(pattern.exec(text)?.[1]?.replaceAll(',', '') ?? 0);

/** Reads the bar of the current page: what the whole trip costs in dollars and points, and how many dollars this page adds. */
export async function readTotal(page: Page) {
  // While one page gives way to the next, both are visible.
  const bar = page.locator('app-total-bar').filter({ visible: true }).last();
  await expect(bar).toContainText('$');
  // The raised sign and cents stand on lines of their own.
  const text = (await bar.innerText()).replaceAll(/\$\s+/g, '$').replaceAll(/\s+\./g, '.');
  return {
    dollars: amount(/\$([\d,]+\.\d\d)/, text),
    points: amount(/([\d,]+) pts/, text),
    added: amount(/\w \+\$([\d,.]+)/, text),
  };
}
