import type { Page } from '@playwright/test';

/** How many sessions the airline was asked for. */
export const newSessions = async (page: Page) => {
  const calls = (await (await page.request.get('/sandbox/calls')).json()) as { url: string }[];
  return calls.filter(({ url }) => url.endsWith('auth/v1/token/anonymous')).length;
};

/** The traveller comes back to the app after the session's end. */
export async function comeBackLate(page: Page) {
  await page.evaluate(() => {
    const session = JSON.parse(sessionStorage.getItem('tavroSession')!);
    sessionStorage.setItem('tavroSession', JSON.stringify({ ...session, expiry: Date.now() }));
    document.dispatchEvent(new Event('visibilitychange'));
  });
}
