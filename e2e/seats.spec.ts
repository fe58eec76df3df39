/*
 * Follows the choice of seats from the click in the cabin to what the airline's session holds, and
 * also checks layout, focus and motion. Tests that depend on particular flights let findFlight
 * search the gateway and openSeats open the result, while the others start from openTrip or a
 * trip's address. In the cabin, take clicks a free seat and returns its designator, and press
 * works the buttons around it. The outcome is then compared with readHeld, shownTotal or
 * accessible names. Many checks use a value read earlier, so the order of steps matters.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './airline';
import { readHeldTrip, signIn } from './session';
import { readTotal } from './total-bar';
import { openTrip } from './trip-in-hand';

/**
 * Counts in days of 24 hours and cuts the ISO text down to YYYY-MM-DD, so the date is the one in
 * UTC.
 */
const dayIn = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);
const passengers = { types: [{ type: 'ADT', count: 3 }] };

interface Flight {
  segments: {
    identifier: { carrierCode: string; identifier: string };
    legs: { legKey: string; ssrs: { ssrNestCode: string; available: number }[] }[];
  }[];
}

const query = `query simpleAvailability($searchCriteria: SimpleAvailabilityRequest!) {
  simpleAvailability(searchCriteria: $searchCriteria) {
    availability { results { trips { journeysAvailableByMarket { journey {
      segments { identifier { carrierCode identifier } legs { legKey ssrs { ssrNestCode available } } }
    } } } } }
  }
}`;

/** Whether a seat in an exit row is free. */
async function hasFreeExitRow(page: Page, legKey: string) {
  const document = `query seatMapByLegKey($legKey: String!) {
    seatMapByLegKey(legKey: $legKey) {
      seatMap { decks { value { compartments { value { units { availability properties { code } } } } } } }
    }
  }`;
  const data = { operationName: 'seatMapByLegKey', query: document, variables: { legKey } };
  const reply = await page.request.post('/gateway/digital-api/external/api/v2/graph/seatMapByLegKey', { data });
  // Looks only at the first deck, and below only at its first compartment. A free exit row seat
  // elsewhere doesn't count.
  const [deck] = (await reply.json()).data.seatMapByLegKey.seatMap.decks;
  const units = deck.value.compartments[0].value.units as { availability: string; properties: { code: string }[] }[];
  return units.some(({ availability, properties }) => availability === 'Open' && properties.some(({ code }) => code === 'EXITROW'));
}

/** Finds a flight with this many legs on one plane and room in every class. If it has a single leg, an exit row seat is free too. */
async function findFlight(page: Page, origin: string, destination: string, from: number, legs: number) {
  // Stops at the first day that fits, after 25 days at most: from = 20 covers days 20 to 44.
  for (let day = from; day < from + 25; day++) {
    const variables = { searchCriteria: { origin, destination, beginDate: dayIn(day), passengers } };
    const data = { operationName: 'simpleAvailability', query, variables };
    const reply = await page.request.post('/gateway/availability/graph/public/simpleAvailability', { data });
    const [found] = (await reply.json()).data.simpleAvailability.availability.results;
    // Both codes must be listed on the leg with at least 4 available, so a missing code counts as
    // no room. With three guests, one is still left if all of them take the same kind.
    const hasRoom = (leg: Flight['segments'][0]['legs'][0]) =>
      ['FRST', 'PECO'].every((code) => leg.ssrs.some(({ ssrNestCode, available }) => ssrNestCode === code && available >= 4));
    // A day without trips yields undefined, and the search moves on. The flight must have exactly
    // one segment, because the number returned below comes from the first segment alone. A stop
    // shows as a second leg within that segment.
    const flight = (found.trips[0]?.journeysAvailableByMarket.journey as Flight[] | undefined)?.find(
      ({ segments }) => segments.length === 1 && segments[0]!.legs.length === legs && segments[0]!.legs.every(hasRoom),
    );
    // The seat map costs another request, so it is asked for only when a flight was found and has
    // a single leg.
    if (flight && (legs > 1 || (await hasFreeExitRow(page, flight.segments[0]!.legs[0]!.legKey))))
      return { date: dayIn(day), number: flight.segments[0]!.identifier.carrierCode + flight.segments[0]!.identifier.identifier };
  }
  throw new Error('There is no such flight.');
}

