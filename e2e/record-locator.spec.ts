/*
 * Follows one trip from its lookup through a paid bag, check-in and boarding pass to wifi during
 * the flight, all without an account. At the steps that cost money or change the trip, the sandbox
 * loses its answer or the line is cut, and the app has to find out by itself what has happened.
 * `watchAirline` remembers the state at the start, so the totals of `done` grow through the test
 * and reveal anything that was paid or done twice.
 */
import type { Page, Response } from '@playwright/test';
import { expect, test } from './clock';
import { payByNewCard } from './open-payment';
import { pressButton } from './press-button';
import { fillInCard, payWith } from './wifi-payment';

/**
 * `openTrip` types it in lower case, which shows that the lookup accepts that, while
 * `dollarsTaken` needs it exactly as it is here.
 */
const CODE = 'CHECKN';

/** Makes the browser's connection weak, or cuts it. */
async function lineOf(page: Page) {
  // CDP sessions exist only in browsers based on Chromium.
  const session = await page.context().newCDPSession(page);
  // Throughput is in bytes per second: 300,000 down are 2.4 Mbit/s, and 50,000 up are 0.4 Mbit/s.
  // Each request also waits 150 ms.
  const set = (offline: boolean) =>
    session.send('Network.emulateNetworkConditions', { offline, latency: 150, downloadThroughput: 300_000, uploadThroughput: 50_000 });
  return { isWeak: () => set(false), isGone: () => set(true) };
}

/** Counts payments and check-ins from now on, and the money that the airline gets for the trip. */
async function watchAirline(page: Page) {
  const callsOf = async (operation: string) =>
    ((await (await page.request.get(`/sandbox/calls?operation=${operation}`)).json()) as unknown[]).length;
  const counted = ['addPayments', 'checkin'];
  // Calls from before are subtracted later by position, so `counted` and the destructuring in
  // `done` must keep the same order.
  const before = await Promise.all(counted.map(callsOf));
  const dollarsTaken = async () => {
    const sales = (await (await page.request.get('/sandbox/bookings')).json()) as { locator: string; price: number; taken: number }[];
    const { price, taken } = sales.find(({ locator }) => locator === CODE)!;
    // Also a check at each call: the trip must be paid exactly, with nothing owed and nothing
    // taken twice. The amounts are in cents, so 5000 gives 50 dollars.
    expect(taken).toBe(price);
    return taken / 100;
  };
  const paidBefore = await dollarsTaken();
  return {
    /** Waits until an operation has reached the airline, but not for its answer. */
    heard: async (operation: string, work: () => Promise<unknown>) => {
      // Counted before the work starts. If 2 calls are known, it waits for exactly 3, so a quick
      // second call makes it fail.
      const known = await callsOf(operation);
      await work();
      await expect.poll(() => callsOf(operation)).toBe(known + 1);
    },
    done: async () => {
      // With 2 payments and 1 check-in before, and 3 and 1 now, the result is 1 payment and 0
      // check-ins.
      const [payments, checkIns] = (await Promise.all(counted.map(callsOf))).map((count, i) => count - before[i]!);
      return { payments, checkIns, dollars: (await dollarsTaken()) - paidBefore };
    },
  };
}

