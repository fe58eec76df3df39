import type { Page } from '@playwright/test';
import { expect } from './airline';

/** Counts the sessions that the app has started. */
export const newSessions = async (page: Page) => {
  const calls = (await (await page.request.get('/sandbox/calls')).json()) as { url: string }[];
  return calls.filter(({ url }) => url.endsWith('auth/v1/token/anonymous')).length;
};

/** Closes the dialog about several changed flights, which My Trips may open at any moment. */
export const passOverChangedFlights = (page: Page) =>
  page.addLocatorHandler(page.getByRole('heading', { name: 'Manage Your Changed Flights' }), () =>
    // By key, because the dialog ignores a click where the last one was.
    page.getByRole('button', { name: 'Go to My Trips' }).press('Enter'),
  );

/** Signs in on the login page. */
export async function signIn(page: Page, member = 'maya') {
  await passOverChangedFlights(page);
  await page.getByLabel('Email Address').fill(`${member}@tavro.example`);
  // The app's own login page marks required fields with a star, the identity provider's doesn't.
  await page.getByLabel(/^Password/).fill('BlueSky-7');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
}

/** Sends a request to the airline with the token of the app's session. */
export async function ask<Answer>(page: Page, path: string, data?: object): Promise<Answer> {
  const session = await page.evaluate(() => sessionStorage.getItem('tavroSession'));
  const { tokenData } = JSON.parse(session!) as { tokenData: { token: string } };
  const headers = { Authorization: tokenData.token };
  const reply = data ? await page.request.post(path, { headers, data }) : await page.request.get(path, { headers });
  const answer = (await reply.json()) as { data: Answer };
  expect(answer.data, JSON.stringify(answer)).toBeTruthy();
  return answer.data;
}

/** Reads the booking that the airline holds in the app's session. */
export async function readHeldTrip<Held>(page: Page, fields: string): Promise<Held> {
  const data = { operationName: 'bookingFromState', query: `query bookingFromState { booking { ${fields} } }` };
  const { booking } = await ask<{ booking: Held }>(page, '/gateway/digital-api/external/api/v2/graph/bookingFromState', data);
  return booking;
}

/** Lets the session expire, and returns to the app. */
export async function comeBackLate(page: Page) {
  await page.evaluate(() => {
    const session = JSON.parse(sessionStorage.getItem('tavroSession')!);
    sessionStorage.setItem('tavroSession', JSON.stringify({ ...session, expiry: Date.now() }));
    document.dispatchEvent(new Event('visibilitychange'));
  });
}
