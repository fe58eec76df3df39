/*
 * Proves that `moveClock` moves the airline's time along with the browser's. It reads a flight's
 * status straight from the gateway before departure, shortly after it and hours later, and finally
 * asks the page for its own time.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './clock';

const query = `query bookingGet($request: BookingRequest) {
  bookingsv2(request: $request) { journeys { designator { departure } segments { legs { operationsInfo { departureStatus arrivalStatus } legInfo { departureTimeUtc } } } } }
}`;

/** Reads the status and the departure time of Maya's next flight. */
async function nextFlight(page: Page) {
  // Each read gets its own anonymous token, so it doesn't depend on the session that the app
  // holds.
  const anonymous = await page.request.post('/gateway/digital-api/external/api/auth/v1/token/anonymous');
  const { token } = (await anonymous.json()).data;
  const reply = await page.request.post('/gateway/digital-api/external/api/v2/graph/bookingGet', {
    headers: { Authorization: token },
    data: { query, variables: { request: { recordLocator: 'CHECKN', lastName: 'Kline' } } },
  });
  const [leg] = (await reply.json()).data.bookingsv2.journeys[0].segments[0].legs;
  return { ...leg.operationsInfo, leaves: Date.parse(leg.legInfo.departureTimeUtc) };
}

test('a flight departs and lands when the test moves the clock', async ({ page, moveClock }) => {
  await page.goto('/tabs/more');
  const { leaves, departureStatus } = await nextFlight(page);
  expect(departureStatus).toBe('Default');
  await moveClock(new Date(leaves + 30 * 60_000));
  expect(await nextFlight(page)).toMatchObject({ departureStatus: 'Departed', arrivalStatus: 'Default' });
  await moveClock(new Date(leaves + 6 * 3_600_000));
  expect(await nextFlight(page)).toMatchObject({ departureStatus: 'Departed', arrivalStatus: 'Arrived' });
  // Both clocks keep running, so the page's time may equal the moment that was set or be later.
  // Subtracting one millisecond lets the equal case pass.
  expect(await page.evaluate(() => Date.now())).toBeGreaterThan(leaves + 6 * 3_600_000 - 1);
});
