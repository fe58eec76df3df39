/*
 * Walks the guests of a booked trip through check-in, with or without a paid bag, until a boarding
 * pass is on screen. The plan's `bag` decides what `chooseBags` does, and declining leads past a
 * question that must be acknowledged first. An added bag brings in the shared payment steps.
 * `onBookedTrip` turns the list of steps into the walk, and success is read from the flights'
 * `isCheckedIn`.
 */
import { onBookedTrip } from './booked-trip.js';
import { payStep, soldOutStep, waitStep } from './pay-change.js';
import { button } from './steps.js';

const shown = (page, selector) => page.locator(`${selector}:not(.ion-page-hidden)`);

/** Adds a bag, which the traveller must pay for, if the plan has one. */
async function chooseBags(page, { bag }) {
  // The pattern is matched against the start of the name, and there may be no such button, which
  // is why the count is checked before the attribute is read.
  const add = shown(page, 'app-bags').getByRole('button', { name: /^Add 1st Bag/ });
  if (bag && (await add.count()) && (await add.first().getAttribute('aria-pressed')) !== 'true')
    await add.first().click({ timeout: 10_000 });
  await button('Continue')(page).click({ timeout: 10_000 });
}

const acknowledgement = (page) => page.getByLabel('I acknowledge I will be charged').filter({ visible: true }).last();

const steps = [
  soldOutStep,
  {
    name: 'passes',
    // The goal is recognised by a pass itself and not by a button, because nothing is left to
    // press here.
    at: (page) =>
      shown(page, 'app-boarding-passes')
        .getByRole('article', { name: /^Boarding pass/ })
        .first(),
    ends: () => true,
  },
  {
    name: 'no bags',
    at: acknowledgement,
    button: button('Continue Without Bags'),
    isLast: true,
    // `at` finds the checkbox and `button` the way on, so the box is ticked here before that
    // button is pressed.
    prepare: (page) => acknowledgement(page).check({ timeout: 10_000 }),
  },
  waitStep,
  payStep,
  { name: 'costs', at: button('Continue To Payment') },
  { name: 'bags', at: (page) => shown(page, 'app-bags').getByRole('button', { name: 'Continue', disabled: false }), press: chooseBags },
  { name: 'watched', at: button('Continue with Check-in') },
  { name: 'seats', at: button('Continue to Bags') },
  { name: 'goods', at: button('Acknowledge') },
  {
    name: 'guests',
    at: (page) => shown(page, 'booking-mobile-check-in-guest-info').getByRole('button', { name: 'Continue', disabled: false }),
  },
  // A trip that is only partly paid has "Pay Now" in place of the check-in.
  { name: 'trip', at: button(/^(Check In|View Boarding Pass|Pay Now)$/), ends: ({ ends }) => ends > 0 },
];

/** All guests of a flight check in, with or without another bag. */
export const checkIn = {
  operations: [
    ...['checkin', 'checkin', 'commitBookingV2', 'bookingStatus', 'bookingRetrieve', 'addPayments', 'boardingPasses'],
    ...['addSsrs', 'bookingFromState', 'bookingApoSeatMap', 'bookingGet'],
  ],
  early: ['addSsrs', 'bookingFromState', 'bookingApoSeatMap', 'bookingGet'],
  members: ['noah', 'maya', 'nobody'],
  choose: ({ oneOf }) => ({ trip: oneOf(['CHECKN', 'CHECKN', 'TRIOCK']), bag: oneOf([true, false]) }),
  ...onBookedTrip({
    isOnRoad: /my-trips\/trip|check-in\/(?!search)/,
    steps,
    done: 'passes',
    // One checked-in flight is enough, and the flights' keys and number play no part.
    hasHappened: (after) => after.flights.some(({ isCheckedIn }) => isCheckedIn),
  }),
};
