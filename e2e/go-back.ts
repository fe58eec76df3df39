import type { Page } from '@playwright/test';

/** Presses the browser's Back button. `page.goBack` would fail if the app redirects at once. */
export const goBack = (page: Page) => page.evaluate(() => history.back());
