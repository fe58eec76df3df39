/*
 * Walks a traveller through changing the flights of a booked trip, as a list of screens that are
 * each recognised by a control on them. Screens that need more than one click have their own press
 * function, which reads `ways` or `days` from the plan that `choose` has drawn. The steps for
 * payment, waiting and sold-out fares come from pay-change.js. `onBookedTrip` gets the list
 * together with a test on the flights' keys, and its result is spread into the exported kind.
 */
import { onBookedTrip } from './booked-trip.js';
import { payStep, soldOutStep, waitStep } from './pay-change.js';
import { button } from './steps.js';

/**
 * Ionic keeps earlier pages in the document and marks them with this class, so without the filter
 * a locator could match a page that was left.
 */
const shown = (page, selector) => page.locator(`${selector}:not(.ion-page-hidden)`);
const onPage = (selector, name) => (page) =>
  shown(page, selector).getByRole('button', { name, disabled: false }).filter({ visible: true }).last();

async function chooseFlights(page, { ways }) {
  const flights = shown(page, 'app-adjust-journey-flight-selector').getByRole('button', { name: /^Flight to/ });
  // A trip with one flight and `ways` of 2 gives a limit of 1, so `nth` stays within the list.
  for (let way = 0; way < Math.min(ways, await flights.count()); way++) {
    // The button is a toggle: clicking a flight that is already selected would deselect it.
    if ((await flights.nth(way).getAttribute('aria-pressed')) !== 'true') await flights.nth(way).click();
  }
  await onPage('app-adjust-journey-flight-selector', 'Continue')(page).click({ timeout: 10_000 });
}

async function chooseFlight(page, { days }) {
  const flights = shown(page, 'app-adjust-journey');
  const found = flights.getByText(/\d Available Result/);
  const dates = flights.getByRole('region', { name: 'flight dates' }).getByRole('listitem');
  const texts = await dates.allInnerTexts();
  // Counts from the trip's present date: with "Current" at index 3 and `days` of 2, this is 5.
  // Beyond the last date `texts[other]` is undefined, and the day stays as it is.
  const other = texts.findIndex((text) => text.includes('Current')) + days;
  // The return flight stays on its day.
  if (days && texts[other] && page.url().includes('/outbound')) {
    await dates.nth(other).click({ timeout: 10_000 });
    await found.waitFor({ timeout: 30_000 });
  }
  await onPage('app-adjust-journey', /^Select Flight/)(page).click({ timeout: 10_000 });
}

async function chooseFare(page) {
  const fares = page.locator('app-fare-families');
  await fares.getByRole('radio', { disabled: false }).first().check({ timeout: 10_000 });
  await fares.getByRole('button', { name: 'Continue' }).click({ timeout: 10_000 });
}

/**
 * Joined in order, so replacing either flight changes the text even though the number of flights
 * stays the same.
 */
const keysOf = ({ flights }) => flights.map(({ key }) => key).join();

const steps = [
  soldOutStep,
  { name: 'changed', at: onPage('app-adjust-journey-success', 'Go to My Trips'), ends: () => true },
  { name: 'warning', at: button(/^Continue [Ww]ith(out)? /) },
  { name: 'fares', at: (page) => page.locator('app-fare-families').getByRole('radio').first(), press: chooseFare },
  { name: 'lost seats', at: button('Select Seats') },
  waitStep,
  payStep,
  { name: 'costs', at: button('Continue To Payment') },
  {
    name: 'review',
    at: onPage('booking-mobile-adjust-journey-summary', /^(Continue|Confirm Change)$/),
    // STORMY has its last press here, while a trip that goes on to payment has it in `payStep`.
    isLast: ({ trip }) => trip === 'STORMY',
  },
  { name: 'extras', at: button('Continue to Checkout') },
  { name: 'bags', at: onPage('app-bags', 'Continue') },
  { name: 'seats', at: onPage('app-seats', /^(Continue to Bags|Checkout)$/) },
  { name: 'flight', at: onPage('app-adjust-journey', /^Select Flight/), press: chooseFlight },
  { name: 'flights', at: onPage('app-adjust-journey-flight-selector', 'Continue'), press: chooseFlights },
  { name: 'trip', at: button('Change Trip'), ends: ({ ends }) => ends > 0 },
];

/** The traveller changes one or both flights of a booked trip, with or without extra cost. */
export const change = {
  operations: [
    ...['commitBookingV2', 'commitBookingV2', 'bookingStatus', 'bookingRetrieve', 'addPayments', 'addRefunds'],
    ...['deleteJourneys', 'sellTripV2', 'sellBundleV2', 'bookingFromState', 'bookingReset', 'addSsrs'],
  ],
  early: ['deleteJourneys', 'sellTripV2', 'sellBundleV2', 'bookingFromState', 'bookingReset', 'addSsrs'],
  members: ['noah', 'maya'],
  choose: ({ oneOf }) => ({
    trip: oneOf(['AHEADX', 'LOADED', 'STORMY', 'FAMILY', 'STORMY', 'DEARER']),
    ways: oneOf([1, 1, 2]),
    days: oneOf([0, 1, 2]),
  }),
  ...onBookedTrip({
    isOnRoad: /my-trips\/trip/,
    steps,
    done: 'changed',
    hasHappened: (after, before) => keysOf(after) !== keysOf(before),
  }),
};
