/*
 * Takes the app through its pages as a traveller or a member would, and gathers what axe finds in
 * each state on a phone and on a desktop. `open` loads an address with the answers held back, then
 * refused, then given, while `openAs` and `logIn` go through the login first. The longer tests
 * click from one step to the next and call `check` on the way. Findings are soft expectations, so
 * a test goes on and reports those of later pages too, whereas a button or a text that doesn't
 * appear in a flow ends it. Each click of a flow builds on the one before, so their order matters.
 */
import type { Page } from '@playwright/test';
import { sellTrip } from '../tools/trouble-walk/trip.js';
import { expect, test } from './airline';
import { holdAnswers } from './answers';
import { findings, rest } from './axe';
import { typeCard } from './open-payment';
import { selectFlight } from './select-flight';
import { passOverChangedFlights, signIn } from './session';

// These tests open every page of the route tables, except:
// - pages that look like a tested one: summary, payment and confirmation of extras and of a check-in (see the moved flight), a trip's own
//   pages for travel abroad (see the check-in), the bid within a check-in (see the bid by a link), a trip offline (see the booked trip)
// - the page that a login returns to, which redirects at once
// - the kit, which only developers see

test.use({ contextOptions: { reducedMotion: 'reduce' } });
// Triples the time limit, because each state is examined at two sizes and `open` goes through
// three states for one address.
test.beforeEach(() => test.slow());

/**
 * The order counts: `check` and `measure` go back to the first size when they are done, and a test
 * takes the second one by its place for the desktop.
 */
const widths = [
  { width: 390, height: 844 },
  { width: 1280, height: 900 },
];

/** Checks the page as it is now, on a phone and on a desktop. */
async function check(page: Page, name: string) {
  // The page isn't loaded again between the sizes, so what a test has typed or opened is still
  // there for the second one.
  for (const size of widths) {
    await page.setViewportSize(size);
    // A new size can set off animations and changes in the document, and axe must not read the
    // page halfway through them.
    await rest(page);
    // Comparing with an empty list prints the findings themselves when it fails. The name tells
    // which state and which width they belong to.
    expect.soft(await findings(page), `${name}, ${size.width} px wide`).toEqual([]);
  }
  // The loop ends at 1280 px. Going back to 390 px lets the next click of a flow, and a
  // measurement after it, find the layout of a phone.
  await page.setViewportSize(widths[0]!);
}

/**
 * Counts in UTC, with 86,400,000 ms for a day: at 23:30 UTC on 30 March, `dayIn(2)` is 1 April.
 * The first ten characters of the ISO text are the date without the time.
 */
const dayIn = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);
/**
 * Ionic keeps earlier pages in the document, so the same words may also stand in a hidden one. A
 * string matches a part of a text in upper or lower case: 'trip' also finds 'My Trips'.
 */
const text = (page: Page, shows: string | RegExp) => page.getByText(shows).filter({ visible: true }).first();
/**
 * Unlike in `text`, a string must be the whole name of the button, so 'Continue' doesn't press
 * 'Continue to Bags'. A pattern is for names that go on with a price or another detail. The click
 * waits until such a button is there.
 */