/** Opens the seats of three guests on two flights by a travel agency's link. The first flight has a stop. */
async function openSeats(page: Page) {
  // The ranges can't overlap: the outbound flight leaves in 20 to 44 days, the return in 50 to 74.
  const [out, back] = [await findFlight(page, 'BOS', 'SEA', 20, 2), await findFlight(page, 'SEA', 'BOS', 50, 1)];
  // URLSearchParams turns each value into text, so the nested passengers have to be serialized
  // first.
  const trip = { origin: 'BOS', destination: 'SEA', beginDate: out.date, endDate: back.date, passengers: JSON.stringify(passengers) };
  const flights = { outbound: out.number, return: back.number, returnFlight: 'true', product: 'QIRA', sourceOrganization: 'KAYAK' };
  await page.goto(`/tabs/booking/seats?${new URLSearchParams({ ...trip, ...flights })}`);
  // The locator function is declared further down as a constant. That works because this body runs
  // only when a test calls it.
  await expect(seats(page).first()).toBeVisible({ timeout: 30_000 });
}

/** The free seats. */
const seats = (page: Page, name: RegExp = /^(Exit Row )?Seat/) =>
  page.locator('app-seats').getByRole('checkbox', { name, checked: false, disabled: false });

/** Selects the first free seat of a kind, and returns its name, such as "12C". */
async function take(page: Page, name: RegExp) {
  // The locator is evaluated again at each use and matches unchecked seats only. After the click
  // it would point to the next free seat, so the designator has to be read before.
  const seat = seats(page, name).first();
  // From "Seat 1C, aisle" this takes "1C". An exit row's name contains "Seat" too, so it works
  // there as well.
  const [, designator] = /Seat (\w+)/.exec((await seat.getAttribute('aria-label'))!)!;
  await seat.click();
  return designator!;
}

/**
 * The name matches any part of a button's name, regardless of case. The click fails if two buttons
 * in the seats page match.
 */
const press = (page: Page, name: string) => page.locator('app-seats').getByRole('button', { name }).click();

interface HeldTrip {
  /**
   * The seats entry may be null, which readHeld reports as a total of 0.
   */
  breakdown: { passengerTotals: { seats: { total: number } | null } };
  journeys: { segments: { passengerSegment: { value: { seats: { unitDesignator: string }[]; ssrs: { ssrCode: string }[] } }[] }[] }[];
}

/** Reads the seats that the airline holds in the traveller's session. */
async function readHeld(page: Page) {
  const { breakdown, journeys } = await readHeldTrip<HeldTrip>(
    page,
    `breakdown { passengerTotals { seats { total } } }
    journeys { segments { passengerSegment { value { seats { unitDesignator } ssrs { ssrCode } } } } }`,
  );
  // Reads the first segment of each journey only, which is enough for the flights from findFlight,
  // as they have just one.
  const guests = journeys.map(({ segments }) => segments[0]!.passengerSegment);
  // Seats are grouped by flight and then by guest, and a guest without a seat keeps an entry, so
  // positions stay comparable. Services are flattened to one list per flight, in the order of the
  // guests, without an entry for those who have none.
  return {
    // On a flight with a stop, the record has the same seat for each part.
    seats: guests.map((flight) => flight.map(({ value }) => [...new Set(value.seats.map(({ unitDesignator }) => unitDesignator))].join())),
    services: guests.map((flight) =>
      flight.flatMap(({ value }) => value.ssrs.map(({ ssrCode }) => ssrCode).filter((code) => /FRST|PECO/.test(code))),
    ),
    total: breakdown.passengerTotals.seats?.total ?? 0,
  };
}

const shownTotal = async (page: Page) => (await readTotal(page)).added;

/**
 * Counts the recorded calls rather than the seats held, so a repeated request would show even if
 * the booking looked right.
 */
const countAdded = async (page: Page) => ((await (await page.request.get('/sandbox/calls?operation=addSeat')).json()) as unknown[]).length;

