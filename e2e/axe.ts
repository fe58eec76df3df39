import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Page } from '@playwright/test';
import type { AxeResults } from 'axe-core';

const source = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/** Waits until only one page is visible, every animation that ends has ended, and the document has stopped changing. */
export const rest = (page: Page) =>
  page.evaluate(async () => {
    let drawnAt = performance.now();
    let frames = 0;
    const observer = new MutationObserver(() => {
      drawnAt = performance.now();
      frames = 0;
    });
    observer.observe(document, { subtree: true, childList: true, attributes: true });
    const frame = () => new Promise((resolve) => requestAnimationFrame(resolve));
    const isMoving = () =>
      document.getAnimations().some(({ playState, effect }) => playState === 'running' && effect!.getComputedTiming().endTime !== Infinity);
    const isBetweenPages = () =>
      !!document.querySelector('.first-frame, .ion-page-invisible') ||
      [...document.querySelectorAll('ion-router-outlet')].some(
        (outlet) => outlet.querySelectorAll(':scope > .ion-page:not(.ion-page-hidden)').length > 1,
      );
    // On a busy machine, the app may need longer than that to act on an answer. Its frames take longer then, too.
    while (performance.now() - drawnAt < 200 || frames < 12 || isMoving() || isBetweenPages()) {
      await frame();
      frames += 1;
    }
    observer.disconnect();
  });

/** Applies all accessibility rules to what is visible, and returns a text for each element that breaks one. */
export async function findings(page: Page): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(source);
  return page.evaluate(async () => {
    const { axe } = window as unknown as { axe: { run(root: Document, options: object): Promise<AxeResults> } };
    const { violations } = await axe.run(document, { resultTypes: ['violations'] });
    return violations.flatMap(({ id, help, nodes }) =>
      nodes.map(({ target, html }) => `${id}: ${help}, at ${target.join(' ')}: ${html.slice(0, 200)}`),
    );
  });
}