const press = (page: Page, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .filter({ visible: true })
    .first()
    .click();

/** Opens a page by its address, and checks it while it loads, after its requests have failed, and once it is complete. */
async function open(page: Page, address: string, shows: string | RegExp) {
  await test.step(address, async () => {
    // Has to come before the page is loaded, or the first requests would get their answers and the
    // loading state would be gone before the check.
    const answers = await holdAnswers(page);
    await page.goto(address);
    await check(page, `${address} while it loads`);
    // Answers the waiting requests with status 503, and also those that the app sends from now on,
    // such as a second attempt.
    await answers.refuse();
    await check(page, `${address} without answers`);
    // Takes the hold away, so the second load of the same address gets real answers.
    await answers.end();
    await page.goto(address);
    // A soft expectation: if the text is missing, the page is still checked and the test goes on
    // to its next address.
    await expect.soft(text(page, shows)).toBeVisible();
    await check(page, address);
  });
}

/**
 * Returns without waiting for the address to open, so a caller has to wait for something on that
 * page before it loads another one.
 */
async function openAs(page: Page, member: string, address: string) {
  await passOverChangedFlights(page);
  // The address may bring a query of its own. Encoded, it stays one value:
  // '/tabs/my-trips/trip/FAMILY?lastName=Sato' ends in 'FAMILY%3FlastName%3DSato'.
  await page.goto(`/login?returnUrl=${encodeURIComponent(address)}`);
  await signIn(page, member);
}

async function logIn(page: Page, member: string) {
  // Not to home, whose address already shows while the app completes the login.
  await openAs(page, member, '/tabs/more');
  // The callers load another address right after this, which would cut off a login that isn't
  // complete yet.
  await expect(page).toHaveURL('/tabs/more');
}

/**
 * Builds the query of a search for two adults from Boston. The passengers travel as JSON within
 * one parameter, which `URLSearchParams` encodes. The end lies 75 days ahead, so `day` has to be
 * earlier than that.
 */
const results = (destination: string, day: string) => {
  const passengers = JSON.stringify({ types: [{ type: 'ADT', count: 2 }] });
  return new URLSearchParams({ origin: 'BOS', destination, beginDate: day, endDate: dayIn(75), passengers }).toString();
};
/**
 * Gives the 13th of the month in which the day 31 days from now falls. No month is longer than 31
 * days, so that is a later month and the 13th still lies ahead: on 20 June, 31 days lead to 21
 * July, and the result is 13 July.
 */
const soldOutDay = () => {
  const day = new Date(dayIn(31));
  // A date without a time is read as UTC, so the day must be set in UTC too. In local time, the
  // result could be a day off.
  day.setUTCDate(13);
  return day.toISOString().slice(0, 10);
};

// Makes one test of each group, whose addresses are opened one after the other in the same browser
// session. The text beside an address is what `open` looks for once the page has its answers.
for (const [what, pages] of Object.entries({
  'home, search and flight status': { 'tabs/home': 'Our Perks', 'tabs/booking': 'Search', 'tabs/flight-status': 'By Route' },
  'the help pages': { 'tabs/more': 'Onboard Menu', 'tabs/ai-faq': 'Info & FAQs', 'tabs/unauthenticated-live-chat': 'Chat' },
  'the offline pages': {
    // Leads home as soon as the airline answers.
    'tabs/offline': 'Our Perks',
    'tabs/wifi-info': 'WiFi',
    'tabs/onboard-experience/onboard-menu': 'Fun Favorites',
    'tabs/my-trips-offline': 'trip',
  },
  'a booked trip': { 'tabs/my-trips': 'View My Trip', 'tabs/my-trips/trip/FAMILY?lastName=Sato': 'Trip to Miami' },
}))
  test(what, async ({ page }) => {
    for (const [address, shows] of Object.entries(pages)) await open(page, `/${address}`, shows);
  });

test('the search results', async ({ page }) => {
  await open(page, `/tabs/booking/availability/outbound?${results('DEN', dayIn(20))}`, 'Select Flight');
  await open(page, `/tabs/booking/availability/outbound?${results('SEA', soldOutDay())}`, 'Flights are sold out for this day');
  await open(page, `/tabs/booking/flexible-search?${results('DEN', dayIn(20))}`, /\$\d+/);
  // `open` has left the calendar of prices on screen, so the list of flights is loaded again
  // before one is chosen.
  await page.goto(`/tabs/booking/availability/outbound?${results('DEN', dayIn(20))}`);
  await selectFlight(page);
  await expect(text(page, 'Compare Bundles')).toBeVisible();
  await check(page, 'bundles');
});

// With forced colors, the browser puts its own few colors in place of the app's and drops shadows.
// What remains visible is a border, an outline or a system color, and the test looks for these.
test('high contrast shows the fields, the buttons, the focus, the chosen bundle and where the arrow keys are in a list', async ({
  page,
}) => {
  await page.emulateMedia({ forcedColors: 'active' });
  const background = (element: Element) => getComputedStyle(element).backgroundColor;
  // Counts a border at the top or a solid outline as a frame. `parseFloat` turns '1px' into 1, and
  // a border without a style has the computed width '0px', which gives false.
  const frame = (element: Element) => {
    const { borderTopWidth, outlineStyle } = getComputedStyle(element);
    return parseFloat(borderTopWidth) > 0 || outlineStyle === 'solid';
  };
  await page.goto(`/tabs/booking/availability/outbound?${results('DEN', dayIn(20))}`);
  const select = page.getByRole('button', { name: /^Select Flight/ }).first();
  expect(await select.evaluate(frame)).toBe(true);
  await select.click();
  const bundles = page.locator('label').filter({ has: page.getByRole('radio') });
  // Chooses the second bundle and compares it with the last one, so there must be at least three
  // of them for the two to differ.
  await bundles.nth(1).click();
  const other = await bundles.last().evaluate(background);
  // Asks repeatedly, because the background may change a moment after the click.
  await expect.poll(() => bundles.nth(1).evaluate(background)).not.toBe(other);

  await page.goto('/tabs/check-in/search');
  await press(page, 'Check in without an account');
  const name = page.getByLabel('Legal Last Name');
  // The frame belongs to the box around the input. The input itself has none until it gets the
  // focus, so the last of these three expectations shows the focus and not a border that was there
  // before.
  expect(await page.locator('.kit-field', { has: name }).evaluate(frame)).toBe(true);
  expect(await name.evaluate(frame)).toBe(false);
  await name.click();
  expect(await name.evaluate(frame)).toBe(true);

  await page.goto('/tabs/flight-status');
  await page.getByRole('combobox', { name: 'From' }).click();
  // In a list the focus stays in the field while the arrow keys move a mark from option to option,
  // so the marked option needs a frame of its own.
  await page.keyboard.press('ArrowDown');
  await expect.poll(() => page.locator('.kit-option-active').evaluate(frame)).toBe(true);
});

for (const [what, pages] of Object.entries({
  'home and trips': { home: 'Maya', 'my-trips': 'Upcoming', 'flight-status': 'Your Booked Flights' },
  'personal details': { 'profile/account-menu': 'Maya', 'profile/personal-details': 'Contact Information', 'profile/preferences': 'Seat' },
  'companions and payment methods': { 'profile/companions': 'Theo', 'profile/payment-methods': '1111', 'profile/credits': '84.20' },
  rewards: { 'profile/loyalty-dashboard': 'Level Progress', 'profile/loyalty': '12,480' },
}))
  test(`${what} of a member`, async ({ page }) => {
    // The login outlasts the page loads that follow, so one is enough for the two loads that
    // `open` makes of each address.
    await logIn(page, 'maya');
    for (const [address, shows] of Object.entries(pages)) await open(page, `/tabs/${address}`, shows);
  });

test('the pages of a member without trips, cards or points', async ({ page }) => {
  await logIn(page, 'omar');
  for (const name of [
    'my-trips',
    'profile/companions',
    'profile/payment-methods',
    'profile/credits',
    'profile/loyalty-dashboard',
    'profile/loyalty',
  ]) {
    await page.goto(`/tabs/${name}`);
    // Without trips, cards or points there is no entry to look for, so the visible main heading
    // shows that the page has opened.
    await expect(page.getByRole('heading', { level: 1 }).filter({ visible: true })).toBeVisible();
    await check(page, `${name} without anything`);
  }
});

test('the details of a flight today', async ({ page }) => {
  await openAs(page, 'luis', '/tabs/flight-status');
  await press(page, /Flight Details$/);
  // `page.url()` gives the address of the moment without waiting, so the details must have opened
  // before it is read below.
  await expect(page).toHaveURL(/details/);
  // Loads the same details again by their own address, which adds the loading and the refused
  // state to what a click would show.
  await open(page, new URL(page.url()).pathname + new URL(page.url()).search, 'Canceled');
});

test('the choice of benefits', async ({ page }) => {
  await openAs(page, 'grace', '/tabs/profile/loyalty-dashboard');
  // The click waits for this button, and with that for the login to return to the page.
  await press(page, 'Claim Now');
  await open(page, '/tabs/select-benefits', 'Choose My');
  await press(page, /^Choose My/);
  await check(page, 'offers of a benefit');
});

/** Signs in with a trip in the session that isn't paid for yet. */
async function holdTrip(page: Page, airline: string) {
  // Sold before the login, directly at the airline. The result is an object whose keys become the
  // keys of the session storage below.
  const trip = await sellTrip(airline, 'Axel', 'Bennett');
  // The trip isn't in the session when this function returns: the script below first runs with the
  // next page load, so a caller has to load a page next.
  await logIn(page, 'noah');
  // Not on this page, which may still store a session of its own.
  await page.addInitScript((kept) => {
    // The script runs at every page load, before the app's own. This mark survives a load in the
    // same tab, so the trip is written once and later changes by the app aren't overwritten.
    if (sessionStorage.getItem('held')) return;
    // Session storage holds text, so each value is stored as JSON. The mark becomes 'true', which
    // counts as set above.
    for (const [key, value] of Object.entries({ ...kept, held: true })) sessionStorage.setItem(key, JSON.stringify(value));
  }, trip);
}

/** Returns a function that sets the size of the letters, as in the browser's settings. The default is 16. */
async function letters(page: Page) {
  // This way to the browser's settings exists in Chromium alone.
  const session = await page.context().newCDPSession(page);
  return (standard: number) => session.send('Page.setFontSizes', { fontSizes: { standard } });
}

/** Runs in the page. */
const isWider = () =>
  [...document.querySelectorAll('ion-content')].some((content) => {
    // The part that scrolls is inside the shadow root of `ion-content`, so the width of the
    // document wouldn't show the overflow. Content of 410 px in an area of 390 px gives true. A
    // page that isn't displayed has 0 for both and gives false.
    const { scrollWidth, clientWidth } = content.shadowRoot!.querySelector('.inner-scroll')!;
    return scrollWidth > clientWidth;
  });

test('no page is wider than the screen when letters are twice as large', async ({ page, airline }) => {
  // The inner `await` gets the function, the outer one waits until the size is set. It holds for
  // every page that this test loads afterwards.
  await (
    await letters(page)
  )(32);
  const measure = async (shows: string, sizes = widths) => {
    await expect(text(page, shows)).toBeVisible();
    // Twice the default of 16. If the setting had no effect, the pages would be measured with
    // ordinary letters and the test would pass without showing anything.
    await expect(page.locator('html')).toHaveCSS('font-size', '32px');
    for (const size of sizes) {
      await page.setViewportSize(size);
      await rest(page);
      expect.soft(await page.evaluate(isWider), `${shows}, ${size.width} px wide`).toBe(false);
    }
    await page.setViewportSize(widths[0]!);
  };
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await measure('Trip to');
  await press(page, /Boarding Pass/);
  await measure('Rosa Vidal');
  await page.goto(`/tabs/booking/availability/outbound?${results('DEN', dayIn(20))}`);
  await measure('Select Flight');
  await page.goto(`/tabs/booking/flexible-search?${results('DEN', dayIn(20))}`);
  await expect(page.getByTestId('valid-date-cell-price').first()).toHaveCSS('font-size', '26px');
  // The calendar is also measured at 320 px, where its columns have the least room.
  await measure('Best Value', [{ width: 320, height: 640 }, ...widths]);
  // `measure` has gone back to the phone, and the gap beside the month is measured on a desktop.
  await page.setViewportSize(widths[1]!);
  const gap = await page
    .getByRole('button', { name: 'Previous month' })
    .first()
    .evaluate((arrow) => {
      // A range around the contents gives the box of the words. The heading's own box may be wider
      // than its words and would hide how near they are to the arrow.
      const month = document.createRange();
      month.selectNodeContents(arrow.parentElement!.querySelector('h3')!);
      // An arrow that ends at 60 px and a month that begins at 72 px give 12. A negative number
      // means that they overlap.
      return month.getBoundingClientRect().left - arrow.getBoundingClientRect().right;
    });
  expect.soft(gap, 'between the arrow and the month').toBeGreaterThan(0);
  await page.setViewportSize(widths[0]!);
  // Comes after the searches, since it logs in and puts a trip into the session. The first address
  // of the list below is the load that brings this trip in.
  await holdTrip(page, airline);
  for (const [address, shows] of Object.entries({
    'booking/bags': 'Carry-on Bag',
    'booking/hotels': 'The Juniper',
    'booking/extras': 'Fly With Your Pet',
    'booking/payment': 'Total Due',
    'profile/preferences': 'Seat Preference',
    'profile/loyalty-dashboard': 'Level Progress',
  })) {
    await page.goto(`/tabs/${address}`);
    await measure(shows);
  }
});

test('seats, bags and guests during a booking', async ({ page, airline }) => {
  // `open` loads each address twice, and the three pages share the trip that is stored at the
  // first of these loads.
  await holdTrip(page, airline);
  await open(page, '/tabs/booking/seats', 'SELECTED SEAT');
  await open(page, '/tabs/booking/bags', 'Carry-on Bag');
  await open(page, '/tabs/booking/passengers', 'Adult Guest');
});

test('hotels and extras during a booking', async ({ page, airline }) => {
  await holdTrip(page, airline);
  await open(page, '/tabs/booking/hotels', 'The Juniper');
  await press(page, 'Filters');
  // Opening the dialog has to move the focus into it, or someone using the keyboard would still be
  // on the page behind.
  await expect(page.getByRole('dialog', { name: 'Filter By' }).getByRole('button', { name: 'Close filters' })).toBeFocused();
  await open(page, '/tabs/booking/extras', 'Fly With Your Pet');
});

test('payment and confirmation', async ({ page, airline }) => {
  await holdTrip(page, airline);
  await open(page, '/tabs/booking/payment', 'Total Due');
  // Typed after `open`, whose last step loads the page afresh and would empty the form.
  await typeCard(page);
  await press(page, 'Pay Now');
  // Without this wait, the check could still examine the payment page.
  await expect(page).toHaveURL(/\/success/);
  await check(page, 'bought');
});

// The keys serve twice, as the last part of the address and in the title: the first group becomes
// 'seats and bags of a booked trip'.
for (const pages of [
  { seats: 'SELECTED SEAT', bags: /bag/i },
  { extras: 'Fly With Your Pet', assistance: 'Assistance' },
])
  test(`${Object.keys(pages).join(' and ')} of a booked trip`, async ({ page }) => {
    // Not with `open`: without an answer these pages don't open at all.
    for (const [name, shows] of Object.entries(pages)) {
      await page.goto(`/tabs/my-trips/trip/modify/${name}?recordLocator=LOADED&lastName=Whitfield`);
      await expect(text(page, shows)).toBeVisible();
      await check(page, `${name} of a booked trip`);
    }
  });

test('a flight that a member moves to another day', async ({ page }) => {
  // Kept for later, so that the letters can grow and shrink in the middle of the flow without
  // loading the page again.
  const setLetters = await letters(page);
  await openAs(page, 'maya', '/tabs/my-trips/trip/AHEADX');
  await press(page, /^Change Trip/);
  await press(page, /^Flight to/);
  await check(page, 'flights to change');
  await press(page, 'Continue');
  await press(page, 'Continue with Changes');
  // The number of results appears with the flights. Before that, the check would see a page that
  // is still searching.
  await expect(text(page, /\d Available Result/)).toBeVisible();
  await check(page, 'new flights');
  // The page stays as it is and has to lay itself out again, which `rest` waits for. The width is
  // that of the phone, where `check` has left it.
  await setLetters(32);
  await rest(page);
  expect.soft(await page.evaluate(isWider), 'new flights in large letters').toBe(false);
  // Back to the default, or the remaining steps would be checked with large letters.
  await setLetters(16);
  await selectFlight(page);
  await page.locator('app-fare-families').getByRole('radio').last().check();
  await check(page, 'new fares');
  // Looks within the fares, as `press` would take the first visible 'Continue' of the whole
  // document.
  await page.locator('app-fare-families').getByRole('button', { name: 'Continue' }).click();
  await expect(text(page, 'New Flight')).toBeVisible();
  await check(page, 'new flight');
  await press(page, 'Continue');
  await expect(text(page, 'SELECTED SEAT')).toBeVisible();
  // Takes the first seat that is neither taken nor already chosen: a disabled box can't be
  // clicked, and a click on a checked one would give the seat back.
  await page.locator('app-seats').getByRole('checkbox', { checked: false, disabled: false }).first().click();
  await check(page, 'seats of a new flight');
  await press(page, 'Continue to Bags');
  await expect(text(page, /Checked/)).toBeVisible();
  await check(page, 'bags of a new flight');
  await press(page, 'Continue');
  await expect(text(page, 'Fly With Your Pet')).toBeVisible();
  await check(page, 'extras of a new flight');
  await press(page, /^Continue to Checkout/);
  await expect(text(page, 'Continue To Payment')).toBeVisible();
  await check(page, 'what a change costs');
  await press(page, 'Continue To Payment');
  await expect(text(page, 'Total Due')).toBeVisible();
  await check(page, 'payment of a change');
  await press(page, 'Select Payment Method');
  await press(page, 'Credit Card');
  // The code is the one thing typed here, and it has to be there before the payment method is
  // applied.
  await page.getByLabel('CVV Code').fill('907');
  await check(page, 'card for a change');
  await press(page, 'Apply Payment Method');
  await press(page, 'Pay Now');
  await expect(text(page, 'Completed')).toBeVisible();
  await check(page, 'changed');
});

test('a flight that a member cancels', async ({ page }) => {
  const setLetters = await letters(page);
  await openAs(page, 'hana', '/tabs/my-trips/trip/FAMILY?lastName=Sato');
  await press(page, /^Cancel Flight/);
  await press(page, 'Continue with Cancellation');
  // The count shows that the flight is already selected, so the test goes on without choosing one.
  await expect(text(page, '1 FLIGHT SELECTED')).toBeVisible();
  await check(page, 'flights to cancel');
  await press(page, 'Continue');
  // These words are also the name of the button pressed below, so the amounts are checked before
  // anything is cancelled.
  await expect(text(page, 'Credit and Refund Payment')).toBeVisible();
  await check(page, 'what comes back');
  await setLetters(32);
  await rest(page);
  expect.soft(await page.evaluate(isWider), 'what comes back in large letters').toBe(false);
  await setLetters(16);
  await press(page, 'Credit and Refund Payment');
  await expect(text(page, 'Flight Credit Confirmed')).toBeVisible();
  await check(page, 'cancelled');
});

test('a refund for a flight that the airline has changed', async ({ page }) => {
  await openAs(page, 'hana', '/tabs/my-trips/trip/GROUND?lastName=Sato');
  await press(page, 'Refund or Rebook');
  await expect(page.getByRole('list', { name: 'resolution options' })).toBeVisible();
  await check(page, 'what to do about a change');
  await press(page, 'Refund my flight');
  await expect(text(page, '1 FLIGHT SELECTED')).toBeVisible();
  await check(page, 'flights to give back');
  await press(page, 'Continue');
  await expect(text(page, 'Refund Original Payment')).toBeVisible();
  await check(page, 'what is given back');
  await press(page, 'Refund Original Payment');
  // The refund takes two clicks, as the first one merely asks for a confirmation.
  await press(page, 'Confirm Refund');
  await expect(text(page, 'Booking Refund Confirmed')).toBeVisible();
  await check(page, 'given back');
});

test('new flight times that a member accepts, with another rental car', async ({ page }) => {
  await openAs(page, 'nora', '/tabs/my-trips/trip/NEWDAY?lastName=Lindqvist');
  await press(page, 'Refund or Rebook');
  await press(page, 'Acknowledge');
  // A second click at the same place would count as a double tap, which must not answer the dialog that has just opened.
  await page.getByRole('button', { name: "Yes, I'm Sure" }).press('Enter');
  // The name goes on with the car, so the pattern takes the first car offered, whichever it is.
  await press(page, /^Select: /);
  await expect(text(page, 'Your car rental has been added.')).toBeVisible();
  await check(page, 'cars for a changed flight');
  await press(page, /^Continue to Checkout/);
  await expect(text(page, 'Continue To Payment')).toBeVisible();
  await check(page, 'summary of a changed flight');
  await press(page, 'Continue To Payment');
  await expect(text(page, 'Refund Payment')).toBeVisible();
  await check(page, 'payment of a changed flight');
  await press(page, 'Refund Payment');
  await expect(page).toHaveURL(/acknowledge-changes\/success/);
  await check(page, 'accepted');
});

test('a check-in for a flight abroad', async ({ page }) => {
  await open(page, '/tabs/check-in/search', 'Check in without an account');
  await press(page, 'Check in without an account');
  await page.getByLabel('Legal Last Name').fill('Park');
  await page.getByLabel('Confirmation Number').fill('INTLCK');
  await press(page, 'Check In');
  await expect(text(page, 'Joel Park')).toBeVisible();
  await check(page, 'guests who check in');
  await press(page, 'Continue');
  await expect(text(page, 'Acknowledge')).toBeVisible();
  await check(page, 'hazardous materials');
  await press(page, 'Acknowledge');
  const guest = page.getByRole('group', { name: 'Joel Park international info' });
  await expect(guest).toBeVisible();
  await check(page, 'what a flight abroad needs');
  await guest.getByRole('button', { name: 'Nationality & Residence' }).click();
  await expect(page).toHaveURL(/nationality-residence/);
  await check(page, 'nationality');
  // Read once the first step has opened. The other steps have the same address except for its last
  // part, and need the same query to know the trip and the guest.
  const step = new URL(page.url());
  for (const name of ['passport', 'emergency-contact', 'destination-address']) {
    // Turns '/nationality-residence' at the end of the path into '/passport', and so on, and keeps
    // the query.
    await page.goto(step.pathname.replace('nationality-residence', name) + step.search);
    await expect(text(page, 'Joel Park')).toBeVisible();
    await check(page, name);
  }
});

test('the other pages of a check-in', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/INTLCK?lastName=Park');
  await press(page, 'Check In');
  // The app adds the query on its way to this page. It is read after that, and opens the other
  // pages of the same check-in.
  await expect(page).toHaveURL(/guest-info/);
  const { search } = new URL(page.url());
  await open(page, `/tabs/check-in/international-hub/additional-documents${search}`, 'Additional Travel Requirements');
  await open(page, `/tabs/check-in/seats${search}`, 'SELECTED SEAT');
  await open(page, `/tabs/check-in/bags${search}`, /Checked/);
  for (const end of ['at-counter', 'unverified-travel-docs']) {
    await page.goto(`/tabs/check-in/${end}${search}`);
    await check(page, end);
  }
});