test('three guests choose their seats on two flights, and the airline holds the same seats at the same price @desk', async ({ page }) => {
  test.slow();
  await openSeats(page);
  const first = await take(page, /Tavro Velmar/);
  await press(page, 'Next Guest');
  // The anchor leaves out exit rows, whose names start with "Exit Row Seat" and whose choice has
  // to be confirmed in a dialog.
  const second = await take(page, /^Seat.*Extra Legroom/);
  await press(page, 'Next Guest');
  await take(page, /^Seat.*Standard/);
  await press(page, 'Next Flight');
  // The next flight begins with the first guest again, hence the exit row seat in the first place
  // of the second list below.
  const exit = await take(page, /^Exit Row Seat/);
  await page.getByRole('dialog', { name: 'Exit Row Requirement' }).getByRole('button', { name: 'Confirm Exit Row Seat' }).click();
  // The third guest gives up the seat on the first flight.
  await press(page, 'Previous Flight');
  await page.locator('app-seats').getByRole('combobox').click();
  await page.getByRole('option', { name: 'Adult Guest 3' }).click();
  // Takes the last checked seat in document order. The test relies on the third guest's Standard
  // seat coming after the other two.
  await page.locator('app-seats').getByRole('checkbox', { checked: true }).last().click();
  await expect(page.locator('app-seats').getByText('Select your seat above')).toBeVisible();
  // Read only after the prompt has confirmed that the seat is gone, and kept to compare with the
  // airline's total on the next page.
  const total = await shownTotal(page);
  expect(total).toBeGreaterThan(0);

  await press(page, 'Next Flight');
  await page.locator('app-seats').getByRole('combobox').click();
  await page.getByRole('option', { name: 'Adult Guest 3' }).click();
  // The double click tries to send the choice twice. The count of calls at the end shows whether
  // it did.
  await page.locator('app-seats').getByRole('button', { name: 'Continue to Bags' }).dblclick();
  await expect(page).toHaveURL('/tabs/booking/bags');
  expect(await readHeld(page)).toEqual({
    seats: [
      [first, second, ''],
      [exit, '', ''],
    ],
    services: [['FRST', 'PECO'], ['PECO']],
    total,
  });
  // Two seats on the first flight and one on the second make three calls. Neither the seat given
  // up nor the second click may add one.
  expect(await countAdded(page)).toBe(3);
});

test('a guest learns that the selected seat has been taken, and chooses another one', async ({ page }) => {
  await openSeats(page);
  await take(page, /^Seat.*Standard/);
  // Set up after the choice, so that the refusal meets the request sent on continuing. Nothing
  // clears it later, so the test counts on the second attempt going through.
  await page.request.post('/sandbox/trouble', { data: { operation: 'addSeat', code: 'NV8' } });
  await press(page, 'Continue to Bags');
  await page.getByRole('dialog', { name: 'Choose Your Seats' }).getByRole('button', { name: 'Continue With Random Seats' }).click();
  await page.getByRole('button', { name: 'Change Seat' }).click();
  await expect(page.locator('app-seats').getByText('Select your seat above')).toBeVisible();
  // The price of the refused seat has to disappear, or it would be part of the total that is
  // compared with the airline's below.
  await expect.poll(() => shownTotal(page)).toBe(0);

  const other = await take(page, /^Seat.*Extra Legroom/);
  await expect(page.locator('app-seats').getByText(`${other} `, { exact: false }).first()).toBeVisible();
  const total = await shownTotal(page);
  await press(page, 'Continue to Bags');
  await page.getByRole('dialog', { name: 'Choose Your Seats' }).getByRole('button', { name: 'Continue With Random Seats' }).click();
  await expect(page).toHaveURL('/tabs/booking/bags');
  // Unlike toEqual, this ignores the services, but the lists of seats still have to match in full.
  expect(await readHeld(page)).toMatchObject({
    seats: [
      [other, '', ''],
      ['', '', ''],
    ],
    total,
  });
});