/**
 * A string matches part of a name, so "Continue" would also find "Continue to Bags". Callers pass
 * a pattern such as /^Continue$/ where that matters.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true });
const trouble = (page: Page, data: object) => page.request.post('/sandbox/trouble', { data });

async function openTrip(page: Page) {
  await page.goto('/tabs/my-trips');
  await page.getByLabel('Legal Last Name').fill('Kline');
  await page.getByLabel('Confirmation Number').fill(CODE.toLowerCase());
  // Starts listening before the click, as a quick answer could otherwise be missed. It is awaited
  // only after the click, which causes it.
  const answer = page.waitForResponse(/bookingGet/);
  await button(page, 'View My Trip').click();
  return leavesAt(await answer);
}

async function leavesAt(answer: Response) {
  const { data } = (await answer.json()) as {
    data: { booking: { journeys: { segments: { legs: { legInfo: { departureTimeUtc: string } }[] }[] }[] } };
  };
  // The departure of the trip's very first leg, in milliseconds, from which the test later works
  // out a time during the flight.
  return Date.parse(data.booking.journeys[0]!.segments[0]!.legs[0]!.legInfo.departureTimeUtc);
}

test('a traveller without an account pays for a bag, checks in and buys wifi, although the connection breaks at the worst moments', async ({
  page,
  moveClock,
}) => {
  test.slow();
  await moveClock(new Date());
  const line = await lineOf(page);
  await line.isWeak();
  const airline = await watchAirline(page);
  const leaves = await openTrip(page);
  const isOffline = () => expect(page.getByText(/^Offline as of/)).toBeVisible();
  const pass = page.getByRole('article', { name: 'Boarding pass of Maya Kline' }).filter({ visible: true });

  await button(page, 'Add Bag').first().click();
  const bag = button(page, /^Add 1st Bag/);
  // Reads the price from the button, so the test doesn't depend on a fixed one: "Add 1st Bag -
  // $50" gives 50.
  const price = Number(/\$(\d+)/.exec(await bag.innerText())![1]);
  await bag.click();
  // The airline adds the bag, but its answer is lost.
  await trouble(page, { operation: 'addSsrs', lost: true });
  await button(page, 'Continue').click();
  await expect(page.getByText('An error occurred while adding your bags.')).toBeVisible();
  await button(page, 'Continue').click();
  // The first try did add the bag at the airline, so the second must end with one bag and not two.
  await expect(page.getByText('View 1 Edited Bag')).toBeVisible();
  await button(page, 'Continue To Payment').click();
  // The three seconds keep the answer back long enough for `heard` to return and the line to be
  // cut while the payment is still open.
  await trouble(page, { operation: 'commitBookingV2', late: 3000, lost: true });
  await airline.heard('commitBookingV2', () => payByNewCard(page, 'Maya Kline'));
  await line.isGone();
  await isOffline();
  await expect(page.getByText('We are updating your trip')).toBeVisible();
  await line.isWeak();
  await expect(page.getByRole('heading', { name: 'Riziza Done!' })).toBeVisible();
  // One payment of exactly the bag's price, although the app never got the answer to it.
  expect(await airline.done()).toEqual({ payments: 1, checkIns: 0, dollars: price });

  await button(page, 'View Booking').click();
  await expect(page.getByText('1 checked bag').first()).toBeVisible();
  await button(page, 'Check In').click();
  await button(page, /^Continue$/).click();
  await button(page, 'Acknowledge').click();
  await button(page, 'Continue to Bags').click();
  await expect(page.getByText('BAGS TOTAL')).toBeVisible();
  await trouble(page, { operation: 'checkin', late: 3000, lost: true });
  await airline.heard('checkin', () => button(page, /^Continue$/).click());
  await line.isGone();
  await expect(page.getByText('We’re finding out whether you’re checked in.')).toBeVisible();
  await line.isWeak();
  await expect(page.getByText('Check-in Complete')).toBeVisible();
  await expect(pass).toBeVisible();
  expect(await airline.done()).toEqual({ payments: 1, checkIns: 1, dollars: price });

  // Without a connection, the pass and its QR code have to come from what the app already holds.
  await line.isGone();
  await isOffline();
  await page.getByRole('tab', { name: 'More' }).click();
  await button(page, /^Boarding Pass$/).click();
  await expect(pass.getByRole('img', { name: 'QR code' })).toBeVisible();

  // Moves the clock to 40 minutes, or 2,400,000 ms, after departure.
  await moveClock(new Date(leaves + 40 * 60_000));
  await page.request.post('/sandbox/aircraft', { data: { recordLocator: CODE } });
  await line.isWeak();
  await page.getByRole('tab', { name: 'More' }).click();
  await button(page, 'Inflight WiFi').click();
  await button(page, /Flight Map$/).click();
  await expect(page.getByText('36,000 ft')).toBeVisible();
  await expect(page.locator('shared-flight-map').getByText('LAS', { exact: true })).toBeVisible();
  await page.getByRole('link', { name: 'Back' }).click();

  const wifi = button(page, /^WiFi Symbol/);
  await wifi.click();
  await button(page, 'Continue without an account').click();
  await page.getByLabel('Legal Last Name').filter({ visible: true }).fill('Kline');
  await page.getByLabel('Confirmation Number').filter({ visible: true }).fill(CODE);
  await pressButton(page, 'Find My Booking');
  await expect(wifi).toContainText('$8.00');
  // The same loss as with the bag. The sum at the end shows that the wifi was still charged once.
  await trouble(page, { operation: 'addSsrs', lost: true });
  await wifi.click();
  await expect(page.getByText('Failed to add WiFi to booking.')).toBeVisible();
  await wifi.click();
  await button(page, /Credit Card$/).click();
  await fillInCard(page, 'Maya Kline');
  // The payment succeeds but the access is refused three times, so being paid and being connected
  // can be seen as two separate states.
  await trouble(page, { operation: 'GuestWifiAccessPublic', status: 503, times: 3 });
  await trouble(page, { operation: 'commitBookingV2', late: 3000, lost: true });
  await airline.heard('commitBookingV2', () => payWith(page, '4111111111111111'));
  await line.isGone();
  await isOffline();
  await expect(page.getByText('We are processing your payment')).toBeVisible();
  await line.isWeak();
  await expect(page.getByText('You have paid. We are connecting you')).toBeVisible();
  // The airline hasn't connected the phone yet, so the start page asks again.
  await expect(wifi).toContainText('Connected');
  // Counted from the start of the test: the bag and the wifi make two payments. With a bag for 50
  // dollars, the sum is 58.
  expect(await airline.done()).toEqual({ payments: 2, checkIns: 1, dollars: price + 8 });
});