test('boarding passes', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/PASSES?lastName=Vidal');
  await press(page, /Boarding Pass/);
  await expect(page.getByRole('article', { name: 'Boarding pass of Rosa Vidal' }).first()).toBeVisible();
  await open(page, new URL(page.url()).pathname, 'Rosa Vidal');
});

test('a bid for a later flight', async ({ page }) => {
  await page.goto('/tabs/my-trips/trip/PACKED?lastName=Lund');
  // The flight number is read from the trip rather than written here, so the link fits whatever
  // flight the airline has given it.
  const number = await text(page, /Q3\d+/).textContent();
  // The link wants the digits after the airline's code: 'Q3482' becomes '482'.
  const link = { recordLocator: 'PACKED', lastName: 'Lund', flight: /Q3(\d+)/.exec(number!)![1]! };
  await page.goto(`/tabs/my-trips/trip/bid-compensation?${new URLSearchParams(link)}`);
  await expect(text(page, 'Select an Alternate Flight')).toBeVisible();
  await check(page, 'other flights');
  await press(page, /^Q3/);
  await press(page, 'Continue');
  await page
    .getByRole('radio', { name: /in Flight Credits/ })
    .nth(1)
    .check();
  await check(page, 'compensation');
  await press(page, 'Continue');
  await page.getByRole('checkbox', { name: 'Is Understood' }).check();
  await check(page, 'a bid');
  await press(page, 'Place Bid');
  await expect(text(page, 'Your Bid Has Been Placed!')).toBeVisible();
  await check(page, 'a bid made');
});

