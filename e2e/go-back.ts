import type { Page } from '@playwright/test';

/** Presses the browser's Back button. `page.goBack` would fail if the app redirects at once. */
export const goBack = (page: Page) =>
  // The timer lets the script end before another page replaces this one.
  page.evaluate(() => void setTimeout(() => history.back()));