for (const [role, name] of [
  ['button', 'Log In'],
  ['tab', 'Account'],
] as const)
  test(`a traveller who logs in with "${name}" while choosing seats keeps the chosen one @desk`, async ({ page }) => {
    await openTrip(page);
    const seat = await take(page, /^Seat/);
    await page.getByRole(role, { name }).filter({ visible: true }).click();
    await signIn(page);
    await expect(page).toHaveURL('/tabs/booking/seats');
    // The locator must match exactly one element, so this also fails if a second seat is checked
    // after the login.
    await expect(page.locator('app-seats').getByRole('checkbox', { checked: true })).toHaveAccessibleName(new RegExp(`^Seat ${seat}`));
  });

test('on a laptop at 200 % zoom, the page has room for the seats, and no bar covers the focused one', async ({ page }) => {
  // Half of 1366 by 650 pixels, as zooming to 200 % halves the page's width and height in CSS
  // pixels.
  await page.setViewportSize({ width: 683, height: 325 });
  await openTrip(page);
  // The index starts at 0, so this is the 21st free seat. Nothing here scrolls explicitly, so
  // focusing it has to bring it into view.
  const seat = seats(page).nth(20);
  await seat.focus();
  await expect(seat).toBeInViewport({ ratio: 1 });
  // Being in the viewport doesn't exclude being covered, so this asks which element is on top near
  // both edges. For a seat from 100 to 140 it tests the heights 102 and 138 at the middle of its
  // width. Polled, since scrolling may still be under way.
  const isFree = () =>
    seat.evaluate((element) => {
      const { left, right, top, bottom } = element.getBoundingClientRect();
      return [top + 2, bottom - 2].every((y) => element.contains(document.elementFromPoint((left + right) / 2, y)));
    });
  await expect.poll(isFree).toBe(true);
  // Above the tabs, only the cabin remains once the page has scrolled to it.
  const covered = await page.locator('app-seats').evaluate(
    (element) =>
      [...element.querySelectorAll('booking-mobile-top-navbar, .flights, .page-bar')].filter((bar) => {
        // A bar counts if any part of it lies between the top and 56 pixels above the bottom, here
        // between 0 and 269. One that has scrolled out has its bottom at 0 or less, and one that
        // isn't rendered has an empty box at 0.
        const { top, bottom } = bar.getBoundingClientRect();
        return bottom > 0 && top < innerHeight - 56;
      }).length,
  );
  expect(covered).toBe(0);
});

test('"Next Guest" fits on a small phone and says whose seat it is, and the last guest’s buttons keep the keyboard focus', async ({
  page,
}) => {
  await page.setViewportSize({ width: 375, height: 553 });
  await page.goto('/tabs/my-trips/trip/TRIOCK?lastName=Park');
  await page.getByRole('button', { name: 'Joel Park', exact: true }).first().click();
  await page.getByRole('button', { name: 'Edit Seat' }).click();
  const next = page.locator('app-seats').getByRole('button', { name: 'Next Guest' });
  const said = page.locator('app-seats [aria-live]').getByText(/^Seat for/);
  const guests = [await said.textContent()];
  await expect(next).toBeInViewport({ ratio: 1 });
  // Focused once only. Each Enter below relies on the button keeping the focus from guest to
  // guest.
  await next.focus();
  while (guests.length < 3) {
    await page.keyboard.press('Enter');
    // Without waiting for a new text, the same guest could be read twice and the loop would end
    // too early.
    await expect(said).not.toHaveText(guests.at(-1)!);
    guests.push(await said.textContent());
  }
  expect(guests.join()).toMatch(/^Seat for \w+ Park, [A-Z]{3} to [A-Z]{3},/);
  await expect(next).toBeHidden();
  // The button that had the focus is hidden now, so the focus must have been moved on instead of
  // being lost.
  await expect(page.locator('app-seats').getByRole('button', { name: 'Previous Guest' })).toBeFocused();
});