test('the pages on board', async ({ page }) => {
  // Sent before the first page loads, so that the app finds the aircraft from the start. The
  // airline restarts for each test, which keeps this out of the others.
  await page.request.post('/sandbox/aircraft', { data: { recordLocator: 'FLYING' } });
  await open(page, '/tabs/onboard-experience', /Find My Booking/);
  await page.goto('/tabs/onboard-experience/search');
  await expect(page).toHaveURL(/search/);
  await check(page, 'search for a trip on board');
  await page.goto('/tabs/onboard-experience');
  await press(page, 'Log In');
  await signIn(page, 'grace');
  // A locator searches anew at each use, so this one also works after the flight map has been
  // opened and left.
  const wifi = page.getByRole('button', { name: /^WiFi Symbol/ });
  await expect(wifi).toContainText('$8.00');
  await check(page, 'on board');
  await press(page, /Flight Map$/);
  await expect(text(page, '36,000 ft')).toBeVisible();
  await check(page, 'flight map');
  await page.goBack();
  await wifi.click();
  await page.getByLabel('Apply TavroPoints').fill('800');
  await check(page, 'payment on board');
  await press(page, 'Pay & Connect Now');
  // Allows 30 s for the connection, where Playwright waits 5 s by default.
  await expect(text(page, "You're Connected")).toBeVisible({ timeout: 30_000 });
  await check(page, 'connected');
});

test('the app’s own login', async ({ page }) => {
  // The switch must be set before the app loads. The restart before the next test takes it back.
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  // Even while `open` holds the answers back, requests for a login or a token pass, as no page
  // would open without them.
  await open(page, '/login?returnUrl=/tabs/more', 'Nice to see you.');
  await open(page, '/signup', 'Nice to meet you.');
});
