import type { Page } from '@playwright/test';

/** Covers the edges of the screen as an iPhone does, with the status bar, the home indicator and, on a turned phone, the camera. */
export async function coverEdges(page: Page, { top = 0, bottom = 0, sides = 0 }) {
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setSafeAreaInsetsOverride', { insets: { top, bottom, left: sides, right: sides } });
}