test('the cabin of another flight slides in from the side of travel, unless the traveller wants less motion', async ({ page }) => {
  const slides: string[] = [];
  // Must come before the init script, which takes reportSlide from the window as soon as it runs.
  // That script runs inside the page and can't reach the array directly.
  await page.exposeFunction('reportSlide', (slide: string) => slides.push(slide));
  await page.addInitScript(() => {
    const { reportSlide } = window as unknown as { reportSlide: (slide: string) => void };
    document.addEventListener('transitionstart', ({ propertyName, target }) => {
      const cabin = target as HTMLElement;
      if (propertyName !== 'transform' || !cabin.matches('app-seats .cabins > *')) return;
      // A cabin with a class is on its way out, and "before" means to the left. One without a
      // class is coming in, and its position at the start tells the side: a negative x means from
      // the left.
      if (cabin.className) reportSlide(`out to the ${cabin.className === 'before' ? 'left' : 'right'}`);
      else reportSlide(`in from the ${cabin.getBoundingClientRect().x < 0 ? 'left' : 'right'}`);
    });
  });
  // Two flights lead to San Diego.
  await page.goto('/tabs/my-trips/trip/modify/seats?flow=modifyBooking&recordLocator=AHEADX&lastName=Kline');
  const cabin = (name: string) => page.getByRole('group', { name });
  await expect(cabin('Seats from BOS to ATL')).toBeVisible();
  await press(page, 'Next Flight');
  // The two transitions may be reported in either order, so they are sorted. This sorts the array
  // itself, but leaves the first two entries in front of those added later.
  await expect.poll(() => slides.sort()).toEqual(['in from the right', 'out to the left']);
  await expect(cabin('Seats from ATL to SAN')).toBeVisible();
  await expect(cabin('Seats from BOS to ATL')).toBeHidden();
  await press(page, 'Previous Flight');
  await expect.poll(() => slides.length).toBe(4);
  expect(slides.slice(2).sort()).toEqual(['in from the left', 'out to the right']);

  await page.emulateMedia({ reducedMotion: 'reduce' });
  await press(page, 'Next Flight');
  await expect(cabin('Seats from ATL to SAN')).toBeVisible();
  await expect(cabin('Seats from BOS to ATL')).toBeHidden();
  // Still the four slides from before. The cabins have changed by now, so the switch happened
  // without a reported transition.
  expect(slides).toHaveLength(4);
});

test('whoever goes back to correct the seat on the second flight replaces it, and doesn’t buy one on the first', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/AHEADX?lastName=Kline');
  await page.getByRole('button', { name: 'Add Seat' }).first().click();
  await press(page, 'Next Flight');
  const cabin = page.getByRole('group', { name: 'Seats from ATL to SAN' });
  await expect(cabin).toBeVisible();
  const seat = cabin.getByRole('checkbox', { name: /^Seat.*Standard/, checked: false, disabled: false });
  await seat.first().click();
  await expect.poll(() => shownTotal(page)).toBeGreaterThan(0);
  // Read once the total has risen above 0. It is the price of a single Standard seat, and a second
  // seat of that kind has to leave it unchanged.
  const price = await shownTotal(page);
  await press(page, 'Checkout');
  await page.getByRole('button', { name: 'Continue With Random Seats' }).click();

  const correct = async () => {
    await page.getByRole('button', { name: 'View 1 Edited Seat' }).click();
    await page.locator('app-itemized-seats').getByRole('button', { name: 'Edit Seats' }).click();
    await expect(cabin.getByRole('checkbox', { checked: true })).toBeVisible();
  };
  await correct();
  const other = await take(page, /^Seat.*Standard/);
  // Looks in the cabin of the second flight only, so a seat chosen on the first one would fail
  // here.
  await expect(cabin.getByRole('checkbox', { name: other, checked: true })).toBeVisible();
  await expect.poll(() => shownTotal(page)).toBe(price);
  // Back leads to the summary, and from there to the seats again. Neither asks to discard the change.
  const back = (heading: string) =>
    page
      .locator('booking-mobile-top-navbar')
      .filter({ has: page.getByRole('heading', { name: heading }) })
      .getByRole('button', { name: 'Back' })
      .click();
  // The heading names the page to leave, not the one to reach, and picks its bar among those in
  // the document.
  await back('Select Seats');
  await expect(page.getByRole('button', { name: 'View 1 Edited Seat' })).toBeVisible();
  await back('Edit Summary');
  await expect(cabin.getByRole('checkbox', { checked: true })).toBeVisible();
});
